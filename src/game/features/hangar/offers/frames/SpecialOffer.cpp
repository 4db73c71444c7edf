/*
 * Keeps one offer's frame in step with the time left, the player's purchases and the language. A
 * derived class passes its end time and frame to InitializeOfferFrame, which fills the frame
 * through the virtual setters and then subscribes to messages. After SubscribeOnTimer, ticks
 * compare the end time with the corrected server clock, and UpdateItem shows or hides the frame by
 * IsOffered.
 */
#include "game/features/hangar/offers/frames/SpecialOffer.h"

#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/features/loading/Waiting.h"
#include "game/state/config/ServerClock.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IHangar.h"

using namespace Novaru::SubCore::SpecialOffers;
using namespace Novaru::Global::Messages;
using engine::On;

COMPONENT(SpecialOffer);

std::string_view Novaru::SubCore::SpecialOffers::ClassNameOf(const engine::Component& component) {
    const std::string_view name = engine::ComponentClass::Of(typeid(component)).fullName;
    // Without a colon rfind gives npos, and npos + 1 wraps to 0, so the whole name is returned.
    return name.substr(name.rfind(':') + 1);
}

// ---- the countdown

std::int64_t SpecialOffer::Remain() const {
    return engine::ToInt<std::int64_t>(_endTime - ServerClock::CorrectedCurrentTimeStamp());
}

void SpecialOffer::SubscribeOnTimer() {
    // Ending the former subscription first means that a repeated call leaves one tick handler, not
    // two.
    UnsubscribeFromTimer();
    _ticks = IHangar::OnTimerTick->Add(On<&SpecialOffer::OnTick>(this));
}

/// The server charges the full price from the second in which nothing remains, so the frame goes then too.
void SpecialOffer::OnTick() {
    const std::int64_t remain = Remain();
    // At exactly 0 the frame is updated but the ticks go on. The first tick below 0 ends them and
    // updates once more, which also covers a clock that skipped 0.
    if (remain < 0) UnsubscribeFromTimer();
    if (remain <= 0) UpdateItem();
}

void SpecialOffer::UpdateItem() {
    if (_offerFrame) _offerFrame->SetActive(IsOffered());
}

// ---- the frame

void SpecialOffer::InitializeOfferFrame(UnixTimeStamp endTime, SpecialOfferPrefab& frame) {
    _endTime = endTime;
    _offerFrame = &frame;
    frame.btnBuy->onClick.Add(On<&SpecialOffer::BtnBuyClickHandler>(this));
    SetBtn();
    SetPrice();
    // When this is skipped, OnEnabled sets the picture later.
    if (IsWorking()) SetSprite();
    SetInfo();
    Owner().SetName(std::string(ClassNameOf(*this)));
    SetOfferSaleSticker();

    // Subscribing comes after the filling, so the handlers find _offerFrame set.
    DoSubscription();
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(
        On<&SpecialOffer::OnLanguageChangeMessageHandler>(this));
}

void SpecialOffer::OnEnabled() {
    if (_offerFrame) SetSprite();
}

void SpecialOffer::DoSubscription() {
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(On<&SpecialOffer::UpdateItem>(this));
}

void SpecialOffer::OnLanguageChangeMessageHandler() {
    SetBtn();
    SetInfo();
    SetOfferSaleSticker();
}

void SpecialOffer::SetBtn() { _offerFrame->lblBuy->SetText(Localizer::Instance->GetText("lblBuy")); }

engine::Flow SpecialOffer::BuyProduct(std::string productId) {
    // Lives in the coroutine's frame, so the indicator stays until the awaited purchase is over.
    // The product id is taken by value for the same reason: it must outlast the caller's argument.
    const Waiting waiting(&_offerFrame->btnBuy->Owner());
    co_await IapManager::Instance->BuyProductId(productId);
}
