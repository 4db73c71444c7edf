#pragma once
#include <functional>

#include "engine/Engine.h"

namespace engine {

using Words = std::vector<std::string_view>;

/// Hands over each row of the text of a model, a material or a sound; blank ones and those that begin with "#" are
/// skipped. What the reader throws is thrown on with the name and the line.
void ForEachRow(std::string_view name, std::string_view text, const std::function<void(const Words&)>& read);

/// A value, written as in a scene text. Throws if it is none.
template <class T> T ReadWord(std::string_view word) {
    T value{};
    if (!ReadText(value, word)) throw std::runtime_error(fmt::format("cannot read \"{}\"", word));
    return value;
}

}  // namespace engine
