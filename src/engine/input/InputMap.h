#pragma once
#include "engine/Engine.h"
#include "engine/input/Key.h"

namespace engine {

class Input;

/// The direction in which a key drives its action.
NAMED_ENUM(Pole, int, Positive, Negative)

/// The keys, axes and controls that drive one action, which has the name of its object. A key "None" keeps a place free
/// for the player's choice.
class InputAction final : public Component {
public:
    std::vector<Key>& KeysOf(Pole pole) { return pole == Pole::Positive ? keys : negativeKeys; }

    int id = 0;  // its id in stored maps
    std::vector<Key> keys, negativeKeys;
    std::vector<Axis> axes;
    std::vector<std::string> elements;  // of custom controllers
};

/// How strongly the axes of mouse and gamepad drive the actions of the maps that name it.
class InputBehavior final : public Component {
public:
    float ScaleOf(Axis axis) const { return ControllerOf(axis) == ControllerType::Mouse ? mouseScale : gamepadScale; }
    std::string ToXml() const;
    /// A damaged text changes nothing, and gives false.
    bool ImportXml(std::string_view text);

    int id = 0;
    float mouseScale = 1, gamepadScale = 1;
};

/// A group of actions, which are the objects below it. They work only while it is enabled. Its object's name is its
/// category.
class InputMap final : public Component {
public:
    /// One key of the keyboard in one action. The buttons of mouse and gamepad are no entries, and never change.
    struct Entry {
        int id = 0, actionId = 0;
        Pole pole = Pole::Positive;
        Key key = Key::None;
    };

    /// In the order of the actions; an entry's id is its index.
    const std::vector<Entry>& Entries() const { return _entries; }
    /// The first (0) or a later entry of an action in one direction; null if there are fewer.
    const Entry* FindEntry(int actionId, Pole pole, int place) const;
    void ReplaceKey(int entryId, Key key);
    /// Brings back the keys of the scene text.
    void LoadDefaults();

    std::string ToXml() const;
    /// Sets the keys that the text names, and the default ones elsewhere. A damaged text gives the defaults, and false.
    bool ImportXml(std::string_view text);

    int categoryId = 0, layoutId = 0;
    bool isUserAssignable = false;
    OptionalRef<InputBehavior> behavior;

protected:
    void OnWake() override;

private:
    /// Where an entry's key stands in its action.
    struct Origin {
        Ref<InputAction> action;
        std::size_t index;
        Key defaultKey;
    };
    void AddEntries(InputAction& action, Pole pole);

    Inject<Input> _input;
    std::vector<Entry> _entries;
    std::vector<Origin> _origins;
};

/// The first key of the keyboard that drives the action now in this direction; none if there is none.
std::optional<Key> KeyboardKeyOf(std::string_view action, Pole pole = Pole::Positive);

}  // namespace engine
