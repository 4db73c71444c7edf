#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "game/common/exchange/Services.h"

class ProfileInfo;
class SimpleItemsPanel;
namespace ui {
class ScrollArea;
class Sprite;
class TextMesh;
}  // namespace ui

/// The hangar's page on which VIP time is sold.
class VipShopPage : public engine::Component {
public:
    static inline engine::Ref<VipShopPage> Instance;
    /// True while this is the active page; the page then blinks the fuel bar's VIP cans itself.
    static inline engine::PerRun<bool> IsOnScreen;

    /// False until the lots are built, which requires a response from the store.
    static bool IsReady() { return Instance && Instance->IsInitialized(); }
    bool IsInitialized() const { return _isInitialized; }
    bool IsSwiping() const;
    void SetVipOffers();
    /// Scrolls the product's lot to the middle.
    void GoToNeededOffer(std::string_view productId);

protected:
    void OnWake() override;
    void OnDestroyed() override { *IsOnScreen = false; }

private:
    ui::ScrollArea& ScrollArea() const;
    void OnHangarStarted();
    void OnChangeText();
    void OnPageChanged();
    void UpdateHeader();
    void SetBlinking(bool isBlinking);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<engine::SceneObject> _lblVipTimer;
    engine::Ref<SimpleItemsPanel> _vipsPanel;
    engine::OptionalRef<ui::TextMesh> _lblExpRate, _lblSilverRate;
    std::vector<engine::Ref<ui::Sprite>> _blinkingSprites;
    bool _descendingPricesOrder = false;  // if set, the shortest time is leftmost

    std::vector<engine::Routine> _blinkingRoutines;
    std::vector<ui::Color> _initialColors;
    bool _isInitialized = false;
};
