#include "engine/interface/controls/DefaultField.h"

#include "engine/interface/Interface.h"
#include "engine/interface/controls/TextInput.h"

COMPONENT(ui::DefaultField);

namespace ui {

TouchItem* DefaultField::Find(Interface& interface) {
    if (!_current || !_current->Owner().IsActiveInScene() || !interface.IsEnabled()) return nullptr;
    TouchItem* field = _current->Owner().Get<TextInput>();
    return interface.Find(RectOf(_current->Owner()).Middle()) == field ? field : nullptr;
}

}  // namespace ui
