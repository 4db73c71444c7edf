#pragma once
#include "engine/Engine.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/common/exchange/Services.h"
#include "game/features/hangar/offers/SpecialOfferType.h"

class GameData;
namespace ui {
class TextMesh;
}

namespace Novaru::SubCore::SpecialOffers {

class SpecialOfferPrefab;
class SpecialOffersAligner;
class SpecialOffersScroller;

/// The page with all offers on one strip, and the drawer's button that opens it until the sale ends.
class SpecialOffersPage : public engine::Component {
public:
    static constexpr std::string_view SPECIAL_OFFERS_PAGE_NAME = "SpecialOffersPage";
    static inline engine::Ref<SpecialOffersPage> Instance;

    /// Whether an item of any kind is on sale.
    static bool IsSaleGoing();
    static bool AreControllersInitialized();

    /// Lays out the frames, shows the button, starts the countdown, and publishes `SpecialOffersInitializedMessage`.
    void InitializePage();
    void RepositionFrames();
    ui::ScrollArea& ScrollArea() const { return *_scrollArea; }

    /// The frames of all controllers, shown or not, in the order of their creation.
    std::vector<engine::Ref<SpecialOfferPrefab>> SpecialOfferFrames;
    std::map<SpecialOfferType, engine::Template> SpecialOfferPrefabsByType, BigSpecialOfferPrefabsByType;

protected:
    void OnWake() override;

private:
    void OpenSpecialOffersPage();
    void InitHangarSaleButton(bool isShown);
    void AlignFrames(const std::vector<SpecialOfferPrefab*>& frames);
    void OnTick();
    void CheckEndOfSales(std::int64_t secondsLeft);

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<GameData> _gameData;
    engine::Ref<ui::TextMesh> _lblTimer, _lblHangarRemainsButton;
    engine::Ref<engine::SceneObject> _hangarSaleButton, _sprBlackFriday, _lblTimeLimitedSales, _remainsLayout,
        _lblNoOffers;
    engine::Template _goldOfferPrefab, _silverOfferPrefab, _vipOfferPrefab, _vehicleOfferPrefab, _patternOfferPrefab,
        _decalOfferPrefab, _crewOfferPrefab, _consumableOfferPrefab;
    engine::Template _goldOfferBigPrefab, _silverOfferBigPrefab, _crewOfferBigPrefab;
    engine::Ref<ui::ScrollArea> _scrollArea;
    engine::Ref<SpecialOffersAligner> _offersAligner;
    engine::Ref<SpecialOffersScroller> _offersScroller;
    engine::Subscription _ticks;
};

}  // namespace Novaru::SubCore::SpecialOffers
