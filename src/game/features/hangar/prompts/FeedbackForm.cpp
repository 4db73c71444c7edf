#include "game/features/hangar/prompts/FeedbackForm.h"

#include <string>

#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TextInput.h"
#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::MessageBox;
using Novaru::Core::Network::NetworkError;

COMPONENT(FeedbackForm, _emailTextInput, _messageTextInput, _lblWholeMessage, _lblStatus, _btnFeedback, Close, Report);

namespace {
/// A longer message is scaled down in its field, so it is repeated below, wrapped into lines.
constexpr std::size_t READABLE_LENGTH = 60;

void Cut(ui::TextInput& input, std::size_t characters) {
    const std::string kept(engine::FirstCharacters(input.Text(), characters));
    if (kept != input.Text()) input.SetText(kept);
}

std::string_view ReasonOf(const NetworkError& error) {
    using enum Novaru::Http::Error;
    switch (error.ServerError()) {
        case INTERNAL_INVALID_FEEDBACK_MESSAGE: return "FeedbackMessageValidationError";
        case INTERNAL_INVALID_EMAIL: return "EmailValidationError";
        case INTERNAL_FEEDBACK_TICKETS_LIMIT_EXCEEDED:
        case INTERNAL_FEEDBACK_MESSAGES_LIMIT_EXCEEDED: return "lblFeedbackLimit";
        default: return "lblFeedbackFailed";
    }
}
}  // namespace

void FeedbackForm::AddButtons() {
    if (_btnFeedback) _btnFeedback->onClick.Add(engine::On<&FeedbackForm::Show>(this));
}

void FeedbackForm::OnStart() {
    _messageTextInput->onChange.Add(engine::On<&FeedbackForm::OnTextChanged>(this));
    _emailTextInput->onChange.Add(engine::On<&FeedbackForm::OnTextChanged>(this));
}

void FeedbackForm::OnTextChanged() {
    Cut(*_messageTextInput, MAX_MESSAGE_LENGTH);
    Cut(*_emailTextInput, MAX_EMAIL_LENGTH);
    const std::string& message = _messageTextInput->Text();
    _lblWholeMessage->SetText(engine::ToCharacters(message).size() > READABLE_LENGTH ? message : "");
    _lblStatus->SetText("");
}

void FeedbackForm::Show() {
    Play(Sound::Common);
    _lblStatus->SetText("");
    GUIPager::SetActivePage("FeedbackForm");
}

void FeedbackForm::Close() {
    Play(Sound::Back);
    GUIPager::Back();
}

engine::Flow FeedbackForm::Report() {
    if (_isSending) co_return;
    if (_messageTextInput->Text().empty()) co_return Inform("FeedbackMessageValidationError");
    if (!_emailTextInput->Text().contains('@')) co_return Inform("EmailValidationError");
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/feedback");
    request.AddField("message", _messageTextInput->Text());
    request.AddField("email", _emailTextInput->Text());
    _isSending = true;
    _lblStatus->SetText("");
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    _isSending = false;
    if (answer) {
        engine::LogInfo("Feedback successfully submitted to the server.");
        co_return ShowStatus("lblFeedbackSent", "good");
    }
    engine::LogWarning("Feedback's submission request failed with error: {}",
                       engine::NameOf(answer.error().ServerError()));
    ShowStatus(ReasonOf(answer.error()), "danger");
}

void FeedbackForm::ShowStatus(std::string_view textKey, std::string_view color) {
    _lblStatus->SetText(Localizer::Instance->GetText(textKey));
    _lblStatus->SetColor(ui::Color(color));
}
