#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/ui/buttons/RuntimeTools.h"

class GameData;
class LabelLocalizationAgent;
class ProfileInfo;
namespace ui {
class TextMesh;
}

/// The page "Statistics": the totals of the player's battles, and the button that leads to the clans.
class Statistics : public engine::Component {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<Statistics> Instance;

    void ShowStatistics();
    /// Shows the buttons that the player may use.
    void SetupButtons();
    /// Sets the caption of the clans button, depending on whether the player is in a clan.
    void UpdateL10NAgents();
    void CloseStatistics();
    /// Finds the two buttons by their names, for a layout that does not link them.
    void WorkaroundForBrumalotClanButton();

protected:
    void OnWake() override;

private:
    void HideGameCenterButtons() { _gameCenterButtonsWraper->SetActive(false); }

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;

    engine::Ref<ui::TextMesh> _battlesCount, _givenDamage, _shoots, _hits, _accuracy, _frags, _deaths, _maxKillsRow;
    engine::OptionalRef<engine::SceneObject> _btnAchievements, _btnRating, _btnClans, _btnOk;
    engine::Ref<engine::SceneObject> _gameCenterButtonsWraper;
    std::vector<engine::Ref<LabelLocalizationAgent>> _btnClansAgents;
    Novaru::Helpers::RuntimeTools::RuntimeTools::UnsubscribeActions _unsubscribeActions;
};
