#pragma once
#include "platform/ModalSheet.h"

namespace ui {
struct Image;
class Sprite;
class TextInput;
class TextMesh;
}  // namespace ui

namespace platform {

/// The dialog of a social network's stand-in, for a login, an invitation or a post. Like another application's window
/// it takes the focus from the game, and gives it back when it goes.
class StandInDialog : public ModalSheet {
public:
    /// For each question there is a scene object of the same name, with its text.
    NAMED_ENUM_MEMBER(Question, int, lblStandInLogin, lblStandInInvite, lblStandInPost)
    NAMED_ENUM_MEMBER(Refusal, int, lblStandInBadName, lblStandInNameTaken, lblStandInNoAnswer, lblStandInTooMuch)

    /// The double's error code for who has sent too much within an hour.
    static constexpr int TOO_MUCH = 9;

    struct Content {
        std::string network;
        Question question{};
        std::string message = {};
        std::shared_ptr<const ui::Image> picture = {};
    };
    /// Runs when the player allows it, with the name from the text field. If it returns a refusal, the dialog shows
    /// that and stays open.
    using Action = std::function<engine::Task<std::optional<Refusal>>(std::string name)>;

    /// None while no dialog is shown.
    static inline engine::Ref<StandInDialog> Instance;

    /// Whether the action was done. False also while another dialog is open.
    static engine::Task<bool> Ask(Content content, Action action);

private:
    void Show(const Content& content);
    void ShowRefusal(std::optional<Refusal> refusal);
    void OnAllow() { Act(); }
    void OnCancel() { Close(false); }
    engine::Flow Act();
    void OnBack() override { OnCancel(); }
    void Close(bool isDone);

    engine::Ref<ui::TextMesh> _lblNetwork, _lblMessage;
    engine::Ref<ui::TextInput> _standInName;
    engine::Ref<ui::Sprite> _preview;
    engine::Ref<engine::SceneObject> _message;
    Action _action;
    engine::Completion<bool> _outcome;
    bool _isActing = false;
};

}  // namespace platform
