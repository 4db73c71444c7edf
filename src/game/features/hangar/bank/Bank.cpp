/*
 * Builds and runs the bank page. Once the hangar has started and the store is ready, a flow builds
 * the gold row, the silver row and the kits over several frames, then marks the bank as
 * initialized and announces it. Each lot's object is kept both in its row, for layout, and in its
 * BankData item, so that it can be refilled later without being rebuilt. A purchase goes through
 * IapManager, and an approved kit gets further handling here.
 */
#include "game/features/hangar/bank/Bank.h"

#include "engine/interface/Ui.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/bank/BankFlashSale.h"
#include "game/features/hangar/bank/BankLot.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/hangar/bank/kits/BankKitsTab.h"
#include "game/features/hangar/bank/kits/KitsManager.h"
#include "game/features/hangar/bank/kits/models/NewbieKitModel.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/loading/Waiting.h"
#include "game/features/sound/VoiceEventKey.h"
#include "game/state/catalogue/products/BankData.h"
#include "game/state/config/GameData.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Global::Messages;
using BankKits::BaseKit::KitsManager;
using engine::On;
using Novaru::Core::Analysis::Log;

COMPONENT(Bank, _goldPage, _silverPage, _kitsPage, _freeTankGold, _freeTankSilver, _goldScrollArea, _silverScrollArea,
          _kitsScrollArea, _goldMenuBtn, _silverMenuBtn, _lblAdsFree, _tabsGroup, _flashSale, _kitsTab, _bankLotPrefab,
          _framesPosY, _framesOffset, _frameDimensions, _descendingLotsOrder, OnBankModeChanged, OnItemPurchaseClick);

// ---- opening

void Bank::Open(ui::ToggleGroup& currencyTabs, Tab tab, bool addToHistory, bool voiceRequired) {
    PageOptions options{.AddToHistory = addToHistory, .ShowBlackAlphaLayer = true};
    if (voiceRequired) options.VoiceEventId = int(VoiceEventKey::NotEnoughMoney);
    GUIPager::SetActivePage("Bank", options);
    // The tab's number serves as the toggle's index, so the toggles must stand in the order of
    // Tab: Silver, Gold, Vip, Kits.
    currencyTabs.SetIndex(int(tab));
}

Bank::Tab Bank::CurrencyToTab(PriceCurrency currency, Novaru::Exchange::IMessageBrokerGlobal& broker) {
    broker.Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    if (currency == PriceCurrency::Silver) return Tab::Silver;
    // An unknown currency is logged, and then falls through to the gold tab.
    if (currency != PriceCurrency::Gold) Log::Error("Unknown currency!");
    return Tab::Gold;
}

void Bank::OpenBankCustom(int page) { _tabsGroup->SetIndex(page); }

void Bank::OnBankModeChanged() {
    const auto tab = Tab(_tabsGroup->Index());
    _silverPage->SetActive(tab == Tab::Silver);
    _goldPage->SetActive(tab == Tab::Gold);
    if (_kitsPage) _kitsPage->SetActive(tab == Tab::Kits);
    // Vip has no page of its own here: the other pages are hidden, and the player is taken to the
    // VIP shop.
    if (tab == Tab::Vip) HangarController::Instance->Navigation().NavigateToVipShop();
}

void Bank::SetNeededBankLot(PriceCurrency currency, std::string_view unibillId) {
    constexpr float SCROLL_STEP = 0.01f, MIDDLE_OF_SCREEN = 0;
    if (currency != PriceCurrency::Gold && currency != PriceCurrency::Silver) return;
    (currency == PriceCurrency::Gold ? _goldMenuBtn : _silverMenuBtn)->Click();

    ui::ScrollArea& area = ScrollAreaOf(currency);
    // CreateLot names each frame after its product, which is what makes this search work.
    const engine::SceneObject* frame = area.Content().Child(unibillId);
    if (!frame) return;
    // The search starts from the left end and moves in steps of 0.01 until the frame's position
    // reaches the middle of the screen or the area reaches its right end. If the whole content
    // fits, there is nothing to scroll.
    area.SetValue(0);
    if (area.ContentLength() <= area.VisibleLength()) return;
    while (frame->WorldPosition().x > MIDDLE_OF_SCREEN && area.Value() < 1) area.SetValue(area.Value() + SCROLL_STEP);
}

