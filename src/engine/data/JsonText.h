#pragma once
#include "engine/data/Json.h"

namespace engine {

/// An id or the like as text, since some servers send it as a number. Empty for null.
inline std::string TextOf(const Json& value) {
    return value.IsString() ? value.AsString() : value.IsNull() ? "" : value.ToText();
}

}  // namespace engine
