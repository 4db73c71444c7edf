#pragma once

#include "engine/interface/Ui.h"
#include "game/features/hangar/chat/ChatRoom.h"
#include "game/ui/panels/Tab.h"

class NumericIndicator;
class ProfileInfo;
namespace NV::Models {
struct Room;
}

/// The tab of a region or a city, labelled with that word.
class AreaTab : public Tab {
public:
    void UpdateLabels() override;
};

/// The tab of the player's country, with its name and flag.
class CountryTab : public Tab {
public:
    static CountryTab& Create(NV::Models::ChatRoom room, const engine::SceneObject& model,
                              const NV::Models::Room& roomModel);
    void UpdateLabels() override;

private:
    std::vector<engine::Ref<ui::Sprite>> _flags;
    std::string _roomName;
};

/// The picture on the clan's tab, which tells whether the player has a clan.
class ClanSprite : public engine::Component {
public:
    void SetClanSprite();

private:
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::Sprite> _icon, _background;
};

/// The tab of the player's clan.
class ClanTab : public Tab {
public:
    void UpdateLabels() override;

    engine::Ref<NumericIndicator> indicator;

private:
    engine::Inject<ProfileInfo> _profileInfo;
    engine::OptionalRef<ClanSprite> _clanSprite;
};

/// The tab of the friends. During a private conversation it bears the friend's name.
class FriendsTab : public Tab {
public:
    /// An empty name brings the usual label back.
    void ChangeLabelToFriendName(std::string name);
    void UpdateLabels() override;

protected:
    void OnInjected() override;

private:
    std::string _friendName;
};