// ---- building the rows

void Bank::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(On<&Bank::OnHangarStarted>(this));
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(On<&Bank::OnProfileUpdated>(this));
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(On<&Bank::OnLanguageChanged>(this));
}

void Bank::OnHangarStarted() {
    BankInit();
    SetAdsFreeText();
}

void Bank::BankInit() {
    if (_isInitialized) IapManager::Instance->OnReady.Add(On<&Bank::CreateBankFrames>(this));
    else IapManager::Instance->WhenReady(On<&Bank::CreateBankFrames>(this));
}

void Bank::CreateBankFrames() {
    // A build that is still under way is stopped first; otherwise two flows would fill the same
    // rows.
    _ctsUpdateElements.Cancel();
    BuildRows(_ctsUpdateElements.Token());
}

/// A row takes one frame, so that even a slow device has the bank ready when the overlay lifts.
engine::Flow Bank::BuildRows(engine::CancelToken) {
    for (const PriceCurrency currency : {PriceCurrency::Gold, PriceCurrency::Silver}) {
        co_await engine::NextFrame();
        BuildRow(currency);
    }
    _kitsTab->RecreateKitsIfNeeded();
    co_await engine::NextFrame();
    _kitsTab->UpdateKitsTabStateAndButton();

    // The flag is set before the message goes out, so that a receiver that asks IsReady gets true.
    _isInitialized = true;
    _messageBrokerGlobal->Publish(BankInitMessage{});
    _kitsTab->OnBankInitialized();
    _flashSale->CheckFlashSale();
}

void Bank::BuildRow(PriceCurrency currency) {
    Frames& row = RowOf(currency);
    // The row is emptied before its old frames are destroyed, so it does not hold them while the
    // new ones are made. A frame that is already gone is skipped.
    for (const auto& frame : std::exchange(row, {}))
        if (frame) frame->Destroy();

    // The items are sorted in a local vector, which leaves the order in the bank data as it is.
    std::vector<BankData::Item> items = _bankData->pricesSortedByCurrency[currency];
    // The reversal below always applies. Prices 100, 500, 200 become 500, 200, 100 by the sort and
    // end as 100, 200, 500; without the flag they end as 200, 500, 100.
    if (_descendingLotsOrder) std::ranges::stable_sort(items, std::greater(), &BankItemPrice::FullPriceValue);
    std::ranges::reverse(items);
    for (const BankData::Item& item : items) {
        // SetBankLotsOfGivenCurrency finds the lot again through this reference.
        item->bankLot = &CreateLot(_bankLotPrefab, currency, item->novaruId).Owner();
        row.push_back(item->bankLot);
    }
    FramesReposition(row, ScrollAreaOf(currency));
}

BankLot& Bank::CreateLot(const engine::Template& model, PriceCurrency currency, const std::string& productId) {
    engine::SceneObject& frame = model.CopyTo(ScrollAreaOf(currency).Content());
    frame.SetName(productId);
    BankLot& lot = *frame.Get<BankLot>();
    // The product id must be set before Init fills the lot.
    lot.UnibillerItemId = productId;
    lot.Init();
    lot.ActivateEffects();
    return lot;
}

ui::ScrollArea& Bank::ScrollAreaOf(PriceCurrency currency) const {
    // Anything but silver gets the gold area; RowOf makes the same choice, so a row and its area
    // stay matched.
    return currency == PriceCurrency::Silver ? *_silverScrollArea : *_goldScrollArea;
}

Bank::Frames& Bank::RowOf(PriceCurrency currency) {
    return currency == PriceCurrency::Silver ? _silverPanelTransforms : _goldPanelTransforms;
}

