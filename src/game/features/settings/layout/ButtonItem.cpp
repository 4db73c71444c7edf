/*
 * Turns presses on a button into steps of the editor's shared state. The first press drops the old
 * selection and starts a move; release corrects the place and changes to Scaling, where the button
 * stays selected, and another press can drag it again. The colour tells whether it may lie where
 * it is.
 */
#include "game/features/settings/layout/ButtonItem.h"

#include "engine/input/Input.h"
#include "game/features/settings/layout/BattleInterfaceSetting.h"
#include "game/ui/buttons/UiKitUIDragItemNEW.h"
#include "platform/Build.h"

using ButtonState = BattleInterfaceSetting::ButtonState;

COMPONENT(ButtonItem, _dragitem, _sprite);

BattleInterfaceSetting& ButtonItem::Editor() const { return *Owner().GetAbove<BattleInterfaceSetting>(); }

void ButtonItem::ActivateButton() {
    _sprite->SetColor(Editor().CanLieHere(Owner()) ? ui::Color(0, 1, 0) : ui::Color("danger"));
}

/// The drag item has moved it by now.
void ButtonItem::OnMove() {
    if (Editor().CurTransform() == &Owner()) ActivateButton();
}

void ButtonItem::UnactivateButton() {
    _sprite->SetColor({1, 1, 1, 1});
    _dragitem->LetGo();
}

/// The drag item handles the same press itself.
void ButtonItem::ButDown() {
    BattleInterfaceSetting& editor = Editor();
    if (editor.CurTransform() != &Owner()) {
        // The old selection is corrected only if the state is still its own Move, so it is dropped
        // before the state is set for this button.
        editor.ResetCurTransform();
        editor.curState = ButtonState::Move;
        editor.SetCurTransform(Owner());
        return ActivateButton();
    }
    // On Android a second finger does not start a drag; on other targets the number of fingers is
    // not considered.
    const bool isOnlyFinger =
        engine::Input::Current().Touches().size() <= 1 || platform::Build().target != platform::Target::Android;
    if (editor.curState == ButtonState::Scaling && isOnlyFinger) editor.curState = ButtonState::Move;
    else _dragitem->LetGo();
}

void ButtonItem::ButUp() {
    BattleInterfaceSetting& editor = Editor();
    if (editor.CurTransform() != &Owner()) return;  // another finger has selected another button
    // Comes before the colouring, so that the colour fits the place where the button ends up.
    editor.CorrectPosition();
    ActivateButton();
    editor.curState = ButtonState::Scaling;
}
