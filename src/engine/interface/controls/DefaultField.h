#pragma once

#include "engine/Engine.h"

namespace ui {

class Interface;
class TouchItem;

/// Beside a text field: a letter that is typed while no field has the focus gives it to this one.
class DefaultField : public engine::Component {
public:
    /// The default field that is on the screen and not covered; null if there is none.
    static TouchItem* Find(Interface& interface);

protected:
    void OnEnabled() override { _current = this; }

private:
    static inline engine::Ref<DefaultField> _current;
};

}  // namespace ui
