#pragma once
#include "engine/Engine.h"
#include "engine/input/Key.h"

namespace engine {

/// What the player's keyboard layout prints on its letter and sign keys. A window fills it; a key that is not in it is
/// named as on an English keyboard.
inline PerRun<std::map<Key, std::string>> keyboardLayout;
/// The player has switched to another one.
inline PerRun<Event<>> onKeyboardLayoutChange;

/// The names in the player's language of keys such as the space bar. The game fills it; a key that is not in it has its
/// English name.
inline PerRun<std::map<Key, std::string>> translatedKeys;

/// The name under which a player knows a key: "W", "1", "Left Ctrl".
std::string KeyLabel(Key key);

}  // namespace engine
