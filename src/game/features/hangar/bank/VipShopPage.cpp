/*
 * Builds the row of VIP lots once and keeps the page's header in step with the player's VIP
 * status. The lots wait for the hangar's start and then for the IapManager; VipManager gets a
 * pointer to each lot under its product id, which is how GoToNeededOffer finds one. Messages about
 * the page, the language and the VIP status refresh the rates, the timer and the blinking. OnWake
 * has to record the sprites' colours before the first blink, because SetBlinking puts them back.
 */
#include "game/features/hangar/bank/VipShopPage.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/hangar/bank/kits/views/NewbieKitsDetails.h"
#include "game/features/hangar/bank/vip/VipManager.h"
#include "game/features/hangar/bank/vip/VipOfferPrefab.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/animation/Fading.h"
#include "game/ui/lists/ScrollableItemsBehaviour.h"
#include "game/ui/lists/SimpleItemsPanel.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Global::Messages;
using engine::On;

COMPONENT(VipShopPage, _lblVipTimer, _vipsPanel, _lblExpRate, _lblSilverRate, _blinkingSprites, _descendingPricesOrder);

namespace {

constexpr float BLINK_SECONDS = 1;

}  // namespace

void VipShopPage::OnWake() {
    Instance = this;
    auto& broker = *_messageBrokerGlobal;
    broker.Receive<AfterHangarInitMessage>().Subscribe(On<&VipShopPage::OnHangarStarted>(this));
    broker.Receive<VipStatusUpdatedMessage>().Subscribe(On<&VipShopPage::UpdateHeader>(this));
    broker.Receive<OnLanguageChangeMessage>().Subscribe(On<&VipShopPage::OnChangeText>(this));
    broker.Receive<PageChangedMessage>().Subscribe(On<&VipShopPage::OnPageChanged>(this));
    for (const auto& sprite : _blinkingSprites) _initialColors.push_back(sprite->Color());
}

// ---- the lots

void VipShopPage::OnHangarStarted() {
    // SetVipOffers adds lots without emptying the panel, so a later start of the hangar must not
    // run it again once the lots exist.
    if (!_isInitialized) IapManager::Instance->WhenReady(On<&VipShopPage::SetVipOffers>(this));
}

void VipShopPage::SetVipOffers() {
    VipManager& manager = *VipManager::Instance;
    manager.vipOffers.clear();
    std::vector<VipPrice> prices = manager.VipPrices;
    // Configured durations of 7, 1 and 30 days are sorted to 30, 7, 1 and then reversed to 1, 7,
    // 30. Without the flag the configured order is merely reversed: 30, 1, 7.
    if (_descendingPricesOrder) std::ranges::stable_sort(prices, std::greater(), &VipPrice::VipDurationDays);
    std::ranges::reverse(prices);

    for (const VipPrice& price : prices) {
        const std::string& id = price.IapId();
        if (id.empty() || id == BankKits::NewbieKitModel::VIP_KIT) continue;
        VipOfferPrefab& lot = *_vipsPanel->CreateItem<VipOfferPrefab>();
        manager.vipOffers[id] = &lot;
        lot.Initialize(
            std::array<engine::Value, 5>{price.SpriteName(), id, price.VipDurationDays(), std::string(), id});
    }
    _vipsPanel->ScrollableItemsBehaviour().UpdateContentLength();
    _isInitialized = true;
    // Published after the flag is set, so that a receiver asking IsReady() gets true.
    _messageBrokerGlobal->Publish(VipOffersInstantiatedMessage{});
}

ui::ScrollArea& VipShopPage::ScrollArea() const { return *_vipsPanel->ScrollableItemsBehaviour().ScrollableArea(); }

bool VipShopPage::IsSwiping() const { return ScrollArea().IsSwiping(); }

void VipShopPage::GoToNeededOffer(std::string_view productId) {
    const auto& lots = VipManager::Instance->vipOffers;
    const auto lot = lots.find(productId);
    if (lot == lots.end()) return;
    ui::ScrollArea& area = ScrollArea();
    const float hidden = area.ContentLength() - area.VisibleLength();
    const float offset = lot->second->Owner().Position().x - area.VisibleLength() / 2;
    // The value is the share of the hidden length that is scrolled past. With a content of 1000, a
    // visible 400 and a lot at 500, it is (500 - 200) / 600 = 0.5. A lot at 100 gives a negative
    // offset and stops at 0. If everything fits, there is nothing to divide by.
    area.SetValue(hidden > 0 ? std::clamp(offset / hidden, 0.f, 1.f) : 0);
}

// ---- the header

void VipShopPage::OnChangeText() {
    const Localizer& localizer = *Localizer::Instance;
    if (_lblExpRate)
        _lblExpRate->SetText(
            localizer.GetText("lblFeaturesVip1", VipKitDetails::RecalcPercent(_profileInfo->VipExpRate())));
    if (_lblSilverRate)
        _lblSilverRate->SetText(
            localizer.GetText("lblFeaturesVip2", VipKitDetails::RecalcPercent(_profileInfo->VipSilverRate())));
}

void VipShopPage::OnPageChanged() {
    *IsOnScreen = GUIPager::ActivePageName().contains("VipAccountShop");
    if (*IsOnScreen) OnChangeText();
    // Needs the new IsOnScreen, which decides whether the sprites blink.
    UpdateHeader();
}

void VipShopPage::UpdateHeader() {
    _lblVipTimer->SetActive(_profileInfo->IsPlayerVIP());
    SetBlinking(*IsOnScreen && !_profileInfo->IsPlayerVIP());
}

void VipShopPage::SetBlinking(bool isBlinking) {
    for (std::size_t index = 0; index < _blinkingRoutines.size(); ++index) {
        // A routine may stop in the middle of a blink, so the recorded colour is restored. One
        // index fits all three vectors because the routines are started in the order of the
        // sprites.
        _blinkingRoutines[index].Stop();
        _blinkingSprites[index]->SetColor(_initialColors[index]);
    }
    _blinkingRoutines.clear();
    if (!isBlinking) return;
    for (const auto& sprite : _blinkingSprites)
        _blinkingRoutines.push_back(
            MiscToolsCommon::BlinkingRoutine(*this, engine::Ref<ui::Element>(sprite.Get()), BLINK_SECONDS));
}
