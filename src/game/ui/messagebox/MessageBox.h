#pragma once
#include "engine/interface/Ui.h"
#include "game/state/project/IAlerts.h"

class ScrollingText;
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}
namespace Novaru::ProjectLayer {
class ProjectData;
}

namespace Novaru::MessageBox {

/// One request for the box.
struct MessageBoxData {
    std::string text;
    MessageBoxType type = MessageBoxType::Info;
    int serverMessageId = -1;
    engine::Callback<MessageBoxAnswer> answerCallback;  // after a button was pushed
    engine::Callback<> callback;                        // however it was closed
};

/// The one modal message box, over every scene: it shows one text at a time, the others wait.
class MessageBox : public engine::Component {
public:
    static inline engine::Ref<MessageBox> Instance;

    static void Show(MessageBoxData data);
    static void Show(MessageBoxType type, std::string text, engine::Callback<MessageBoxAnswer> answerCallback = {},
                     int serverMessageId = -1);
    static bool IsShown();
    /// Takes away the box without buttons, whether it is on the screen or still waits.
    static void HideHardMessage();
    /// What is on the screen; throws if nothing is.
    const MessageBoxData& Data() const { return _queue.at(0); }

protected:
    void OnInjected() override;
    void OnWake() override;
    void OnStart() override;

private:
    engine::Flow WakeWithOverlay();
    void Setup();
    void SetBuiltInCaptions();
    void FitPlateToText();
    void SetActive(bool isShown);
    void OnButtonPushed(engine::Ref<ui::TouchItem> item);
    void Close(std::optional<MessageBoxAnswer> answer);

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProjectLayer::ProjectData> _projectData;
    bool _duplicateToConsole = false;
    engine::Ref<ScrollingText> _text;
    engine::Ref<ui::Sprite> _sign;
    engine::Ref<engine::SceneObject> _wrapper, _plate, _okButton, _question, _yesButton, _noButton;

    std::deque<MessageBoxData> _queue;  // its head is on the screen
    bool _wasBlackAlphaLayerEnabled = false;
    std::string _pageOverMessageBoxStartShow;
};

}  // namespace Novaru::MessageBox
