/*
 * Shows queued messages one at a time through a single instance. Show appends to the queue and
 * calls Setup if the box is hidden; the message on the screen stays at the front until Close
 * removes it, runs its callbacks and sets up the next. Ask and ShowUntilRead wrap this in a task
 * that waits for the answer. Withdraw takes back messages that are outdated or, on request, of the
 * Hard type, whether waiting or shown.
 */
#include "game/ui/messagebox/MessageBox.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/state/project/ProjectData.h"
#include "game/ui/elements/ScrollingText.h"
#include "game/ui/pages/GUIPager.h"
#include "game/ui/pages/ShowHideGUIPage.h"

using namespace Novaru::Global::Messages;
using Novaru::Core::Localization::Common::LocalizationLanguage;

COMPONENT(Novaru::MessageBox::MessageBox, _duplicateToConsole, _text, _sign, _wrapper, _plate, _okButton, _question,
          _yesButton, _noButton, OnButtonPushed);

namespace Novaru::MessageBox {

namespace {
void SetCaption(engine::SceneObject& button, std::string_view caption) {
    for (auto* label : button.GetAllBelow<ui::TextMesh>(engine::Inactive::Too)) label->SetText(std::string(caption));
}

/// Shows a message. The wait ends with a cancellation if the box drops the callback without calling it.
engine::Completion<MessageBoxAnswer> AnswerTo(MessageBoxType type, std::string text) {
    engine::Completion<MessageBoxAnswer> given;
    // Copies of the callback share this guard, so the wait is cancelled only when the last copy is
    // gone, for example when no instance exists or the message is withdrawn.
    const auto dropped = std::make_shared<engine::Finally>(
        [given]() mutable { given.Fail(std::make_exception_ptr(engine::Cancelled{})); });
    const auto onAnswer = [given, dropped](MessageBoxAnswer answer) mutable { given.Set(answer); };
    MessageBox::Show(type, std::move(text), engine::On(onAnswer));
    return given;
}

std::string_view SignOf(MessageBoxType type) {
    if (type == MessageBoxType::Question) return "support";
    return type == MessageBoxType::Info ? "info" : "warning";
}
}  // namespace

void MessageBox::OnInjected() {
    // The first box to be injected stays the instance; later ones don't replace it.
    if (!Instance) Instance = this;
}

void MessageBox::OnWake() { WakeWithOverlay(); }

engine::Flow MessageBox::WakeWithOverlay() {
    co_await engine::Until([] { return IAlerts::IsAvailable(); });
    // A message that was queued during the wait keeps the box open.
    if (_queue.empty()) SetActive(false);
}

void MessageBox::OnStart() {
    if (auto* page = Owner().Get<ShowHideGUIPage>()) page->MoveToDefaultPosition();
}

void MessageBox::OnFrame() {
    // Checked on each frame, so a cancelled message disappears without any action by its sender.
    Withdraw([](const MessageBoxData& data) { return data.outdated.IsCancelled(); });
}

bool MessageBox::IsShown() { return Instance && Instance->_wrapper->IsActive(); }

void MessageBox::Show(MessageBoxType type, std::string text, engine::Callback<MessageBoxAnswer> answerCallback,
                      int serverMessageId) {
    Show({std::move(text), type, serverMessageId, std::move(answerCallback)});
}

void MessageBox::Show(MessageBoxData data) {
    if (!Instance) return engine::LogError("Can't show MessageBox! Instance = NULL, _data = Exists");
    Instance->_queue.push_back(std::move(data));
    // While a message is shown, the new one just waits; Close will get to it.
    if (!IsShown()) Instance->Setup();
}

engine::Task<bool> MessageBox::Ask(std::string question) {
    co_return co_await AnswerTo(MessageBoxType::Question, std::move(question)) == MessageBoxAnswer::Yes;
}

// The answer itself is ignored; any button ends the wait.
engine::Task<> MessageBox::ShowUntilRead(std::string text) { co_await AnswerTo(MessageBoxType::Info, std::move(text)); }

void MessageBox::Setup() {
    using enum MessageBoxType;
    // The message is read in place and not removed, because Close and Withdraw expect the shown
    // one at the front.
    const MessageBoxData& data = _queue.front();
    if (_duplicateToConsole) engine::LogInfo("Message Box: {}", data.text);
    _text->SetText(data.text);
    _sign->SetImage(SignOf(data.type));
    _okButton->SetActive(data.type == Info || data.type == Critical);
    _question->SetActive(data.type == Question);
    SetBuiltInCaptions();
    // Follows SetText because the height is measured from the text.
    FitPlateToText();
    SetActive(true);
    IAlerts::Current().ShowOverlay(false);
}

/// Captions for errors that occur before the language files are loaded.
void MessageBox::SetBuiltInCaptions() {
    auto& localizer = Localizer::Instance;
    // Once the localizer has loaded, the captions are left as they are.
    if (localizer && localizer->Loaded()) return;
    const auto& language = TraitsOf(localizer ? localizer->Language() : LocalizationLanguage::English);
    SetCaption(*_okButton, language.ok);
    SetCaption(*_yesButton, language.yes);
    SetCaption(*_noButton, language.no);
}

void MessageBox::FitPlateToText() {
    constexpr float MARGINS = 108, BUTTON_ROW = 156, BESIDE_SIGN = 136;
    float height = MARGINS + std::max(_text->Owner().Size().y, BESIDE_SIGN);
    // A text 100 high gives 108 + 136 = 244, as the sign is taller, and 400 with the button row. A
    // Hard message shows no buttons, so it goes without the row.
    _plate->SetSize({_plate->Size().x, Data().type == MessageBoxType::Hard ? height : height + BUTTON_ROW});
}

void MessageBox::SetActive(bool isShown) {
    _wrapper->SetActive(isShown);
    _messageBrokerGlobal->Publish(MessageBoxChangeVisibilityMessage{isShown});

    engine::SceneObject* darkening = GUIPager::BlackAlphaLayer();
    if (!darkening) return;
    if (isShown) {
        // Remembers the darkening and the page at the moment of showing, for the comparison on
        // hiding.
        _wasBlackAlphaLayerEnabled = darkening->IsActive();
        _pageOverMessageBoxStartShow = GUIPager::ActivePageName();
    } else {
        // The darkening stays only if it was on before and the same page is still active; after a
        // page change it is switched off.
        darkening->SetActive(_wasBlackAlphaLayerEnabled && GUIPager::ActivePageName() == _pageOverMessageBoxStartShow);
    }
}

void MessageBox::OnButtonPushed(engine::Ref<ui::TouchItem> item) {
    // Every button other than "btnYes" counts as No, the OK button included.
    if (IsShown()) Close(item->Name() == "btnYes" ? MessageBoxAnswer::Yes : MessageBoxAnswer::No);
}

void MessageBox::HideHardMessage() {
    if (Instance) Instance->Withdraw([](const MessageBoxData& data) { return data.type == MessageBoxType::Hard; });
}

void MessageBox::Withdraw(bool (*isMeant)(const MessageBoxData& data)) {
    // The shown message is left out of the erasure, since it has to leave through Close, which
    // hides the box and runs the callback.
    auto firstWaiting = _queue.begin() + (IsShown() ? 1 : 0);  // no message is on the screen during a callback
    _queue.erase(std::remove_if(firstWaiting, _queue.end(), isMeant), _queue.end());
    // Closing without an answer skips answerCallback, so a task waiting in Ask ends with a
    // cancellation, not with a No.
    if (IsShown() && isMeant(_queue.front())) Close(std::nullopt);
}

/// Removes queued duplicates along with the message. This precedes the callbacks, which may show the same text again.
void MessageBox::Close(std::optional<MessageBoxAnswer> answer) {
    // A copy, because the erasure below destroys the original before its callbacks run.
    MessageBoxData closed = _queue.front();
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    // A critical message ends the game, so its callbacks are not run and the box is not hidden.
    if (closed.type == MessageBoxType::Critical) return _projectData->QuitGame();

    // The callbacks of the removed duplicates are never called; only the closed message is
    // answered.
    std::erase_if(_queue, [&](const MessageBoxData& waiting) { return waiting.text == closed.text; });
    // Hiding comes before the callbacks, so that a Show made inside them finds the box free and
    // sets up the front message at once.
    SetActive(false);
    closed.callback();
    if (answer) closed.answerCallback(*answer);
    // The second check is for a callback that has already opened the box; setting it up again
    // would record the darkening state anew.
    if (!_queue.empty() && !IsShown()) Setup();
}

}  // namespace Novaru::MessageBox
