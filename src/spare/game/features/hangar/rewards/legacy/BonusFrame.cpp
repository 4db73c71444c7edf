/*
 * Draws one day's reward and, on the current day, lets the player collect it. Setup writes the
 * amount, the icon and the day number, picks a money heap to match, and compares the day with the
 * profile's bonus index to choose the past, current or future look. A click on the current day's
 * button asks the server for the bonus, and only an accepted answer changes the profile, refreshes
 * the user info, opens the main menu and sends the event.
 */
#include "game/features/hangar/rewards/legacy/BonusFrame.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/math/HelpTools.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Network::ServerSystem;
using engine::On;
using Novaru::Global::Messages::PlaySoundMessage;

COMPONENT(BonusFrame, _takeBonusBtn, _objectsToChangeAlphaWhenDayPassed, _objectsToActivateForCurrentDay,
          _objectsToActivateInFutureDays, _sprArrow, _sprCurrencyBig, _awardSprite, _dayNumLabels, _awardText, _bgFrame,
          OnClick);

namespace {
/// The ranges of amounts that the pictures of money heaps stand for: each is `bandWidth` wide, and that of the largest
/// heap ends at `most`.
struct Heaps {
    int bandWidth, most;
};
constexpr Heaps GOLD_HEAPS{5, 100'000}, SILVER_HEAPS{1000, 5'000'000};
constexpr int LARGEST_HEAP = 5;
}  // namespace

void BonusFrame::Setup(int day, const Price& reward, bool isLast) {
    if (_sprArrow) _sprArrow->SetActive(!isLast);
    _awardText->SetText(reward.LocalizedValue());
    ProfileInfo::SetMoneySpecificColorIfCan(_awardText.Get(), reward);
    _awardSprite->SetImage(reward.SpriteName());
    HelpTools::SetTextToAllLabelsInCollection(_dayNumLabels, Localizer::Instance->GetText("lblBonusDay", day));
    ShowHeap(reward);
    ShowState(day);
}

void BonusFrame::ShowHeap(const Price& reward) {
    const auto [width, most] =
        reward.currency == Novaru::Core::Prices::Common::PriceCurrency::Gold ? GOLD_HEAPS : SILVER_HEAPS;
    // The ranges meet without overlapping, so at most one heap sets its picture. For gold they are
    // 0-5, 6-10, 11-15, 16-20 and 21-100000: 12 gold takes the picture whose name ends in "_3".
    for (int heap = 1; heap <= LARGEST_HEAP; ++heap)
        SetSpriteDependingOnBonusAmount(heap == 1 ? 0 : (heap - 1) * width + 1,
                                        heap == LARGEST_HEAP ? most : heap * width, reward.value,
                                        fmt::format("{}_{}", reward.SpriteName(), heap));
    _sprCurrencyBig->SetColor(ui::Color(reward.SpriteName()));
}

// Both ends of the range count. An amount that fits no range, such as a negative one, leaves the
// picture as it was.
void BonusFrame::SetSpriteDependingOnBonusAmount(int least, int most, int amount, std::string_view spriteName) {
    if (amount >= least && amount <= most) _sprCurrencyBig->SetImage(spriteName);
}

void BonusFrame::ShowState(int day) {
    // The index counts from zero and the days from one: with index 2, days 1 and 2 have passed,
    // day 3 is today and day 4 is still to come. The 64-bit sum keeps the added one from
    // overflowing.
    const std::int64_t today = std::int64_t(_profileInfo->dailyBonusIndex) + 1;
    if (_objectsToChangeAlphaWhenDayPassed) _objectsToChangeAlphaWhenDayPassed->SetActivated(day < today);
    if (_objectsToActivateForCurrentDay) _objectsToActivateForCurrentDay->SetActivated(day == today);
    if (_objectsToActivateInFutureDays) _objectsToActivateInFutureDays->SetActivated(day > today);
    // Setup can run again on the same frame, so the former subscription ends first; otherwise one
    // click would ask twice, or a day that has passed would still answer.
    _clicks.End();
    if (day == today) _clicks = _takeBonusBtn->onClick.Add(On<&BonusFrame::OnClickObtainDailyBonus>(this));
}

void BonusFrame::OnClick() { _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common}); }

engine::Flow BonusFrame::OnClickObtainDailyBonus() {
    if (std::exchange(_btnDisabled, true)) co_return;
    // Stands after the check above, so that a repeated click which returns early does not release
    // the lock of the request still under way. It unlocks the button on success, refusal and
    // exception alike.
    const engine::Finally enable([this] { _btnDisabled = false; });
    try {
        auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/getDailyBonus");
        request.AddField("playerId", _profileInfo->profileId);
        if (co_await _networkProcessor->Ask(request, UntilDestroyed())) OnDailyBonusObtained();
        else Novaru::Core::Analysis::Log::Error("Failed to obtain daily bonus");
    } catch (const std::exception& failure) {
        NetworkProcessorEx::EnqueueRequestException(*_networkProcessor, "DailyBonus.TakeDailyBonusBtn", failure);
    }
}

void BonusFrame::OnDailyBonusObtained() {
    _profileInfo->dailyBonusIsObtained = true;
    MenuController::ShowUserInfo();
    GUIPager::ToMainMenu();
    Dispatcher::Send(EventId::DailyBonusTaken, EventInfo_I(_profileInfo->dailyBonusDaysCount));
}
