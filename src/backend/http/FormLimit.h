#pragma once
#include <algorithm>
#include <string_view>

namespace backend {

/// Whether a form is refused before it is decoded: its fields then take far more memory than two bytes each.
inline bool HasTooManyFields(std::string_view encodedForm) {
    constexpr int MAX_FIELDS = 1000;
    return std::ranges::count(encodedForm, '&') >= MAX_FIELDS;
}

}  // namespace backend
