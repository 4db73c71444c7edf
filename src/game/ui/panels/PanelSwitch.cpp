#include "game/ui/panels/PanelSwitch.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/math/HelpTools.h"
#include "game/common/scene/MiscTools.h"
#include "game/state/catalogue/rewards/IWeeklyAwardsInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"

RECORD(PanelSwitch::PanelOpts, key, plainLabel, localeLabelKey, secondLabel, hideOnOpen, hideAdvancedPanelsOnOpen,
       isHided);
RECORD(PanelSwitch::AdvancedPanelOpts, panel, label);
RECORD(PanelSwitch::PanelButton, button, sprite, useColorsForStateControl, colorEnabled, colorDisabled,
       activatedScript);
COMPONENT(PanelSwitch, _sprMoney, _buttonNext, _buttonPrevious, _panelLabel, _initialPanelIndex, _panels,
          _advancedPanel, _areaForSwipeControl, _inverseSwipe, OnNextClick);

using engine::On;
using Novaru::Global::Messages::PlaySoundMessage;

void PanelSwitch::PanelButton::SetEnabled(bool enabled) {
    if (!activatedScript) activatedScript = button->Owner().Get<ActivatedUpDownButton>();
    if (useColorsForStateControl) {
        if (!sprite) sprite = button->Owner().GetBelow<ui::Sprite>(engine::Inactive::Too);
        sprite->SetColor(enabled ? colorEnabled : colorDisabled);
    } else if (activatedScript) {
        activatedScript->SetActivated(enabled);
    } else {
        button->Owner().SetActive(enabled);
    }
}

void PanelSwitch::OnInjected() {
    for (int index = 0; const PanelOpts& panel : _panels) {
        if (index++ == _initialPanelIndex && !panel.isHided) _currentPanel = int(_showPanels.size());
        if (!panel.isHided) _showPanels.push_back(&panel);
    }
}

void PanelSwitch::OnWake() {
    _buttonNext.button->onClick.Add(On<&PanelSwitch::ButtonNextClicked>(this));
    _buttonPrevious.button->onClick.Add(On<&PanelSwitch::ButtonPreviousClicked>(this));
    if (_areaForSwipeControl) _areaForSwipeControl->onSwiped.Add(On<&PanelSwitch::OnSwiped>(this));
    OnReshaped();
    AfterChange();
}

/// The area can scroll by one unit only, so that every swipe ends at its beginning or its end.
void PanelSwitch::OnReshaped() {
    if (_areaForSwipeControl) _areaForSwipeControl->SetContentLength(_areaForSwipeControl->VisibleLength() + 1);
}

void PanelSwitch::OnSwiped() {
    if (_areaForSwipeControl->Value() == (_inverseSwipe ? 0 : 1)) ButtonPreviousClicked();
    else ButtonNextClicked();
}

void PanelSwitch::OnNextClick() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
}

// ---- which panel

const PanelSwitch::PanelOpts* PanelSwitch::CurrentPanel() const {
    return _showPanels.empty() ? nullptr : _showPanels.at(std::size_t(_currentPanel));
}

PanelSwitch::PanelOpts* PanelSwitch::Find(std::string_view key) {
    auto found = std::ranges::find(_panels, key, &PanelOpts::key);
    return found == _panels.end() ? nullptr : &*found;
}

void PanelSwitch::SwitchTo(std::string_view key) {
    auto found = std::ranges::find(_showPanels, key, &PanelOpts::key);
    if (found != _showPanels.end()) MoveTo(int(found - _showPanels.begin()));
}

void PanelSwitch::MoveTo(int position) {
    if (position < 0 || position >= std::ssize(_showPanels)) return;
    BeforeChange(*CurrentPanel());
    _currentPanel = position;
    AfterChange();
}

void PanelSwitch::Hide(std::string_view key) {
    PanelOpts* panel = Find(key);
    if (!panel || std::exchange(panel->isHided, true)) return;
    bool isCurrent = panel == CurrentPanel();
    if (isCurrent) BeforeChange(*panel);

    auto shown = std::ranges::find(_showPanels, panel);
    if (shown - _showPanels.begin() < _currentPanel) --_currentPanel;
    _showPanels.erase(shown);
    _currentPanel = std::max(0, std::min(_currentPanel, int(_showPanels.size()) - 1));
    if (isCurrent) AfterChange();
    else ShowButtons();
}

