/*
 * Puts the text and the completion mark of the battle's quest on the screen. The own unit's
 * appearance decides through Init whether there is anything to show; from then on the score table
 * hides and restores the panel, and changes of the quest or the language go through Refresh, which
 * writes the text anew. All of them share _needToShow, which stays false until Init has found a
 * quest.
 */
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/battle/hud/InterfaceModuleBase.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleServer.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/quests/Quest.h"

using engine::On;

/// Shows the quest that the player carries into the battle.
class BattleQuestUI : public InterfaceModuleBase {
protected:
    void OnWake() override;

private:
    void Init();
    void Refresh();
    void OnStatTableChangeVisibility(bool isShown) { SetActive(_needToShow && !isShown); }

    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Ref<ui::TextMesh> _questProgress;
    engine::Ref<engine::SceneObject> _sprComplete;
    bool _needToShow = false;
};

COMPONENT(BattleQuestUI, _questProgress, _sprComplete);

void BattleQuestUI::OnWake() {
    InterfaceModuleBase::OnWake();
    // Before the tutorial is completed nothing is subscribed, so Init doesn't run and _needToShow
    // stays false.
    if (!_profileInfo->IsBattleTutorialCompleted()) return;
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&BattleQuestUI::Init>(this));
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, On<&BattleQuestUI::OnStatTableChangeVisibility>(this));
    Dispatcher::Subscribe(EventId::BattleQuestUpdated, On<&BattleQuestUI::Refresh>(this));
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::OnLanguageChangeMessage>().Subscribe(
        On<&BattleQuestUI::Refresh>(this));
}

void BattleQuestUI::Init() {
    _needToShow = _battleServer->quest != nullptr;
    SetActive(_needToShow);
    Refresh();
}

void BattleQuestUI::Refresh() {
    const Quest* quest = _battleServer->quest.get();
    // The language may change before Init has run or in a battle without a quest.
    if (!_needToShow || !quest) return;
    // A revenge quest shows its description alone. Any other passes its counter into the localized
    // text: progress 3 of 5 goes in as "3 / 5".
    _questProgress->SetText(
        quest->type == Quest::Type::Revenge
            ? quest->LocalizedDescription()
            : Localizer::Instance->GetText(quest->LocalizationKey(),
                                           fmt::format("{} / {}", quest->progress, quest->CompleteCount)));
    _sprComplete->SetActive(quest->isComplete);
}
