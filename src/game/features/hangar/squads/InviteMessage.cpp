#include "game/features/hangar/squads/InviteMessage.h"

#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/status/GameStage.h"

COMPONENT(InviteMessage, _message, OnYesClicked, OnNoClicked, OnIgnoreClicked);

namespace {
engine::Ref<InviteMessage> lastShown;

const GameStage INVITATION("invitation",
                           [](const engine::Container&) { return lastShown && lastShown->Owner().IsActive(); });
}  // namespace

void InviteMessage::Show(std::string inviterName, engine::Callback<Answer> callback) {
    lastShown = this;
    _callback = std::move(callback);
    Owner().SetActive(true);
    _message->SetParameter(std::move(inviterName));
    _message->LocalizeLabel();
}

void InviteMessage::Close(Answer answer) {
    std::exchange(_callback, {})(answer);
    Hide();
}
