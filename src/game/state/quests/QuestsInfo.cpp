/*
 * Rebuilds the shared list of quests and derives the current position from it by counting the
 * completed ones.
 */
#include "game/state/quests/QuestsInfo.h"

#include "game/common/logging/Log.h"
#include "game/state/profile/ProfileInfo.h"

void QuestsInfo::FromDictionary(const engine::Json& quests) {
    _quests->clear();
    for (const engine::Json& entry : quests.Items())
        if (auto quest = Quest::CreateFromDictionary(entry)) _quests->push_back(std::move(*quest));
    *_currentQuest = int(std::ranges::count(*_quests, true, &Quest::isComplete));
    UpdateQuests(true);
}

void QuestsInfo::UpdateQuests(bool isForced) {
    if (isForced) OnUpdated->Raise();
}

const Quest* QuestsInfo::CurrentQuest() {
    if (!IsAllQuestsCompleted()) return &Quests()[std::size_t(*_currentQuest)];
    Novaru::Core::Analysis::Log::Error(
        fmt::format("currentQuest id = {0} doesn't contains in quests!", *_currentQuest));
    return nullptr;
}

QuestsInfo::Price QuestsInfo::CurRewardForThreeQuests() {
    return GetAllQuestsReward(ProfileInfo::Instance->IsPlayerVIP());
}
