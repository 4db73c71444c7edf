#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/common/exchange/Services.h"
#include "game/state/project/MapId.h"

class LabelLocalizationAgent;
class ProfileInfo;

/// One entry of the server's list of maps.
struct MapEntry {
    bool IsOpenAt(int playerLevel) const { return isEnabled && playerLevel >= level; }

    ::MapId id{};
    int level = 0;
    int fuelRequired = 0;
    bool isEnabled = false;
    bool isTutorial = false;
};

/// The frame of one map on the page of maps: its picture and name, and its fuel and players or its lock.
class MapSelector : public engine::Component {
public:
    void Init(const MapEntry& map);

    ::MapId MapId() const { return _map.id; }
    int FuelRequired() const { return _map.fuelRequired; }
    bool IsMapAvailableForPlay() const;

    void SetPlayersCount(int count, bool showWaitingIndicator);
    /// Marks the frame as the one that the next click chooses.
    void SetSelected(bool isSelected);

protected:
    void OnInjected() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    void OnClick();
    engine::Flow ShowPicture();
    void SetLocker();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::TouchItem> _uiItem;
    engine::Ref<LabelLocalizationAgent> _mapName;
    engine::Ref<ui::Sprite> _mapPreview;
    engine::Ref<engine::SceneObject> _select, _sprIsOn, _locker, _fuelRequiredWrapper, _playersCountWrapper,
        _waitingIndicator;
    engine::Ref<ui::TextMesh> _lblMapAvailabilityLevel, _lblFuelRequired, _lblPlayersCount;
    MapEntry _map;
    std::string _picturePath;  // of the picture that is shown or loading
};
