/*
 * Runs the page that shows the offers of all controllers on one strip, and the hangar button that
 * opens it. OnWake sets up the instance and the templates; InitializePage, run once the frames are
 * in SpecialOfferFrames, shows the button, lays out the strip and starts the countdown.
 * RepositionFrames runs again when a frame is shown or hidden: it sorts the active frames by type,
 * has the aligner place them in groups, and brings the scroller's tabs in line. The countdown
 * closes the page and hides the button at the end.
 */
#include "game/features/hangar/offers/page/SpecialOffersPage.h"

#include <set>

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/localization/Clock.h"
#include "game/features/hangar/menu/RightPanel.h"
#include "game/features/hangar/offers/BankOffersController.h"
#include "game/features/hangar/offers/CrewOffersController.h"
#include "game/features/hangar/offers/DecalOffersController.h"
#include "game/features/hangar/offers/PatternOffersController.h"
#include "game/features/hangar/offers/VehicleOffersController.h"
#include "game/features/hangar/offers/VipOffersController.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/features/hangar/offers/page/SpecialOffersAligner.h"
#include "game/features/hangar/offers/page/SpecialOffersScroller.h"
#include "game/features/sound/VoiceEventKey.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/project/IHangar.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::SubCore::SpecialOffers;
using engine::On;
using Novaru::Global::Messages::SpecialOffersInitializedMessage;
using Novaru::Hangar::Messages::RightPanelButtonsMessage;

COMPONENT(SpecialOffersPage, _lblTimer, _lblHangarRemainsButton, _hangarSaleButton, _sprBlackFriday,
          _lblTimeLimitedSales, _remainsLayout, _lblNoOffers, _goldOfferPrefab, _silverOfferPrefab, _vipOfferPrefab,
          _vehicleOfferPrefab, _patternOfferPrefab, _decalOfferPrefab, _crewOfferPrefab, _consumableOfferPrefab,
          _goldOfferBigPrefab, _silverOfferBigPrefab, _crewOfferBigPrefab, _scrollArea, _offersAligner,
          _offersScroller);

namespace {

// Read afresh at each call. An entry is null while its controller does not exist, so callers check
// each pointer.
std::array<const SpecialOffersController*, 6> Controllers() {
    return {VehicleOffersController::Instance.Get(), CrewOffersController::Instance.Get(),
            VipOffersController::Instance.Get(),     DecalOffersController::Instance.Get(),
            PatternOffersController::Instance.Get(), BankOffersController::Instance.Get()};
}

bool IsOpen() { return GUIPager::ActivePageName() == SpecialOffersPage::SPECIAL_OFFERS_PAGE_NAME; }

}  // namespace

bool SpecialOffersPage::IsSaleGoing() {
    // A missing controller counts as having nothing on sale, so the others can still make this
    // true.
    return std::ranges::any_of(Controllers(), [](const auto* each) { return each && each->AnyItemIsOnSale(); });
}

bool SpecialOffersPage::AreControllersInitialized() {
    // Here a missing controller makes the answer false, so this holds only once every one of them
    // exists and is ready.
    return std::ranges::all_of(Controllers(), [](const auto* each) { return each && each->IsInitialized(); });
}

// ---- starting

void SpecialOffersPage::OnWake() {
    using Type = SpecialOfferType;
    // Frames reach the page through Instance to ask for a new layout, so it must be set before any
    // frame changes its state.
    Instance = this;
    SpecialOfferPrefabsByType = {
        {Type::GoldOffer, _goldOfferPrefab},   {Type::SilverOffer, _silverOfferPrefab},
        {Type::VipOffer, _vipOfferPrefab},     {Type::VehicleOffer, _vehicleOfferPrefab},
        {Type::CrewOffer, _crewOfferPrefab},   {Type::PatternOffer, _patternOfferPrefab},
        {Type::DecalOffer, _decalOfferPrefab}, {Type::ConsumableOffer, _consumableOfferPrefab}};
    // Only these types have a big template; a lookup for another type finds none.
    BigSpecialOfferPrefabsByType = {{Type::GoldOffer, _goldOfferBigPrefab},
                                    {Type::SilverOffer, _silverOfferBigPrefab},
                                    {Type::CrewOffer, _crewOfferBigPrefab}};
    _messageBrokerHangar->Receive<RightPanelButtonsMessage>().Subscribe(
        On(this, [this](const RightPanelButtonsMessage& message) {
            if (message.Button == RightPanelButtonsMessage::ButtonType::btnSale) OpenSpecialOffersPage();
        }));
}

