#pragma once
/// The engine's core, in the order in which to read it. All that builds on it includes this one, precompiled.
#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <numeric>
#include <optional>
#include <ranges>
#include <set>
#include <span>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <variant>
#include <vector>

// clang-format off
#include "engine/core/Ref.h"            // points at objects, which may be destroyed
#include "engine/core/Owned.h"          // owns one
#include "engine/core/Event.h"          // events, and callbacks that can be compared
#include "engine/core/Math.h"           // rounding, vectors, angles
#include "engine/data/Json.h"           // what servers say
#include "engine/services/Context.h"    // services and their injection
#include "engine/services/Factory.h"    // those that are made at run time
#include "engine/scene/SceneObject.h"   // the tree of objects and their components
#include "engine/scene/Registration.h"  // the COMPONENT line
#include "engine/scene/Template.h"      // stored trees
#include "engine/scene/Container.h"     // installers, and components as services
#include "engine/scene/Scenes.h"        // the scene that plays
#include "engine/async/Task.h"          // coroutines
#include "engine/scene/Routine.h"       // coroutines of a component
#include "engine/async/Waits.h"         // what coroutines can await
#include "engine/async/Worker.h"        // work on other threads
#include "engine/async/Stream.h"        // values that come over time
#include "engine/async/FrameLoop.h"     // runs the frames
#include "engine/runtime/Runtime.h"     // one run of the engine, with its resources, settings and preferences
// clang-format on
