#pragma once
#include <string_view>
#include <vector>

namespace engine {

/// For each character of a Japanese text, whether a phrase begins with it: Japanese has no blanks between its words,
/// and a line reads best if it ends with a phrase.
std::vector<bool> PhraseStarts(std::u32string_view text);

}  // namespace engine
