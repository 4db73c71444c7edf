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

struct LastPress {
    double at = 0;
    glm::vec2 place{0};
};
engine::PerRun<LastPress> lastPress;
constexpr float SAME_PLACE = 25;  // by which a hand trembles without meaning it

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
    if (!isNew || now.list->IsSwiping()) return;
    if (now.list == before.list && now.scrolledTo == before.scrolledTo) {
        for (TouchItem* item : now.list->Owner().GetAllBelow<TouchItem>()) item->Guard();
    } else if (glm::distance(now.place, lastPress->place) < SAME_PLACE) {
        now.item->Guard();
    }
}

void ListGuard::EndInput(Interface& interface) {
    *underHand = Look(interface);
    if (std::exchange(lastPress->at, Hand::Current().at) != Hand::Current().at) lastPress->place = Hand::Place();
}

}  // namespace ui
