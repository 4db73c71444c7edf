#pragma once
#include "engine/interface/Ui.h"
#include "game/state/project/IAlerts.h"

class AdviceManager;
class WaitingIndicatorBase;
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// The overlay that covers the screen while scenes change. Its canvas also carries the waiting indicator and the
/// message box.
class NovaruSplashScreen : public engine::Component, public IAlerts {
public:
    static inline engine::Ref<NovaruSplashScreen> Instance;

    static bool IsShowed() { return Instance && Instance->_wrapper->IsActive(); }
    const engine::Stream<bool>& IsShowedObservable() const { return _isShowed; }
    ui::Canvas& GuiCamera() const { return *_cam; }

    static void SetActive(bool isShown, bool showLabels = false);
    static void SetLabelsVisibility(bool isShown);
    /// Shows or hides the waiting indicator. If the parent has a collider, the indicator is centred on it and
    /// `position` is ignored.
    static void SetActiveWaitingIndicator(bool isShown, engine::Ref<engine::SceneObject> parent = {},
                                          glm::vec3 position = {});
    /// Takes every tap that a message box does not take: see `Busy`.
    static void SetInputBlocked(bool isBlocked);
    static bool IsInputBlocked() { return Instance && Instance->_inputBlock->IsActive(); }
    static void InstantiateDebugPanel();

    void ShowMessage(Novaru::MessageBox::MessageBoxType type, std::string text, Answered onAnswer,
                     engine::CancelToken outdated) override;
    void ShowWaitingIndicator(bool isShown) override { SetActiveWaitingIndicator(isShown); }
    void ShowOverlay(bool isShown, bool showLabels) override { SetActive(isShown, showLabels); }
    void ShowDebugPanel() override { InstantiateDebugPanel(); }

    const engine::Ref<WaitingIndicatorBase>& WaitingIndicator() const { return _waitingIndicator; }
    void MakeWaitingIndicator(const engine::Template& model);

protected:
    void OnInjected() override { CheckInstance(); }
    void OnWake() override;

private:
    void CheckInstance();
    void SwitchCamera(bool isNeeded);
    void GuardUncovered();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<AdviceManager> _adviceManager;
    engine::Inject<ui::Interface> _interface;
    engine::Ref<ui::Canvas> _cam;
    engine::Ref<engine::SceneObject> _wrapper, _anchorMiddleCenter, _inputBlock, _waitingIndicatorParent;
    engine::Ref<ui::TextMesh> _lblLoading, _lblSplashAdvice;
    engine::Template _debugPanel;
    engine::OptionalRef<WaitingIndicatorBase> _waitingIndicator;
    engine::Property<bool> _isShowed;
};