void Bank::FramesReposition(const Frames& row, ui::ScrollArea& scrollArea, const FrameSizes* sizes) const {
    // Here left is the left edge of the next frame, while positions are frame centres. With an
    // offset of 10 and a width of 200, the centres are at 110, 320 and 530, and the content length
    // becomes 640. Given sizes, the first margin is one and a half offsets, here 15.
    float left = sizes ? _framesOffset * 1.5f : _framesOffset;
    for (const auto& frame : row) {
        // Hidden frames take no space, which is how hiding a lot closes the gap.
        if (!frame || !frame->IsActive()) continue;
        // Given sizes, each active frame must have an entry, since at throws for an absent key.
        const float width = sizes ? sizes->at(frame.Get()).x : _frameDimensions.x;
        frame->SetPosition({left + width / 2, _framesPosY, 0});
        left += width + _framesOffset;
    }
    if (!row.empty()) scrollArea.SetContentLength(left);
}

void Bank::SetActiveBankLot(ui::ScrollArea& scrollArea, const Frames& row, engine::SceneObject& lot, bool activate) {
    // The row is laid out again only if the lot's state really changes.
    if (lot.IsActive() == activate) return;
    lot.SetActive(activate);
    Instance->FramesReposition(row, scrollArea);
}

void Bank::SetActiveBankLot(ui::ScrollArea& scrollArea, const Frames& row, int index, bool activate) {
    // An empty row is ignored, so this may be called before the rows are built. In a filled row,
    // an index outside it makes at throw; a negative one becomes a huge number in the cast.
    if (!row.empty()) SetActiveBankLot(scrollArea, row, *row.at(std::size_t(index)), activate);
}

// ---- keeping it up to date

void Bank::OnProfileUpdated() {
    SetAdsFreeText();
    _flashSale->CheckFlashSale();
}

void Bank::SetBankLotsOfGivenCurrency(PriceCurrency currency) {
    // Lots are filled again in place, so the frames and their positions remain. An item whose lot
    // has not been made yet is skipped.
    for (const BankData::Item& item : _bankData->pricesSortedByCurrency[currency])
        if (item->bankLot) item->bankLot->Get<BankLot>()->Init();
}

void Bank::OnLanguageChanged() {
    SetAdsFreeText();
    SetBankLotsOfGivenCurrency(PriceCurrency::Silver);
    SetBankLotsOfGivenCurrency(PriceCurrency::Gold);
}

void Bank::SetAdsFreeText() {
    _lblAdsFree->SetText(Localizer::Instance->GetText("lblAdsFree", _gameData->adsFreeDaysQuantity));
    // The offer is hidden from a player who already has no ads, and when the number of days is
    // zero.
    _lblAdsFree->Owner().SetActive(!_gameData->adsFree && _gameData->adsFreeDaysQuantity > 0);
}

// ---- buying

bool Bank::IsSwiping() const {
    return _goldScrollArea->IsSwiping() || _silverScrollArea->IsSwiping() || _kitsScrollArea->IsSwiping();
}

engine::Flow Bank::OnItemPurchaseClick(engine::Ref<ui::TouchItem> btn) {
    // A touch that scrolls a row may end on a button, and must not buy anything.
    if (IsSwiping()) co_return;
    // The name and the redirect state are read before the wait, as both may have changed by the
    // time the purchase is answered.
    const std::string productId = btn->Name();
    const bool isPaidHere = !IapManager::Instance->IsRedirected();
    // This object lives until the flow ends, and so spans the whole wait for the purchase.
    const Waiting waiting(&btn->Owner());
    const bool isApproved = co_await IapManager::Instance->BuyProductId(productId);
    // Only kits need more work here. For a redirected purchase this step is left out, even if
    // approved.
    if (isApproved && isPaidHere && productId.contains("_kit")) OnKitPurchased(productId);
}

/// The server's approval may take long, and the player may be elsewhere by then.
void Bank::OnKitPurchased(const std::string& productId) {
    if (KitsManager::Instance->HasNewbieKit(productId)) {
        const std::string page = GUIPager::ActivePageName();
        // The player is sent to the main menu only from the bank or the kit's own page, so that
        // other screens are not interrupted. The kit's page is looked up before DeleteModel, while
        // its model is still there.
        if (page == "Bank" || page == KitsManager::Instance->NewbieKits().at(productId)->Page()) GUIPager::ToMainMenu();
        KitsManager::Instance->DeleteModel(productId);
    }
    // This goes out for each kit that gets here, not only for newbie kits.
    _messageBrokerGlobal->Publish(StarterKitBoughtMessage{productId});
}
