#include "game/state/project/IAlerts.h"

#include "game/common/logging/legacy/DT.h"

namespace {

/// Stands in while there is no overlay to show anything on.
class MissingAlerts final : public IAlerts {
public:
    // The answer callback is dropped uncalled, so a caller can't count on getting an answer here.
    void ShowMessage(Novaru::MessageBox::MessageBoxType, std::string, Answered, engine::CancelToken) override {
        engine::LogError("Can't show MessageBox! Instance = NULL, _data = Exists");
    }
    void ShowWaitingIndicator(bool) override { DT::LogError("SetActiveWaitingIndicator(). Instance == null!!!"); }
    void ShowOverlay(bool, bool) override { DT::LogError("SplashScreen.Instance == null!"); }
    void ShowDebugPanel() override {}
};

}  // namespace

IAlerts& IAlerts::Current() {
    static MissingAlerts missing;
    return _current ? *_current : missing;
}
