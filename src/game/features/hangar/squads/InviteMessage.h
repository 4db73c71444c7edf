#pragma once
#include "engine/Engine.h"

class LabelLocalizationAgent;

/// The pop-up with an invitation into a squad. It closes when the player answers.
class InviteMessage : public engine::Component {
public:
    enum class Answer { YES, NO, IGNORE };

    /// The name may hold colour codes.
    void Show(std::string inviterName, engine::Callback<Answer> callback);
    void Hide() { Owner().SetActive(false); }

private:
    void OnYesClicked() { Close(Answer::YES); }
    void OnNoClicked() { Close(Answer::NO); }
    void OnIgnoreClicked() { Close(Answer::IGNORE); }
    void Close(Answer answer);

    engine::Ref<LabelLocalizationAgent> _message;
    engine::Callback<Answer> _callback;
};
