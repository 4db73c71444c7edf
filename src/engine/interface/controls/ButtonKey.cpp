#include "engine/interface/controls/ButtonKey.h"

#include "engine/interface/Element.h"
#include "engine/interface/Interface.h"

COMPONENT(ui::ButtonKey);

namespace ui {

bool ButtonKey::MayClick(Interface& interface, const TouchItem& item) {
    const PressTime press = Hand::Note();
    return interface.IsEnabled() && interface.Find(RectOf(item.Owner()).Middle()) == &item &&
           interface.IsMeant(item, press, std::nullopt);
}

void ButtonKey::OnFrame() {
    if (std::exchange(_isPressed, WentDown() && Item() && MayClick(*_interface, *Item()))) Item()->Click();
}

}  // namespace ui
