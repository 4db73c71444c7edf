#pragma once
#include <string>
#include <string_view>

/// What a text shows, as opposed to what it holds.
namespace engine {

/// Leaves out what shows nothing or turns the direction of writing. The joiners and selectors inside an emoji stay.
std::u32string WithoutInvisible(std::u32string_view text);
/// The same text for all that look the same but for letter case: without invisible characters, and with one plain blank
/// for any others.
std::string LookOf(std::string_view text);

}  // namespace engine
