#pragma once
#include "engine/interface/Ui.h"
#include "game/common/exchange/Services.h"
#include "game/common/identity/Player.h"

class ActivatedUpDownButton;
class Avatar;
class IWebPageManager;
class ProfileInfo;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The page "PlayerInfo": a player's public profile, with the buttons that request and end a friendship.
class PlayerInfo : public engine::Component {
public:
    static inline engine::Ref<PlayerInfo> Instance;

    /// Requests the profile from the server, then opens the page, unless the local player has opened another page
    /// meanwhile.
    engine::Flow Show(int playerId, std::string playerName);
    /// Opens the page with the answer's "player", under this name and id.
    void FillData(const engine::Json& data, std::string playerName, int playerId);
    /// The names of the player's units that the catalogue knows.
    static std::string BuildVehiclesList(const engine::Json& player);

protected:
    void OnWake() override { Instance = this; }

private:
    void ShowVehicles(std::string_view list);
    void ShowClan();
    void ShowFriendButtons(bool isFriend);
    void ShowBattleStats(const engine::Json& stats);
    void OnFriendship(int playerId, bool isFriend);
    engine::Flow Friend();
    engine::Flow Unfriend();
    void Close();
    void ShowClanInfo();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<IWebPageManager> _webPageManager;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;

    engine::Ref<ui::TextMesh> _nicknameValueLabel, _levelValueLabel, _statusValueLabel, _countryValueLabel;
    engine::Ref<ui::TextMesh> _regionValueLabel, _tanksValueLabel, _clanName;
    engine::Ref<ui::TextMesh> _battlesCountValueLabel, _maxKillsInARowValueLabel, _shootsValueLabel, _hitsValueLabel;
    engine::Ref<ui::TextMesh> _accuracyValueLabel, _fragsValueLabel, _mileageValueLabel, _deathsValueLabel;
    engine::Ref<ui::Sprite> _clanIco;
    engine::Ref<Avatar> _avatar;
    engine::Ref<ActivatedUpDownButton> _btnFriend, _btnUnfriend;
    engine::Ref<engine::SceneObject> _clanInfoBtn;
    float _nameWidth = 0, _valueWidth = 0;  // at which texts from outside are cut

    NV::Models::Player _player;  // whose profile is shown
};
