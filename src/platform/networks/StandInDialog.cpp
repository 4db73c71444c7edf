#include "platform/networks/StandInDialog.h"

#include "engine/interface/controls/TextInput.h"
#include "engine/text/Strings.h"

using namespace engine;
using platform::StandInDialog;

COMPONENT(StandInDialog, _lblNetwork, _lblMessage, _standInName, _preview, _message, OnAllow, OnCancel);

static constexpr std::size_t SHOWN_LETTERS = 120;

Task<bool> StandInDialog::Ask(Content content, Action action) {
    if (Instance) co_return false;
    Runtime::Current().onFocus.Raise(false);
    Instance = &Open<StandInDialog>("Common/StandInDialog");
    Instance->_action = std::move(action);
    Instance->Show(content);
    co_return co_await Instance->_outcome;
}

void StandInDialog::Show(const Content& content) {
    const bool isLogin = content.question == Question::lblStandInLogin;
    _lblNetwork->SetText(content.network);
    for (const Question question : ValuesOf<Question>())
        Owner().Child("plate")->Child(NameOf(question))->SetActive(question == content.question);
    _standInName->Owner().SetActive(isLogin);
    _message->SetActive(!isLogin);
    _lblMessage->SetText(std::string(FirstCharacters(content.message, SHOWN_LETTERS)));
    _preview->Owner().SetActive(content.picture != nullptr);
    if (content.picture) _preview->SetImage(content.picture);
    ShowRefusal({});
}

void StandInDialog::ShowRefusal(std::optional<Refusal> refusal) {
    for (const Refusal each : ValuesOf<Refusal>())
        Owner().Child("plate")->Child(NameOf(each))->SetActive(each == refusal);
}

/// Cancel stays possible meanwhile: it ends this flow, and with it the action.
Flow StandInDialog::Act() {
    if (std::exchange(_isActing, true)) co_return;
    ShowRefusal({});
    const std::optional<Refusal> refusal = co_await _action(_standInName->Text());
    _isActing = false;
    if (refusal) ShowRefusal(refusal);
    else Close(true);
}

void StandInDialog::Close(bool isDone) {
    if (_outcome.IsOver()) return;
    _outcome.Set(isDone);
    Instance = {};
    Owner().Destroy();
    Runtime::Current().onFocus.Raise(true);
}
