#pragma once
#include "engine/interface/controls/Button.h"
#include "game/common/exchange/Services.h"

/// One tab of the settings: `+ settingsPages SettingsPage=Main SettingsPageBtn=btnMain`.
struct SettingsPages {
    engine::Ref<engine::SceneObject> SettingsPage;
    engine::Ref<ui::Toggle> SettingsPageBtn;
};

/// Shows one tab of the settings at a time. The calibration tab is offered only with tilt steering.
class SettingsTabs : public engine::Component {
public:
    static constexpr std::size_t MAIN = 0, CONTROLS = 1;

    /// Opens a tab as if its button were clicked.
    void Open(std::size_t index) { PageSelectionClick(_settingsPages.at(index).SettingsPageBtn.Get()); }
    bool IsCalibrating() const { return _calibrateBtn && _calibrateBtn->IsOn(); }

private:
    void PageSelectionClick(ui::TouchItem::Sender button);
    void SetCalibrateBtn(engine::Ref<ui::ToggleGroup> controlOptions);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<SettingsPages> _settingsPages;
    engine::OptionalRef<ui::Toggle> _calibrateBtn;
};
