/*
 * Controls the overlay, the waiting indicator, the input block and the canvas that carries them.
 * The static methods work on `Instance`, the first splash screen to be injected or woken, and do
 * nothing or log an error without one. Showing or hiding the overlay or the indicator goes through
 * `SwitchCamera` first, which decides whether the canvas is drawn. The wrapper's active state is
 * the truth about the overlay, and `_isShowed` passes it on to observers.
 */
#include "game/features/loading/NovaruSplashScreen.h"

#include "engine/physics/Collider.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/legacy/DT.h"
#include "game/features/diagnostics/panels/DebugPanel.h"
#include "game/features/loading/AdviceManager.h"
#include "game/features/loading/WaitingIndicatorBase.h"
#include "game/ui/messagebox/MessageBox.h"

using Novaru::Global::Messages::MessageBoxChangeVisibilityMessage;

COMPONENT(NovaruSplashScreen, _cam, _wrapper, _lblLoading, _lblSplashAdvice, _debugPanel, _anchorMiddleCenter,
          _inputBlock, _waitingIndicatorParent, _waitingIndicator);

// Called on injection and again on waking, whichever comes first. A later splash screen does not
// replace the first one.
void NovaruSplashScreen::CheckInstance() {
    if (!Instance) Instance = this;
    _current = Instance;
}

void NovaruSplashScreen::OnWake() {
    CheckInstance();
    _lblSplashAdvice->SetColor({1, 1, 1});
    _isShowed.Set(IsShowed());
    _messageBrokerGlobal->Receive<MessageBoxChangeVisibilityMessage>().Subscribe(
        engine::On(this, [this](const MessageBoxChangeVisibilityMessage& box) {
            // In a battle the canvas may be off, and the box would then be invisible. Closing the
            // box switches nothing off here; that is left to the next `SwitchCamera(false)`.
            if (box.IsActive) SwitchCamera(true);
        }));
}

/// The canvas is switched off only in battles, to save rendering time, and only while it shows nothing.
void NovaruSplashScreen::SwitchCamera(bool isNeeded) {
    // A scene is a battle if its name contains "scnb". There, `SwitchCamera(false)` turns the
    // canvas off unless a message box is shown; in other scenes it stays on.
    bool isBattle = engine::Scenes::Current().ActiveName().contains("scnb");
    _cam->SetEnabled(isNeeded || !isBattle || Novaru::MessageBox::MessageBox::IsShown());
}

void NovaruSplashScreen::SetActive(bool isShown, bool showLabels) {
    if (!Instance) return DT::LogError("SplashScreen.Instance == null!");
    // Has to be read before the wrapper changes, since `IsShowed` asks the wrapper.
    const bool wasShown = IsShowed();
    // A repeated call to show changes nothing, so the labels and the tip on the screen stay as
    // they are.
    if (isShown && wasShown) return;
    Instance->SwitchCamera(isShown);
    Instance->_wrapper->SetActive(isShown);
    // Here `wasShown` means that the overlay has just been hidden. The wrapper must already be
    // off, so that the search finds what is now uncovered.
    if (wasShown) Instance->GuardUncovered();
    SetLabelsVisibility(showLabels);
    Instance->_isShowed.Set(isShown);
}

/// What lay below the overlay, however long, comes to the screen only now.
void NovaruSplashScreen::GuardUncovered() {
    // Items below the splash screen's own object, such as those of a message box, were not covered
    // and are left out.
    for (const ui::Seen& seen : _interface->WhatIsSeen())
        if (auto* item = seen.object->Get<ui::TouchItem>(); item && !seen.object->GetAbove<NovaruSplashScreen>())
            item->Guard();
}

void NovaruSplashScreen::SetLabelsVisibility(bool isShown) {
    if (!Instance) return;
    Instance->_lblLoading->SetText(isShown ? Localizer::Instance->GetText("lblDownloading") : "");
    // Each call that shows the labels draws a new tip.
    Instance->_lblSplashAdvice->SetText(isShown ? Instance->_adviceManager->GetRandomAdvice() : "");
}

void NovaruSplashScreen::SetActiveWaitingIndicator(bool isShown, engine::Ref<engine::SceneObject> parent,
                                                   glm::vec3 position) {
    if (!Instance) return DT::LogError("SetActiveWaitingIndicator(). Instance == null!!!");
    auto& indicator = Instance->_waitingIndicator;
    if (!indicator) return DT::LogError("SetActiveWaitingIndicator(). Instance.waitingIndicator == null!!!");
    Instance->SwitchCamera(isShown);
    if (!isShown) return indicator->Hide();
    // The collider's centre is in world coordinates, but the indicator is placed relative to its
    // parent, hence the conversion.
    if (auto* collider = parent ? parent->Get<engine::Collider>() : nullptr)
        position = parent->ToLocal(collider->WorldBounds().center);
    indicator->Show(parent, position);
}

void NovaruSplashScreen::SetInputBlocked(bool isBlocked) {
    // This is one switch without a count: the latest call decides.
    if (Instance) Instance->_inputBlock->SetActive(isBlocked);
}

void NovaruSplashScreen::ShowMessage(Novaru::MessageBox::MessageBoxType type, std::string text, Answered onAnswer,
                                     engine::CancelToken outdated) {
    Novaru::MessageBox::MessageBox::Show(
        {.text = std::move(text), .type = type, .answerCallback = std::move(onAnswer), .outdated = outdated});
}

void NovaruSplashScreen::MakeWaitingIndicator(const engine::Template& model) {
    // Replaces the reference without removing an earlier indicator, so callers check
    // `WaitingIndicator` first, as `Loading` does.
    auto& made = model.CloneTo(*_waitingIndicatorParent);
    made.SetPosition({});
    _waitingIndicator = made.Get<WaitingIndicatorBase>();
}

void NovaruSplashScreen::InstantiateDebugPanel() {
    if (!Instance || DebugPanel::Instance || !DT::useDebugPanelForLogging) return;
    Instance->_debugPanel.CloneTo(*Instance->_anchorMiddleCenter).SetPosition({});
}
