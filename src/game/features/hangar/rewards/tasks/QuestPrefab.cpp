/*
 * Draws one task's card: its bar, name, counter, two prices and button. Initialize redraws it all
 * from a Quest and may be called again for the same card with another task. The card keeps no copy
 * of the task, so the width of the bar is the one record of the progress. AnimateProgress reads
 * its goal from that width, and therefore has to come after Initialize.
 */
#include "game/features/hangar/rewards/tasks/QuestPrefab.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/common/localization/ICultureSource.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/rewards/tasks/QuestRewardButton.h"
#include "game/state/profile/ProfileInfo.h"

COMPONENT(Novaru::SubCore::Quests::QuestPrefab, _lblName, _lblProgress, _countReward, _countVipReward, _sprReward,
          _sprVipReward, _bar, _receiveButton, _defaultQuestNameColor, _clanQuestNameColor, _eliteQuestNameColor,
          _eliteQuestNameSuffix, _barWidth, _rewardElitGoldValue, _rewardElitSilverValue);

namespace Novaru::SubCore::Quests {

using Core::Prices::Common::Price;
using Core::Prices::Common::PriceCurrency;

namespace {
constexpr float DISABLED_REWARD_ALPHA_VALUE = 0.3f;
constexpr int FILLING_FRAMES = 90;

/// "Fire shots (50 left)". Once nothing is left, the brackets go, and a sentence that needs its number names the goal.
std::string TaskName(const Quest& task, int remainder) {
    // The text that a localized name holds in place of its number when it is asked for with 0.
    constexpr std::string_view NOTHING_LEFT = "(0)";
    const Localizer& texts = *Localizer::Instance;
    std::string action = task.Action;
    // The text keys have a capital after the prefix: "buyFuel" gives "qstBuyFuel".
    action.replace(0, 1, engine::ToUpperAscii(action.substr(0, 1)));
    const auto nameWith = [&](const auto& number) { return texts.GetText("qst" + action, number); };
    if (remainder > 0) return nameWith(texts.GetText("lblTaskLeft", remainder));
    std::string name = nameWith(0);
    // Without "(0)" the sentence has its number elsewhere, so it is written again with the full
    // goal.
    if (!name.contains(NOTHING_LEFT)) return nameWith(task.Amount);
    while (name.contains(NOTHING_LEFT)) name.erase(name.find(NOTHING_LEFT), NOTHING_LEFT.size());
    return std::string(engine::Trim(name));
}

void ShowPrice(ui::TextMesh& count, ui::Sprite& coin, const Price& price) {
    count.SetText(price.ValueFormat_N0());
    coin.SetImage(price.SpriteName());
    coin.SetColor(ui::Color(price.SpriteName()));
}
}  // namespace

void QuestPrefab::Initialize(const Quest& quest) {
    // A running animation would overwrite the new width on the next frame.
    _filling.Stop();
    Owner().SetActive(!quest.IsRewardReceived);
    // A collected task leaves the old contents in place, as the card is hidden.
    if (quest.IsRewardReceived) return;
    // Progress may exceed the goal, and the clamp keeps the bar within its full width: 75 of 50
    // gives 1, not 1.5.
    SetProgress(std::clamp(quest.Progress / float(quest.Amount), 0.f, 1.f));
    SetQuestTextAndColor(quest);
    SetReceiveButtonActionAndActivity(quest);
    SetAwards(quest.Reward);
    SetRewardTransparency();
}

// An empty bar is switched off and not just drawn with no width.
void QuestPrefab::SetProgress(float share) {
    _bar->SetSize({_barWidth * share, _bar->Size().y});
    _bar->SetActive(share > 0);
}

// The current width is taken as the goal before the routine changes it. A second start during the
// animation would take a half-filled bar for the goal, hence the check of IsRunning.
void QuestPrefab::AnimateProgress() {
    if (Owner().IsActiveInScene() && !_filling.IsRunning()) _filling = Fill(Progress());
}

// Sets 91 widths, from frame 0 to frame 90, so the last one is exactly the goal. With a goal of
// 0.6, frame 45 shows 0.3.
engine::Routine QuestPrefab::Fill(float goal) {
    for (int frame = 0; frame <= FILLING_FRAMES; ++frame) {
        SetProgress(goal * float(frame) / FILLING_FRAMES);
        co_await engine::NextFrame();
    }
}

void QuestPrefab::SetQuestTextAndColor(const Quest& quest) {
    // The clamp keeps the remainder between 0 and Amount. With 20 of 50 done, 30 are left and the
    // counter shows "20 / 50"; with 70 done, nothing is left and it shows "50 / 50".
    const int remainder = quest.Amount - std::clamp(engine::ToInt(quest.Progress), 0, quest.Amount);
    const auto write = [](int number) { return engine::ToText(number, "N0", ICultureSource::PlayerCulture()); };
    _lblProgress->SetText(fmt::format("{} / {}", write(quest.Amount - remainder), write(quest.Amount)));

    const bool isElite = IsEliteQuest(quest.Reward);
    const ui::Color& usual = quest.Difficulty == QuestDifficulty::Clan ? _clanQuestNameColor : _defaultQuestNameColor;
    _lblName->SetText(TaskName(quest, remainder) + (isElite ? _eliteQuestNameSuffix : ""));
    // The elite colour takes precedence over the colour of a clan task.
    _lblName->SetColor(isElite ? _eliteQuestNameColor : usual);
}

// Judges the price that this player would get, so the same task can be elite for a VIP only. The
// price must exceed the limit, not just reach it, and any currency but gold is held to the silver
// limit.
bool QuestPrefab::IsEliteQuest(const QuestReward& reward) const {
    const Price price = (_profileInfo->IsPlayerVIP() ? reward.Vip : reward.Base).value_or(Price());
    return price.value > (price.currency == PriceCurrency::Gold ? _rewardElitGoldValue : _rewardElitSilverValue);
}

void QuestPrefab::SetReceiveButtonActionAndActivity(const Quest& quest) {
    const bool isDone = quest.CanBeCollected();
    // A finished task passes no action, as the button would otherwise lead to a shop and not
    // collect the reward.
    _receiveButton->Initialize(quest.SlotId, isDone ? "" : quest.Action, isDone);
}

void QuestPrefab::SetAwards(const QuestReward& reward) {
    ShowPrice(*_countReward, *_sprReward, reward.Base.value_or(Price()));
    ShowPrice(*_countVipReward, *_sprVipReward, reward.Vip.value_or(Price()));
}

// Dims the price that does not apply to this player. Initialize calls it after SetAwards, so the
// alpha goes on top of the colours set there.
void QuestPrefab::SetRewardTransparency() {
    const bool isVip = _profileInfo->IsPlayerVIP();
    const float base = isVip ? DISABLED_REWARD_ALPHA_VALUE : 1, vip = isVip ? 1 : DISABLED_REWARD_ALPHA_VALUE;
    _countReward->SetAlpha(base);
    _sprReward->SetAlpha(base);
    _countVipReward->SetAlpha(vip);
    _sprVipReward->SetAlpha(vip);
}

}  // namespace Novaru::SubCore::Quests
