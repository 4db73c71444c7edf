#pragma once

namespace engine {

/// For a LogTarget: whether the line that it receives comes from LogFailure, so that an exception has got as far as the
/// engine's frame loop.
bool IsLoggingFailure();

}  // namespace engine
