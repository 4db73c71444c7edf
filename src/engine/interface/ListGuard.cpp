#include "engine/interface/ListGuard.h"

#include "engine/interface/Hand.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/ScrollArea.h"

namespace ui {

namespace {
struct UnderHand {
    glm::vec2 place{0};
    engine::Ref<TouchItem> item;
    engine::Ref<ScrollArea> list;
    float scrolledTo = 0;
};
engine::PerRun<UnderHand> underHand;

UnderHand Look(Interface& interface) {
    UnderHand found{.place = Hand::Place(), .item = interface.Find(Hand::Place())};
    if (found.item) found.list = found.item->Owner().GetAbove<ScrollArea>();
    if (found.list) found.scrolledTo = found.list->Value();
    return found;
}
}  // namespace

void ListGuard::BeginInput(Interface& interface) {
    const UnderHand now = Look(interface), &before = *underHand;
    const bool isNew = now.list && now.item != before.item && now.place == before.place && !now.item->IsGuarded();
    if (!isNew || now.list != before.list || now.scrolledTo != before.scrolledTo) return;
    for (TouchItem* item : now.list->Owner().GetAllBelow<TouchItem>()) item->Guard();
}

void ListGuard::EndInput(Interface& interface) { *underHand = Look(interface); }

}  // namespace ui
