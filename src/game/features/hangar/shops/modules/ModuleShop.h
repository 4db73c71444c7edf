#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/state/catalogue/units/IModuleReceiver.h"
#include "game/ui/pages/PageContent.h"

class Checkout;
class LabelLocalizationAgent;
class ProfileInfo;
namespace ui {
class Sprite;
class ToggleGroup;
}  // namespace ui
namespace Novaru::Core::UPC {
class UnitParameterCalculator;
}

/// The page "Armory", on which the current unit's modules are bought and their delivery is shown.
class ModuleShop : public PageContent, public IModuleReceiver {
public:
    using ModuleType = Novaru::Core::UnitsData::Common::ModuleType;

    static inline engine::Ref<ModuleShop> Instance;

    /// None until the page has been opened.
    ModuleType ModuleInView() const { return _moduleInView; }
    /// Marks the shop's button while a module can be upgraded or is on its way.
    void CheckIfModuleUpgradePossible();
    /// Announces the module's new level, once even if called repeatedly.
    void ModuleReceived(UserVehicle& vehicle, ModuleType moduleType) override;

protected:
    void OnWake() override;
    void OnOpened() override;
    void OnClosed() override;

private:
    void OnModuleInFocusChange();
    void ModuleClick(ModuleType type);
    void FocusOnAwaitedModule();
    void OnModuleLevelChanged(ModuleType type, int level);
    void UpdateParametersBars(ModuleType type, int level);
    void ShowDeliveryInfo();
    void ShowUpgradeArrowsOnEachModule();
    void Refresh();
    void OnProfileLoaded();

    engine::Flow OnBuyClick();
    void OnBought(ModuleType type, int level);
    engine::Flow OnDeliverClick();
    void OnDelivered(int unitId, ModuleType type);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::UPC::UnitParameterCalculator> _calculator;
    engine::Inject<Checkout> _checkout;

    engine::Ref<ui::ToggleGroup> _moduleToggleGroup;  // each of its buttons has a "lblModuleLevel" and a "sprUpgrade"
    engine::Ref<ui::Sprite> _sprRecentlyUnblockedArrow;
    engine::Ref<LabelLocalizationAgent> _lblInstalled;  // of the box that the unit shop uses too

    ModuleType _moduleInView = ModuleType::None;
    std::string _installedKeyOfUnits;
    std::tuple<int, ModuleType, int> _lastArrival{};  // the unit, the module and its new level
};