// ---- what a panel shows and hides

void PanelSwitch::HideAdvancedPanelOn(std::string_view key) {
    PanelOpts* panel = Find(key);
    if (!panel) return;
    panel->hideOnOpen.push_back(_advancedPanel.panel);
    if (panel == CurrentPanel()) AfterChange();
}

void PanelSwitch::BeforeChange(const PanelOpts& panel) {
    for (const auto& object : panel.hideOnOpen)
        if (object && !(_isAdvancedPanelHided && object == _advancedPanel.panel)) object->SetActive(true);
    for (const auto& other : panel.hideAdvancedPanelsOnOpen)
        if (other) other->SetAdvancedPanelHided(false);
}

void PanelSwitch::AfterChange() {
    ShowButtons();
    const PanelOpts* panel = CurrentPanel();
    if (!panel) return;
    ShowTitle(*panel);
    ShowCurrency(*panel);
    MiscTools::SetObjectsActivity(panel->hideOnOpen, false);
    for (const auto& other : panel->hideAdvancedPanelsOnOpen)
        if (other) other->SetAdvancedPanelHided(true);
    _panelLabel->Owner().SetActive(!_advancedPanel.panel || !_advancedPanel.panel->IsActive());
    OnPanelChanged.Raise(_currentPanel, panel->key);
}

void PanelSwitch::ShowButtons() {
    _buttonNext.SetEnabled(_currentPanel + 1 < std::ssize(_showPanels));
    _buttonPrevious.SetEnabled(_currentPanel > 0);
}

/// Called by other switches. The advanced panel stays hidden if this switch's current panel hides it.
void PanelSwitch::SetAdvancedPanelHided(bool isHided) {
    _isAdvancedPanelHided = isHided;
    if (!_advancedPanel.panel) return;
    const PanelOpts* current = CurrentPanel();
    if (!isHided && current &&
        std::ranges::count(current->hideOnOpen, _advancedPanel.panel.Get(), &engine::Ref<engine::SceneObject>::Get) > 0)
        return;
    _advancedPanel.panel->SetActive(!isHided);
    _panelLabel->Owner().SetActive(isHided);
}

void PanelSwitch::ShowCurrency(const PanelOpts& panel) {
    auto area = HelpTools::FindEnumValue<NV::Models::WeeklyAwardsArea>(panel.key, true);
    if (!area || !_sprMoney || !_weeklyAwardsInfo) return;
    if (auto award = _weeklyAwardsInfo->FirstAward(*area)) _sprMoney->SetImage(award->SpriteName());
}

// ---- titles

static void Localize(LabelLocalizationAgent& label, const std::string& key, const std::string& parameter) {
    label.SetAutoLocalizationState(true);
    label.SetKey(key);
    label.SetParameter(parameter);
    label.LocalizeLabel();
}

void PanelSwitch::ShowTitle(const PanelOpts& panel) {
    bool isPlain = panel.secondLabel.empty() && !panel.plainLabel.empty();
    if (_advancedPanel.label)
        Localize(*_advancedPanel.label, panel.localeLabelKey, isPlain ? panel.plainLabel : panel.secondLabel);
    if (!isPlain) return Localize(*_panelLabel, panel.localeLabelKey, panel.secondLabel);
    _panelLabel->SetAutoLocalizationState(false);  // otherwise a change of language would overwrite the title
    engine::Ref<ui::TextMesh>(_panelLabel->Owner().Get<ui::TextMesh>())->SetText(panel.plainLabel);
}

void PanelSwitch::SetLabelForKey(std::string_view key, std::string label) {
    SetText(key, &PanelOpts::plainLabel, std::move(label));
}

void PanelSwitch::SetSecondLabelForKey(std::string_view key, std::string label) {
    SetText(key, &PanelOpts::secondLabel, std::move(label));
}

void PanelSwitch::SetText(std::string_view key, std::string PanelOpts::* field, std::string text) {
    PanelOpts* panel = Find(key);
    if (!panel) return;
    panel->*field = std::move(text);
    if (panel == CurrentPanel()) ShowTitle(*panel);
}
