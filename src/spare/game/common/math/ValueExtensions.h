#pragma once
#include <vector>

#include "engine/text/Culture.h"

/// Tools for whole numbers.
namespace MathExtensions {

/// Wraps an index: any value beyond one end becomes the other end. This is not a modulo.
inline int Repeat(int value, int minimum, int maximum) {
    if (value > maximum) return minimum;
    return value < minimum ? maximum : value;
}

}  // namespace MathExtensions

/// Tools for lists.
namespace NV::Extensions::ArrayExtensions {

/// The elements from an index on; none if there are no such.
template <class T> std::optional<std::vector<T>> Trim(const std::vector<T>& items, std::size_t start) {
    if (start >= items.size()) return std::nullopt;
    return std::vector<T>(items.begin() + start, items.end());
}

}  // namespace NV::Extensions::ArrayExtensions

/// Tools for dates.
namespace MissingExtensions {

/// Formats a date as "12/26/2026".
inline std::string ToShortDateString(engine::LocalTime date) { return engine::Culture().FormatShortDate(date); }

}  // namespace MissingExtensions
