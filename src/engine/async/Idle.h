#pragma once

namespace engine {

/// Whether no request and no worker's job is `UnderWay`. Those that are `DelayedOnPurpose` do not count.
bool IsIdle();

}  // namespace engine
