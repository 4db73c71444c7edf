#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/common/exchange/Services.h"

class ActivatedUpDownButton;
class IWeeklyAwardsInfo;
class LabelLocalizationAgent;

/// Pages through a list of panels with two buttons or a swipe, and shows the title of the current one.
class PanelSwitch : public engine::Component {
public:
    /// One panel: its title, and what is hidden while it is the current one.
    struct PanelOpts {
        std::string key;
        std::string plainLabel;  // a title that is not translated
        std::string localeLabelKey;
        std::string secondLabel;  // the argument of the translated title's format
        std::vector<engine::Ref<engine::SceneObject>> hideOnOpen;
        std::vector<engine::Ref<PanelSwitch>> hideAdvancedPanelsOnOpen;
        bool isHided = false;
    };
    /// A richer title, which replaces the plain one while its panel is shown.
    struct AdvancedPanelOpts {
        engine::OptionalRef<engine::SceneObject> panel;
        engine::OptionalRef<LabelLocalizationAgent> label;
    };
    /// A previous or next button. At the end of the list it is dimmed, deactivated, or else hidden.
    struct PanelButton {
        engine::Ref<ui::TouchItem> button;
        engine::OptionalRef<ui::Sprite> sprite;  // defaults to the button's first sprite
        bool useColorsForStateControl = false;
        ui::Color colorEnabled, colorDisabled{1, 1, 1, 50.f / 255};
        engine::OptionalRef<ActivatedUpDownButton> activatedScript;  // defaults to the button's own, if any

        void SetEnabled(bool enabled);
    };
    /// An event that carries the new panel's index among the visible panels, and its key.
    using PanelChangedDelegate = engine::Event<int, const std::string&>;

    /// The panel on display; null while all panels are hidden.
    const PanelOpts* CurrentPanel() const;
    /// All panels in their order, including hidden ones.
    const std::vector<PanelOpts>& Panels() const { return _panels; }
    void SwitchTo(std::string_view key);
    /// Leaves a panel out of the paging.
    void Hide(std::string_view key);
    /// Makes the plain title replace the advanced panel while this panel is the current one.
    void HideAdvancedPanelOn(std::string_view key);
    void SetLabelForKey(std::string_view key, std::string label);
    void SetSecondLabelForKey(std::string_view key, std::string label);
    /// Plays the button click sound.
    void OnNextClick();

    PanelChangedDelegate OnPanelChanged;

protected:
    void OnInjected() override;
    void OnWake() override;
    void OnReshaped() override;

private:
    void ButtonNextClicked() { MoveTo(_currentPanel + 1); }
    void ButtonPreviousClicked() { MoveTo(_currentPanel - 1); }
    void OnSwiped();
    PanelOpts* Find(std::string_view key);
    void SetText(std::string_view key, std::string PanelOpts::* field, std::string text);
    void MoveTo(int position);
    void BeforeChange(const PanelOpts& panel);
    void AfterChange();
    void ShowButtons();
    void ShowTitle(const PanelOpts& panel);
    void ShowCurrency(const PanelOpts& panel);
    void SetAdvancedPanelHided(bool isHided);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::InjectIfBound<IWeeklyAwardsInfo> _weeklyAwardsInfo;

    engine::OptionalRef<ui::Sprite> _sprMoney;
    PanelButton _buttonNext, _buttonPrevious;
    engine::Ref<LabelLocalizationAgent> _panelLabel;
    int _initialPanelIndex = 0;
    std::vector<PanelOpts> _panels;
    AdvancedPanelOpts _advancedPanel;
    engine::OptionalRef<ui::ScrollArea> _areaForSwipeControl;
    bool _inverseSwipe = false;

    bool _isAdvancedPanelHided = false;
    std::vector<const PanelOpts*> _showPanels;
    int _currentPanel = 0;  // an index into _showPanels
};
