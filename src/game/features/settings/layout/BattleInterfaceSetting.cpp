/*
 * Runs the layout editor for the battle's buttons. A stored layout enters through UpdateSettings
 * and leaves through SaveSettings, and each new size goes through Resize, which also keeps the
 * button on the screen. At most one button is selected; its place and size are noted at that
 * moment, so that CorrectPosition can put it back. ButtonItem makes the selection and shares
 * `curState` with this class.
 */
#include "game/features/settings/layout/BattleInterfaceSetting.h"

#include "engine/input/Input.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/settings/layout/ButtonItem.h"
#include "game/features/settings/layout/InterfaceAreaController.h"
#include "game/features/settings/layout/SwapControls.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/input/DeviceSettings.h"
#include "game/ui/pages/GUIPager.h"

using engine::SceneObject;

COMPONENT(BattleInterfaceSetting, _wrapper, _fireBtn, _punch, _iac, _swapControls, _buttons, _interfaceElements,
          _scaleStep, Hide, HideWithSave, ResetSettings, SwapHands, OnBtnUpScaleClick, OnBtnDownScaleClick);

namespace {
bool HasPunch() { return GameIdentity::IsGame(GameIdentity::Game::Vantorra); }
}  // namespace

void BattleInterfaceSetting::OnWake() {
    if (!Instance) Instance = this;
    _interface->onResize.Add(engine::On<&BattleInterfaceSetting::OnScreenResized>(this));
    // Has to precede Enable: the buttons still stand as the scene placed them, and that is stored
    // as the designed layout. After Enable they could carry the player's layout, and ResetSettings
    // would return to that.
    SaveSettings(true);
    Enable();
}

bool BattleInterfaceSetting::IsArranging() {
    // An open editor is not enough; a finger must be down too.
    return Instance && Instance->_wrapper->IsActiveInScene() && !engine::Input::Current().Touches().empty();
}

/// The punch button is the last, and only some games use it.
std::span<const engine::Ref<SceneObject>> BattleInterfaceSetting::UsedButtons() const {
    // With eight buttons in the list this gives 8 where the punch is used and 7 elsewhere. The
    // list must not be empty.
    return std::span(_buttons).first(_buttons.size() - (HasPunch() ? 0 : 1));
}

// ---- showing and storing

void BattleInterfaceSetting::Enable() {
    _fireBtn->SetActive(!DeviceSettings::AUTO_FIRE.IsOn());
    _punch->SetActive(HasPunch());
    if (const auto layout = ButtonSettingsJSON::FromJson()) UpdateSettings(*layout);
    else ResetSettings();
}

void BattleInterfaceSetting::Show() {
    _wrapper->SetActive(true);
    MiscTools::SetObjectsActivity(_interfaceElements, false);
    Enable();
}

void BattleInterfaceSetting::Hide() {
    // With a pager, changing the page is enough. Without one, the window is closed by hand, and
    // the elements that Show hid return.
    if (GUIPager::HasInstance())
        return GUIPager::SetActivePage("Settings", {.AddToHistory = false, .ShowBlackAlphaLayer = true});
    _wrapper->SetActive(false);
    MiscTools::SetObjectsActivity(_interfaceElements, true);
}

void BattleInterfaceSetting::HideWithSave() {
    // Ends a drag first, so that a button held over a red zone goes back to its old place and is
    // not stored there.
    ResetCurTransform();
    SaveSettings(false);
    _preferences->Save();
    Hide();
    // Raised after storing, so that a listener that reads the preferences finds the new layout.
    OnChangeSettings->Raise();
}

void BattleInterfaceSetting::ResetSettings() {
    if (const auto layout = ButtonSettingsJSON::DefaultSettings()) UpdateSettings(*layout);
}

