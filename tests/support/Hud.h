#pragma once

#include "engine/interface/Ui.h"
#include "game/features/battle/hud/BattleGUI.h"

/// Reads the battle's interface by the paths of its objects: `Hud::Text("topPanel/timer")`.
namespace Hud {

inline engine::SceneObject& Object(std::string_view path) {
    engine::SceneObject* object = BattleGUI::Instance->Owner().Below(path);
    if (!object) engine::ThrowMissing(path);
    return *object;
}
inline bool Shows(std::string_view path) { return Object(path).IsActiveInScene(); }
inline ui::TextMesh& Label(std::string_view path) { return BattleGUI::Instance->Owner().Below<ui::TextMesh>(path); }
inline std::string Text(std::string_view path) { return Label(path).Text(); }

}  // namespace Hud
