#include "game/features/hangar/squads/InviteMessage.h"

#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/status/GameStage.h"

COMPONENT(InviteMessage, _message, OnYesClicked, OnNoClicked, OnIgnoreClicked);

namespace {
engine::Ref<InviteMessage> lastShown;

const GameStage INVITATION("invitation", [](const engine::Container&) { return InviteMessage::IsShown(); });
}  // namespace

bool InviteMessage::IsShown() { return lastShown && lastShown->Owner().IsActive(); }

engine::Task<InviteMessage::Answer> InviteMessage::Ask(std::string inviterName) {
    lastShown = this;
    _answer.Fail(std::make_exception_ptr(engine::Cancelled{}));
    _answer = {};
    Owner().SetActive(true);
    _message->SetParameter(std::move(inviterName));
    _message->LocalizeLabel();
    co_return co_await _answer;
}

void InviteMessage::Close(Answer answer) {
    _answer.Set(answer);
    Hide();
}
