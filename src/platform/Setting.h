#pragma once
#include "engine/Engine.h"

namespace platform {

/// Replaces a fact with the settings' value for it, if there is one. A value of the wrong kind is logged and ignored.
template <class T> void LayOver(T& fact, std::string_view section, std::string_view key) {
    if (!engine::Settings::IsThere()) return;
    const engine::Json& value = engine::Settings::Current()[section][key];
    if (value.IsNull()) return;
    try {
        if constexpr (engine::NamedEnum<T>) fact = engine::FromName<T>(value.AsString()).value();
        else if constexpr (std::same_as<T, std::string>) fact = value.AsString();
        else if constexpr (std::same_as<T, bool>) fact = value.AsBool();
        else fact = engine::ToInt<T>(value.AsDouble());
    } catch (const std::exception&) {
        engine::LogWarning("The setting {}.{} cannot be {}", section, key, value.ToText());
    }
}

}  // namespace platform
