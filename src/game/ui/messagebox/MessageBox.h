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

/// A request to show a message, with its buttons and callbacks.
struct MessageBoxData {
    std::string text;
    MessageBoxType type = MessageBoxType::Info;
    int serverMessageId = -1;
    engine::Callback<MessageBoxAnswer> answerCallback;  // called when a button was pressed
    engine::Callback<> callback;                        // called whenever the box closes
    engine::CancelToken outdated;                       // when cancelled, the message closes without an answer
};

/// The game's modal message box, drawn over every scene. It shows one message at a time and queues the others.
class MessageBox : public engine::Component {
public:
    static inline engine::Ref<MessageBox> Instance;

    static void Show(MessageBoxData data);
    static void Show(MessageBoxType type, std::string text, engine::Callback<MessageBoxAnswer> answerCallback = {},
                     int serverMessageId = -1);
    /// `if (co_await MessageBox::Ask(text)) ...`: shows a question and returns whether the player answered Yes. The
    /// caller is cancelled if the box drops the question, for example as a duplicate of another in the queue.
    static engine::Task<bool> Ask(std::string question);
    /// `co_await MessageBox::ShowUntilRead(text);`: continues when the player has closed the box. The caller may be
    /// cancelled as with `Ask`.
    static engine::Task<> ShowUntilRead(std::string text);
    static bool IsShown();
    /// Removes the message without buttons, whether it is on the screen or still queued.
    static void HideHardMessage();
    /// The message on the screen; throws if there is none.
    const MessageBoxData& Data() const { return _queue.at(0); }

protected:
    void OnInjected() override;
    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    engine::Flow WakeWithOverlay();
    void Setup();
    void SetBuiltInCaptions();
    void FitPlateToText();
    void SetActive(bool isShown);
    void OnButtonPushed(engine::Ref<ui::TouchItem> item);
    void Close(std::optional<MessageBoxAnswer> answer);
    void Withdraw(bool (*isMeant)(const MessageBoxData& data));

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProjectLayer::ProjectData> _projectData;
    bool _duplicateToConsole = false;
    engine::Ref<ScrollingText> _text;
    engine::Ref<ui::Sprite> _sign;
    engine::Ref<engine::SceneObject> _wrapper, _plate, _okButton, _question, _yesButton, _noButton;

    std::deque<MessageBoxData> _queue;  // the first message is the one on the screen
    bool _wasBlackAlphaLayerEnabled = false;
    std::string _pageOverMessageBoxStartShow;
};

}  // namespace Novaru::MessageBox
