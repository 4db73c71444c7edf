#include "Tapping.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/interface/Ui.h"

namespace {
constexpr int FINGER = 0;

bool IsAtOrBelow(const engine::SceneObject* object, const engine::SceneObject* top) {
    while (object && object != top) object = object->Parent();
    return object;
}
}  // namespace

bool TryToTap(std::string_view name) {
    auto& interface = engine::Runtime::Current().services.Get<ui::Interface>();
    if (!interface.IsEnabled()) return false;
    for (const ui::Seen& seen : std::vector(interface.WhatIsSeen())) {
        if (seen.object->Name() != name || seen.alpha <= 0) continue;
        const glm::vec2 middle = seen.object->WorldPosition();
        const ui::TouchItem* item = interface.Find(middle);
        if (!item || !(IsAtOrBelow(&item->Owner(), seen.object) || IsAtOrBelow(seen.object, &item->Owner()))) continue;
        for (auto phase : {engine::Touch::Phase::Began, engine::Touch::Phase::Ended})
            engine::Input::Current().ReportFinger(FINGER, phase, engine::Screen::Current().ToPixels(middle));
        return true;
    }
    return false;
}
