/*
 * Shows the key of one place of an action, and tells whether the action has any key at all. The
 * caption above the button names the action; with no caption the name is empty, and the action is
 * never reported as lacking a key.
 */
#include "game/features/settings/controls/KeyButton.h"

#include "engine/input/KeyNames.h"
#include "game/common/localization/LabelLocalizationAgent.h"

COMPONENT(KeyButton, _actionId, _place, _pole, _isOnMouse, _label, _blink);

std::string KeyButton::ActionKey() const {
    const auto* caption = Owner().GetAbove<LabelLocalizationAgent>();
    return caption ? caption->Key() : "";
}

bool KeyButton::LacksKeyIn(const engine::InputMap& map) const {
    if (_isOnMouse || ActionKey().empty()) return false;
    // The place is not compared, so an action whose first key is None but whose second is set
    // lacks nothing.
    return std::ranges::none_of(map.Entries(), [&](const engine::InputMap::Entry& entry) {
        return entry.actionId == _actionId && entry.pole == _pole && entry.key != engine::Key::None;
    });
}

void KeyButton::Show(const engine::InputMap& map, const std::string& noneKey) {
    const engine::InputMap::Entry* entry = EntryIn(map);
    const bool hasKey = entry && entry->key != engine::Key::None;
    _label->SetText(hasKey ? engine::KeyLabel(entry->key) : noneKey);
    // An empty place calls for attention only if the whole action has no key; otherwise it is just
    // faint.
    _label->SetColor(ui::Color(hasKey ? "paper" : LacksKeyIn(map) ? "attention" : "faint"));
}
