#include "game/features/battle/input/HintManager.h"

#include "engine/input/InputMap.h"
#include "engine/text/Strings.h"

using namespace engine;

COMPONENT(HintManager, _wrapper, _label, _actionId, Initialize);

namespace {
std::optional<Key> KeyboardKeyOf(std::string_view actionName) {
    for (const InputAction* action : Scenes::Current().FindAll<InputAction>()) {
        if (action->Name() != actionName) continue;
        for (Key key : action->keys)
            if (key != Key::None && ControllerOf(key) == ControllerType::Keyboard) return key;
    }
    return std::nullopt;
}
}  // namespace

void HintManager::Initialize() {
    const std::optional<Key> key = KeyboardKeyOf(_actionId);
    _wrapper->SetActive(key.has_value());
    if (!key) return;
    constexpr std::string_view DIGIT = "Digit";
    const std::string_view name = NameOf(*key);
    _label->SetText(ToLowerAscii(name.starts_with(DIGIT) ? name.substr(DIGIT.size()) : name));
}
