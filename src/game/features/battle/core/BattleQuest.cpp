/*
 * Keeps the completion and progress of the player's quest current during a battle. OnCounted hears
 * of a changed statistic and calls Update if the quest depends on it; Update recalculates both
 * values and announces them. OnFrame does not call Update itself, but writes the driven metres to
 * the Mileage statistic.
 */
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleServer.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/quests/Quest.h"

using engine::On;

/// Follows the quest that the player carries into the battle: each statistic reports its changes to it, and the metres
/// of a mileage quest are counted here.
class BattleQuest : public engine::Component {
protected:
    void OnWake() override;
    void OnFrame() override;

private:
    void OnCounted(std::string_view statistic);
    void Update();

    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Inject<ProfileInfo> _profileInfo;
};

COMPONENT(BattleQuest);

void BattleQuest::OnWake() {
    // Returns before anything is subscribed, so the tutorial battle does not touch the quest.
    if (!_profileInfo->IsBattleTutorialCompleted()) return SetEnabled(false);
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&BattleQuest::Update>(this));
    BattleStatistics::onCounted->Add(On<&BattleQuest::OnCounted>(this));
}

void BattleQuest::OnCounted(std::string_view statistic) {
    const Quest* quest = _battleServer->quest.get();
    // A revenge quest is checked at each counted statistic, whatever its name; the others wait for
    // their own key.
    if (quest && (quest->type == Quest::Type::Revenge || quest->BattleStatsDictionaryKey == statistic)) Update();
}

void BattleQuest::Update() {
    Quest* quest = _battleServer->quest.get();
    // A complete quest is left alone, so QuestCompleted is sent only by the update that completes
    // it.
    if (!quest || quest->isComplete) return;
    quest->isComplete = quest->CheckQuestComplete();
    quest->progress = quest->CheckQuestProgress();
    Dispatcher::Send(EventId::BattleQuestUpdated);
    if (quest->isComplete && quest->type == Quest::Type::Mileage)
        Dispatcher::Send(EventId::QuestCompleted, EventInfo_I(int(quest->type)));
}

void BattleQuest::OnFrame() {
    const Quest* quest = _battleServer->quest.get();
    const VehicleController* own = BattleController::MyVehicle();
    if (!own || !quest || quest->type != Quest::Type::Mileage || quest->isComplete) return;
    const int metres = engine::ToInt(own->Odometer());
    // Compares whole metres, so that most frames write nothing: between 12.1 and 12.4 the count
    // stays 12.
    if (metres != quest->progress) BattleStatistics::Set("Mileage", metres);
}
