/*
 * Lists the keyboard keys of the actions below a map, so that they can be replaced, stored as XML
 * and restored. Waking fills two parallel lists: the entries, and for each its place in the action
 * along with its default key. Changes go through ReplaceKey, which keeps the entry and the
 * action's own key list equal. Importing starts from the defaults and then applies the stored keys
 * one by one.
 */
#include "engine/input/InputMap.h"

#include "engine/data/FlatXml.h"
#include "engine/input/Input.h"
#include "engine/text/Strings.h"

COMPONENT(engine::InputAction, id, keys, negativeKeys, axes, elements);
COMPONENT(engine::InputBehavior, id, mouseScale, gamepadScale);
COMPONENT(engine::InputMap, categoryId, layoutId, isUserAssignable, behavior);

namespace engine {

namespace {
constexpr auto BEHAVIOR_TAG = "behavior", MAP_TAG = "keys", ENTRY_TAG = "entry";
constexpr double LARGEST_SCALE = 10;

bool IsOnKeyboard(Key key) { return ControllerOf(key) == ControllerType::Keyboard; }

std::optional<float> ReadScale(std::string_view text) {
    const std::optional<double> scale = ParseNumber(text);
    // Zero is turned away as well, so a stored scale can neither silence an axis nor reverse it.
    return scale && *scale > 0 && *scale <= LARGEST_SCALE ? std::optional(float(*scale)) : std::nullopt;
}
}  // namespace

std::string InputBehavior::ToXml() const {
    return FlatXml{BEHAVIOR_TAG, {{"mouse", fmt::to_string(mouseScale)}, {"gamepad", fmt::to_string(gamepadScale)}}}
        .ToText();
}

bool InputBehavior::ImportXml(std::string_view text) {
    const std::optional<FlatXml> xml = FlatXml::Parse(text);
    if (!xml || xml->name != BEHAVIOR_TAG) return false;
    // Both scales are read before either is set, so one bad value leaves the pair untouched.
    const std::optional<float> mouse = ReadScale((*xml)["mouse"]), gamepad = ReadScale((*xml)["gamepad"]);
    if (!mouse || !gamepad) return false;
    mouseScale = *mouse;
    gamepadScale = *gamepad;
    return true;
}

void InputMap::OnWake() {
    for (InputAction* action : Owner().GetAllBelow<InputAction>())
        for (Pole pole : ValuesOf<Pole>()) AddEntries(*action, pole);
    _input->Player().Add(*this);
}

void InputMap::AddEntries(InputAction& action, Pole pole) {
    const std::vector<Key>& keys = action.KeysOf(pole);
    for (std::size_t index = 0; index < keys.size(); ++index) {
        // Key::None counts as a keyboard key here, so a free place becomes an entry too. The keys
        // MouseLeft, W, None give two entries, with the indices 1 and 2 in the action.
        if (!IsOnKeyboard(keys[index])) continue;
        // The id is the list's size before the entry is added, hence its index. Both lists must
        // grow together, since an id looks up either.
        _entries.push_back({int(_entries.size()), action.id, pole, keys[index]});
        _origins.push_back({&action, index, keys[index]});
    }
}

const InputMap::Entry* InputMap::FindEntry(int actionId, Pole pole, int place) const {
    // The place counts down only on a match, because && stops at the first false. Place 1 thus
    // passes over one matching entry and returns the second.
    for (const Entry& entry : _entries)
        if (entry.actionId == actionId && entry.pole == pole && place-- == 0) return &entry;
    return nullptr;
}

void InputMap::ReplaceKey(int entryId, Key key) {
    Entry& entry = _entries.at(std::size_t(entryId));
    const Origin& origin = _origins.at(std::size_t(entryId));
    // InputPlayer reads the action's list and not the entries, so a key written only to the entry
    // would have no effect.
    entry.key = origin.action->KeysOf(entry.pole).at(origin.index) = key;
}

void InputMap::LoadDefaults() {
    for (const Entry& entry : _entries) ReplaceKey(entry.id, _origins[std::size_t(entry.id)].defaultKey);
}

std::string InputMap::ToXml() const {
    FlatXml xml{MAP_TAG};
    for (const Entry& entry : _entries)
        xml.children.push_back({ENTRY_TAG,
                                {{"action", std::to_string(entry.actionId)},
                                 {"pole", std::string(NameOf(entry.pole))},
                                 {"key", std::string(NameOf(entry.key))}}});
    return xml.ToText();
}

/// Entries are matched by action and order, so that a text outlives a version that adds or drops actions.
bool InputMap::ImportXml(std::string_view text) {
    LoadDefaults();
    const std::optional<FlatXml> xml = FlatXml::Parse(text);
    if (!xml || xml->name != MAP_TAG) return false;

    // Counts the stored entries seen so far for each action and pole. The second one for the same
    // pair gets place 1 and so sets that action's second key; one without a counterpart is
    // skipped.
    std::map<std::pair<int, Pole>, int> places;
    for (const FlatXml& stored : xml->children) {
        const std::optional<int> action = ParseInteger(stored["action"]);
        const std::optional<Pole> pole = FromName<Pole>(stored["pole"]);
        const std::optional<Key> key = FromName<Key>(stored["key"]);
        if (!action || !pole || !key || !IsOnKeyboard(*key)) {
            // Earlier entries of the text may already be applied, so the defaults are restored
            // once more.
            LoadDefaults();
            return false;
        }
        if (const Entry* entry = FindEntry(*action, *pole, places[{*action, *pole}]++)) ReplaceKey(entry->id, *key);
    }
    return true;
}

std::optional<Key> KeyboardKeyOf(std::string_view action, Pole pole) {
    for (InputAction* each : Scenes::Current().FindAll<InputAction>()) {
        // Several actions may share the name; one without a keyboard key lets the search go on to
        // the next.
        if (each->Name() != action) continue;
        for (Key key : each->KeysOf(pole))
            if (key != Key::None && IsOnKeyboard(key)) return key;
    }
    return std::nullopt;
}

}  // namespace engine
