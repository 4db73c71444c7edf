#pragma once
#include "game/common/exchange/Services.h"
#include "game/common/identity/Player.h"
#include "game/features/hangar/leaderboards/pages/ScoresItem.h"
#include "game/features/social/PlayerStateVisualizer.h"

class Avatar;
class ScoresMenuBehaviourPlayer;

/// A player's row. Its object is named after the player's id, such as "Player_2".
class ScoresItemPlayer : public ICanHazScore {
public:
    ScoresItemPlayer& Init(const NV::Models::Player& player, int place, std::string countryCode,
                           ScoresMenuBehaviourPlayer* menu);
    /// Shows the activity and the picture of a fresher record.
    void UpdateData(const NV::Models::Player& player);
    void UpdateNameLabel(std::string nickName);
    void SetPlace(int place) override;
    bool IsHighlightedItem() const override;

    const std::string& CountryCode() const { return _countryCode; }
    /// An empty code hides the flag.
    void SetCountryCode(std::string code);
    PlayerVisualState GetPlayerState() const;

private:
    void OnClick();
    void ShowState() { _playerStateVisualizer->SetState(GetPlayerState()); }
    void ShowAvatar(const NV::Models::Player& player);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<ui::Sprite> _sprFlag;
    engine::Ref<Avatar> _avatar;
    engine::Ref<PlayerStateVisualizer> _playerStateVisualizer;

    engine::Ref<ScoresMenuBehaviourPlayer> _scoresMenuBehaviourPlayer;
    NV::Models::Player _player;
    std::string _countryCode;
    bool _isSubscribed = false;
};
