#pragma once

namespace engine {

/// Whether no request and no worker's job is `UnderWay`. One that is delayed on purpose does not count.
bool IsIdle();

}  // namespace engine
