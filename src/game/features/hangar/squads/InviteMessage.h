#pragma once
#include "engine/Engine.h"

class LabelLocalizationAgent;

/// The pop-up with an invitation into a squad. It closes when the player answers.
class InviteMessage : public engine::Component {
public:
    enum class Answer { YES, NO, IGNORE };

    static bool IsShown();
    /// Shows the invitation and returns the player's answer. The caller is cancelled if another invitation replaces it.
    /// The name may hold colour codes.
    engine::Task<Answer> Ask(std::string inviterName);
    void Hide() { Owner().SetActive(false); }

private:
    void OnYesClicked() { Close(Answer::YES); }
    void OnNoClicked() { Close(Answer::NO); }
    void OnIgnoreClicked() { Close(Answer::IGNORE); }
    void Close(Answer answer);

    engine::Ref<LabelLocalizationAgent> _message;
    engine::Completion<Answer> _answer;
};
