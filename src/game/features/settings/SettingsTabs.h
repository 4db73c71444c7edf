#pragma once
#include "engine/interface/controls/Button.h"
#include "game/common/exchange/Services.h"

/// One tab of the settings: `+ settingsPages SettingsPage=Main SettingsPageBtn=btnMain`.
struct SettingsPages {
    engine::Ref<engine::SceneObject> SettingsPage;
    engine::Ref<ui::Toggle> SettingsPageBtn;
};

/// Shows one tab of the settings at a time. That of the calibration is offered only for steering by tilt.
class SettingsTabs : public engine::Component {
public:
    static constexpr std::size_t MAIN = 0, CONTROLS = 1;

    /// As a click on its button does.
    void Open(std::size_t index) { PageSelectionClick(_settingsPages.at(index).SettingsPageBtn.Get()); }
    bool IsCalibrating() const { return _calibrateBtn && _calibrateBtn->IsOn(); }

private:
    void PageSelectionClick(ui::TouchItem::Sender button);
    void SetCalibrateBtn(engine::Ref<ui::ToggleGroup> controlOptions);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<SettingsPages> _settingsPages;
    engine::OptionalRef<ui::Toggle> _calibrateBtn;
};
