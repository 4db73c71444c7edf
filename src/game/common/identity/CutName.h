#pragma once
#include <cstddef>
#include <string>
#include <string_view>

/// Puts a name that others have chosen, such as that of a player, a clan or a place, on one line, and cuts it after
/// this number of letters with an ellipsis. What shows nothing, or turns the direction of writing, is left out. Names
/// from the network pass through it where they are read.
std::string CutName(std::string_view name, std::size_t letters = 32);
