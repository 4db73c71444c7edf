#pragma once
#include "engine/scene/Component.h"

namespace ui {

/// Beside a `TextInput`: makes it show a dot for each character, as for a password.
class SecretInput : public engine::Component {};

}  // namespace ui
