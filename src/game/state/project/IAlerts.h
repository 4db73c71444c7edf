#pragma once
#include "engine/Engine.h"

namespace Novaru::MessageBox {

/// The buttons of a message box: Yes and No; OK; none, so that only code closes it; an OK that quits the game.
NAMED_ENUM(MessageBoxType, int, Question, Info, Hard, Critical)
/// The button that the player pushed. OK answers No.
NAMED_ENUM(MessageBoxAnswer, int, Uncertain, No, Yes)

}  // namespace Novaru::MessageBox

/// Lets code without a screen show a message box, the waiting indicator or the loading overlay.
class IAlerts {
public:
    using Answered = engine::Callback<Novaru::MessageBox::MessageBoxAnswer>;

    /// The loading overlay, which implements this; until it exists, a stand-in that logs each call as an error.
    static IAlerts& Current();
    static bool IsAvailable() { return bool(_current); }

    /// Cancelling `outdated` takes the message away without an answer.
    virtual void ShowMessage(Novaru::MessageBox::MessageBoxType type, std::string text, Answered onAnswer = {},
                             engine::CancelToken outdated = {}) = 0;
    virtual void ShowWaitingIndicator(bool isShown) = 0;
    virtual void ShowOverlay(bool isShown, bool showLabels = false) = 0;
    /// Adds the on-screen log, if the server has turned it on.
    virtual void ShowDebugPanel() = 0;

protected:
    ~IAlerts() = default;

    static inline engine::Ref<IAlerts> _current;
};
