#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/prices/Price.h"

class BankData;
class BankFlashSale;
class BankKitsTab;
class BankLot;
class GameData;
namespace ui {
class ScrollArea;
class TextMesh;
class ToggleGroup;
class TouchItem;
}  // namespace ui

/// The page on which gold, silver and kits are bought, and which leads to the VIP shop.
class Bank : public engine::Component {
public:
    NAMED_ENUM_MEMBER(Tab, int, Silver, Gold, Vip, Kits)
    using PriceCurrency = Novaru::Core::Prices::Common::PriceCurrency;
    /// The frames of a row, from left to right.
    using Frames = std::vector<engine::Ref<engine::SceneObject>>;
    using FrameSizes = std::map<const engine::SceneObject*, glm::vec2>;

    /// The current instance; null outside the hangar.
    static inline engine::Ref<Bank> Instance;

    /// False until the rows are built, which requires a response from the store.
    static bool IsReady() { return Instance && Instance->IsInitialized(); }
    /// Opens the bank on a tab. With `voiceRequired`, the announcer says that the player lacks money.
    static void Open(ui::ToggleGroup& currencyTabs, Tab tab, bool addToHistory, bool voiceRequired);
    /// Returns the tab that sells the currency, and plays the common click sound.
    static Tab CurrencyToTab(PriceCurrency currency, Novaru::Exchange::IMessageBrokerGlobal& broker);
    /// Shows or hides a frame, and closes the gap.
    static void SetActiveBankLot(ui::ScrollArea& scrollArea, const Frames& row, engine::SceneObject& lot,
                                 bool activate);
    static void SetActiveBankLot(ui::ScrollArea& scrollArea, const Frames& row, int index, bool activate);
    /// The lots of a unit that is given away; none unless the scene names them.
    static engine::SceneObject* FreeTankGold() { return Instance ? Instance->_freeTankGold.Get() : nullptr; }
    static engine::SceneObject* FreeTankSilver() { return Instance ? Instance->_freeTankSilver.Get() : nullptr; }

    bool IsInitialized() const { return _isInitialized; }
    bool IsSwiping() const;
    void OpenBankCustom(int page);
    /// Switches to the currency's tab, and scrolls the product's lot into view.
    void SetNeededBankLot(PriceCurrency currency, std::string_view unibillId);
    /// Fills the currency's lots anew.
    void SetBankLotsOfGivenCurrency(PriceCurrency currency);
    /// Buys the product that the button is named after.
    engine::Flow OnItemPurchaseClick(engine::Ref<ui::TouchItem> btn);
    void OnProfileUpdated();

    ui::ToggleGroup& TabsGroup() const { return *_tabsGroup; }
    ui::ScrollArea& KitsScrollArea() const { return *_kitsScrollArea; }
    ui::ScrollArea& ScrollAreaOf(PriceCurrency currency) const;
    Frames& RowOf(PriceCurrency currency);
    /// Makes a frame for the product in the currency's scroll area, and fills it. The caller puts it into the row.
    BankLot& CreateLot(const engine::Template& model, PriceCurrency currency, const std::string& productId);
    /// Lines the active frames up. Without sizes, each is as wide as a gold or silver frame.
    void FramesReposition(const Frames& row, ui::ScrollArea& scrollArea, const FrameSizes* sizes = nullptr) const;

protected:
    void OnWake() override;

private:
    void OnHangarStarted();
    void BankInit();
    void CreateBankFrames();
    engine::Flow BuildRows(engine::CancelToken token);
    void BuildRow(PriceCurrency currency);
    void OnBankModeChanged();
    void OnKitPurchased(const std::string& productId);
    void OnLanguageChanged();
    void SetAdsFreeText();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<BankData> _bankData;
    engine::Ref<engine::SceneObject> _goldPage, _silverPage;
    engine::OptionalRef<engine::SceneObject> _kitsPage, _freeTankGold, _freeTankSilver;
    engine::Ref<ui::ScrollArea> _goldScrollArea, _silverScrollArea, _kitsScrollArea;
    engine::Ref<ui::TouchItem> _goldMenuBtn, _silverMenuBtn;
    engine::Ref<ui::TextMesh> _lblAdsFree;
    engine::Ref<ui::ToggleGroup> _tabsGroup;
    engine::Ref<BankFlashSale> _flashSale;
    engine::Ref<BankKitsTab> _kitsTab;
    engine::Template _bankLotPrefab;
    float _framesPosY = 0, _framesOffset = 0;
    glm::vec2 _frameDimensions{0};
    bool _descendingLotsOrder = false;  // if set, the smallest lot is leftmost

    Frames _goldPanelTransforms, _silverPanelTransforms;
    engine::CancelSource _ctsUpdateElements;
    bool _isInitialized = false;
};
