#pragma once
#include "engine/Engine.h"

/// Raises the frame rate until the condition holds, for 2 s at most. This shortens a start whose stages each wait for
/// the next frame; a longer delay has other causes, which more frames do not help.
engine::Flow HurryFramesUntil(std::function<bool()> condition);