/// The red zones are not the same on both sides, so the swapped controls rise until they are clear of them.
void BattleInterfaceSetting::SwapHands() {
    constexpr int MOST_STEPS = 10;
    const glm::vec3 step(0, 10, 0);
    // An inactive button, such as the fire button under automatic fire, cannot block the swap.
    const auto isInPlace = [this](const auto& button) { return !button->IsActive() || _iac->CheckBounds(*button); };
    ResetCurTransform();
    std::vector<std::pair<SceneObject*, glm::vec3>> places;
    for (const auto& button : UsedButtons()) places.emplace_back(button.Get(), button->Position());

    _swapControls->Swap();
    // Buttons that the swap left in place are dropped from the list, so they neither rise nor need
    // restoring.
    std::erase_if(places, [](const auto& entry) { return entry.first->Position() == entry.second; });
    // Tests before it raises, so a swap that is already clear stays level. The moved buttons rise
    // together by 10 units a step, and heights from 0 to 90 are tried.
    for (int steps = 0; steps < MOST_STEPS; ++steps) {
        if (std::ranges::all_of(UsedButtons(), isInPlace)) return;
        for (const auto& [button, place] : places) button->SetPosition(button->Position() + step);
    }
    // No height was clear. These are the places from before the swap, so both the swap and the
    // rise are undone.
    for (const auto& [button, place] : places) button->SetPosition(place);
}

void BattleInterfaceSetting::SaveSettings(bool isDefault) const {
    ButtonSettingsJSON layout;
    // Relies on the buttons having the order of ButtonSettingsJSON::BUTTONS. An unused punch keeps
    // zero vectors, which are still written, so the stored layout stays whole.
    for (std::size_t index = 0; index < UsedButtons().size(); ++index) {
        layout.positions.at(index) = _buttons[index]->Position();
        layout.scales.at(index) = _buttons[index]->Scale();
    }
    layout.ToJSON(isDefault);
}

void BattleInterfaceSetting::UpdateSettings(const ButtonSettingsJSON& layout) {
    ResetCurTransform();
    // Set only after ResetCurTransform, which needs the old state to know whether a drag must be
    // corrected.
    curState = ButtonState::Idle;
    for (std::size_t index = 0; index < UsedButtons().size(); ++index) {
        // The stored z is ignored. The place comes before the size, because Resize shifts the
        // button onto the screen from where it then lies.
        _buttons[index]->SetPosition({glm::vec2(layout.positions.at(index)), 0});
        Resize(*_buttons[index], layout.scales.at(index));
    }
}

void BattleInterfaceSetting::OnScreenResized() {
    // Loads the stored layout again and fits it to the new screen, which discards an arrangement
    // not yet saved.
    Enable();
    OnChangeSettings->Raise();
}

// ---- the selected button

void BattleInterfaceSetting::SetCurTransform(SceneObject& button) {
    if (curState == ButtonState::Scaling && engine::Input::Current().Touches().size() > 1) return;
    _curTransform = &button;
    // Noted on selection and not on each drop, so a later bad drop returns the button to where it
    // was when selected.
    _normalScale = button.Scale();
    _normalPosition = button.Position();
}

/// A finger may still be dragging it over a red zone.
void BattleInterfaceSetting::ResetCurTransform() {
    if (!_curTransform) return;
    if (curState == ButtonState::Move) CorrectPosition();
    _curTransform->Get<ButtonItem>()->UnactivateButton();
    _curTransform = nullptr;
}

bool BattleInterfaceSetting::CanLieHere(const SceneObject& button) const { return _iac->CheckBounds(button); }

void BattleInterfaceSetting::CorrectPosition() {
    if (!_curTransform) return;
    // The shift may push the button into a red zone, so the test has to come after it.
    KeepOnScreen(*_curTransform);
    if (CanLieHere(*_curTransform)) return;
    _curTransform->SetPosition(_normalPosition);
    _curTransform->SetScale(_normalScale);
}

void BattleInterfaceSetting::Scale(float step) {
    if (_curTransform) Resize(*_curTransform, glm::vec2(_curTransform->Scale()) + step);
}

void BattleInterfaceSetting::Resize(SceneObject& button, const glm::vec2& scale) const {
    // Each axis is limited by itself: 1.95 with a step of .1 becomes 2, not 2.05. The depth scale
    // is kept.
    button.SetScale({glm::clamp(scale, MIN_SIZE, MAX_SIZE), button.Scale().z});
    KeepOnScreen(button);
}

void BattleInterfaceSetting::KeepOnScreen(SceneObject& button) const {
    const ui::Rect bounds = ui::RectOf(button), screen = _interface->Extents();
    // For each axis, the first term pushes right or up and the second left or down. If the screen
    // starts at 0 and the button at -30, the shift is 30; a button wholly inside gets 0.
    const glm::vec2 shift = glm::max(screen.min - bounds.min, 0.f) + glm::min(screen.max - bounds.max, 0.f);
    button.SetPosition(button.Position() + glm::vec3(shift, 0));
}
