#pragma once
#include "engine/Engine.h"

/// Draws more frames a second until the condition holds, for 2 s at most: for a start whose stages hand over from frame
/// to frame. After that time something slower holds it up, and the frames no longer matter.
engine::Flow HurryFramesUntil(std::function<bool()> condition);
