#pragma once
#include <string_view>

/// Puts a finger down on the middle of a visible object of that name, and lifts it in the next frame. False if there is
/// none, or if the finger would meet something else there, or nothing.
bool TryToTap(std::string_view name);