void SpecialOffersPage::InitializePage() {
    // This method can run again. Ending the old ticks first means that a run without frames leaves
    // no countdown going.
    _ticks.End();
    InitHangarSaleButton(!SpecialOfferFrames.empty());
    if (!SpecialOfferFrames.empty()) {
        // The layout comes first: it decides which tabs are shown and where the separators stand,
        // and choosing the first tab scrolls to its separator.
        RepositionFrames();
        _offersScroller->ToggleToActiveOfferButton(true);
        _ticks = IHangar::OnTimerTick->Add(On<&SpecialOffersPage::OnTick>(this));
        // Fills the timer labels at once instead of leaving them stale until the first tick.
        OnTick();
    }
    // Published even without any offers, so that listeners learn that the setup is over.
    _messageBrokerGlobal->Publish(SpecialOffersInitializedMessage{});
}

void SpecialOffersPage::InitHangarSaleButton(bool isShown) {
    const bool isBlackFriday = _gameData->discounts.isBlackFriday;
    _hangarSaleButton->SetActive(isShown);
    // On Black Friday the picture replaces both the usual label and the remaining time on the
    // button.
    _sprBlackFriday->SetActive(isBlackFriday);
    _lblTimeLimitedSales->SetActive(!isBlackFriday);
    _remainsLayout->SetActive(!isBlackFriday);
}

void SpecialOffersPage::OpenSpecialOffersPage() {
    // A press that arrives while the panel is being swiped does not open the page.
    if (RightPanel::Instance->IsSwiping()) return;
    GUIPager::SetActivePage(SPECIAL_OFFERS_PAGE_NAME,
                            {.ShowBlackAlphaLayer = true, .VoiceEventId = int(VoiceEventKey::OffersEnter)});
}

// ---- the countdown

void SpecialOffersPage::OnTick() {
    const auto now = engine::ToInt<std::int64_t>(GameData::CorrectedCurrentTimeStamp().seconds);
    // Clamped at 0 after the end: with an end of 1000, now 990 gives 10 and now 1005 gives 0.
    const std::int64_t secondsLeft = std::max(_gameData->discounts.offersEndTime, now) - now;
    const std::string text = Clock::GetTimerString(secondsLeft);
    _lblTimer->SetText(text);
    _lblHangarRemainsButton->SetText(text);
    CheckEndOfSales(secondsLeft);
}

void SpecialOffersPage::CheckEndOfSales(std::int64_t secondsLeft) {
    if (secondsLeft > 0) return;
    // The ticks go on after the end, so without this check each of them would leave whatever page
    // is open then.
    if (IsOpen()) GUIPager::Back();
    _hangarSaleButton->SetActive(false);
}

// ---- the layout

void SpecialOffersPage::RepositionFrames() {
    std::vector<SpecialOfferPrefab*> shown;
    std::set<SpecialOfferType> types;
    for (const auto& frame : SpecialOfferFrames) {
        if (!frame->Owner().IsActive()) continue;
        shown.push_back(frame.Get());
        types.insert(frame->offerType);
    }
    // The tabs and the label are updated before the early return, since they must also be right
    // when no frame is left.
    _offersScroller->SetActiveOffersTabButtons(types);
    _lblNoOffers->SetActive(shown.empty());
    // With nothing to show on the open page, the strip is left as it is. A closed page is still
    // laid out, with the closing separator alone.
    if (shown.empty() && IsOpen()) return;

    const float length = _scrollArea->ContentLength();
    // AlignFrames needs each type in one run. The stable sort keeps the order of creation within a
    // type.
    std::ranges::stable_sort(shown, {}, &SpecialOfferPrefab::offerType);
    AlignFrames(shown);
    // The scroll value is a fraction of the hidden length, so a new length changes what it points
    // to: a group at 1000 is at 0.5 of 2000 but at 0.25 of 4000. The jump restores the selected
    // group's place.
    if (_scrollArea->ContentLength() != length) _offersScroller->JumpToSelectedGroup();
    // Selects another tab if the selected one's group has just disappeared; otherwise it changes
    // nothing.
    _offersScroller->ToggleToActiveOfferButton(false);
}

void SpecialOffersPage::AlignFrames(const std::vector<SpecialOfferPrefab*>& frames) {
    _offersAligner->ResetAligner();
    std::optional<SpecialOfferType> group;
    for (SpecialOfferPrefab* frame : frames) {
        // The exchange returns the previous frame's type. The empty start value differs from every
        // type, so the first frame gets a separator too: gold, gold, VIP becomes separator, gold,
        // gold, separator, VIP.
        if (std::exchange(group, frame->offerType) != frame->offerType)
            _offersAligner->AlignFrame(_offersScroller->GetSeparatorByType(frame->offerType));
        _offersAligner->AlignFrame(*frame);
    }
    // Fills the last group up to a full screen, so that it can be scrolled to the left edge, and
    // triggers its centring.
    _offersAligner->AlignFrame(_offersScroller->RightEdgeSeparator());
    _offersAligner->SetContentLength();
}
