#include "platform/ModalSheet.h"

#include "engine/input/Input.h"

using engine::Input;
using platform::ModalSheet;

COMPONENT(ModalSheet);

void ModalSheet::OnWake() { Input::Current().Player().GiveTo(*this); }

void ModalSheet::OnFrame() {
    if (Input::Current().Player().GetButtonDown("Back", *this)) OnBack();
}
