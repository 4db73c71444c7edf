#include "game/features/hangar/offers/SpecialOffersController.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/hangar/offers/frames/ShopOffer.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/features/hangar/offers/page/SpecialOffersPage.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IHangar.h"
#include "game/ui/prices/SaleSticker.h"

using namespace Novaru::SubCore::SpecialOffers;
using engine::On;
using Novaru::Global::Messages::AfterHangarInitMessage;

COMPONENT(SpecialOffersController, _isAscendingOffersOrder, _saleSticker);

static constexpr double START_DELAY = 0.2;

// ---- what is on sale

bool SpecialOffersController::AnyItemIsOnSale() const {
    return std::ranges::any_of(_offers,
                               [this](const auto& offer) { return offer->Remain() > 0 && IsAdvertised(*offer); });
}

const ShopOffer* SpecialOffersController::OfferFor(int itemId) const {
    const auto found = _offersById.find(itemId);
    const ShopOffer* offer = found == _offersById.end() ? nullptr : found->second.Get();
    return offer && offer->Remain() > 0 && !offer->IsOwned() ? offer : nullptr;
}

int SpecialOffersController::MaxDiscount() const {
    int greatest = -1;
    for (const auto& [id, offer] : _offersById)
        if (offer && offer->Remain() >= 0 && !offer->IsOwned()) greatest = std::max(greatest, offer->Discount());
    return greatest;
}

// ---- starting

void SpecialOffersController::OnWake() {
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(
        On<&SpecialOffersController::AfterHangarInitMessageHandler>(this));
}

engine::Flow SpecialOffersController::InitDelayed() {
    co_await engine::Seconds(START_DELAY);
    if (_initialized) co_return;
    engine::LogInfo("[{}] Starting delayed initialization...", ClassNameOf(*this));
    try {
        Init();
    } catch (const std::exception& failure) {
        engine::LogError("[{}] Error during delayed initialization: {}", ClassNameOf(*this), failure.what());
    }
}

void SpecialOffersController::Init() {
    ParseOffers();
    RefreshOffers();
    _initialized = true;
    if (SpecialOffersPage::AreControllersInitialized()) SpecialOffersPage::Instance->InitializePage();
}

void SpecialOffersController::RefreshOffers() {
    SubscribeOnTickSaleSticker();
    for (const auto& offer : _offers) {
        offer->SubscribeOnTimer();
        offer->UpdateItem();
    }
}

// ---- ordering

void SpecialOffersController::SortByValue(Records& records) const {
    std::erase_if(records, [](const SpecialOfferData& record) { return !record.Price.has_value(); });
    std::ranges::stable_sort(records, {}, [this](const SpecialOfferData& record) {
        return std::int64_t(record.Price->value) * (_isAscendingOffersOrder ? 1 : -1);
    });
}

void SpecialOffersController::SortByCurrencyAndValue(Records& records) const {
    SortByValue(records);
    std::ranges::stable_sort(records, std::greater(),
                             [](const SpecialOfferData& record) { return record.Price->currency; });
}

bool SpecialOffersController::HasBigFrame(std::size_t index, std::size_t count, int bigFramesCount) const {
    if (!_isAscendingOffersOrder) return std::cmp_less(index, bigFramesCount);
    return std::cmp_less_equal(count - index, count % 2 == 1 ? 1 : bigFramesCount);
}

// ---- building

void SpecialOffersController::ClearOffers() {
    _offersById.clear();
    for (const auto& offer : std::exchange(_offers, {})) offer->Owner().DestroyNow();
    std::erase_if(SpecialOffersPage::Instance->SpecialOfferFrames, [](const auto& frame) { return !frame; });
}

engine::SceneObject& SpecialOffersController::CreateFrame(SpecialOfferType type, std::string_view key, bool isBig) {
    SpecialOffersPage& page = *SpecialOffersPage::Instance;
    const auto& templates = isBig ? page.BigSpecialOfferPrefabsByType : page.SpecialOfferPrefabsByType;
    engine::SceneObject& object = templates.at(type).CopyTo(page.ScrollArea().Content());
    auto& frame = *object.Get<SpecialOfferPrefab>();
    frame.btnBuy->Owner().SetName(fmt::format("btnOffer_{}_{}", engine::NameOf(type), key));
    page.SpecialOfferFrames.emplace_back(&frame);
    return object;
}

void SpecialOffersController::AddShopOffer(ShopOffer& offer, const SpecialOfferData& record, bool isForVip) {
    SpecialOfferPrefab& frame = *offer.Owner().Get<SpecialOfferPrefab>();
    offer.Initialize(record.Id, record.Discount, record.EndTime, frame);
    _offersById[record.Id] = &offer;
    if (frame.vipLabel) frame.vipLabel->SetActive(isForVip);
}

// ---- the sticker

void SpecialOffersController::SubscribeOnTickSaleSticker() {
    _stickerTicks.End();
    _stickerTicks = IHangar::OnTimerTick->Add(On<&SpecialOffersController::SetHangarShopSaleSticker>(this));
}

void SpecialOffersController::SetHangarShopSaleSticker() {
    if (_saleSticker && !SetOffersSaleSticker()) _stickerTicks.End();
}

bool SpecialOffersController::SetOffersSaleSticker() {
    const bool isOnSale = AnyItemIsOnSale();
    _saleSticker->SetActive(isOnSale && !IsAdvertisedByShop());
    if (isOnSale) _saleSticker->SetTextWithFormatString(MaxDiscount());
    return isOnSale;
}
