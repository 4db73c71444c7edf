#pragma once

namespace engine {

/// Marks an `UnderWay` operation that makes progress only when frames poll it. While one exists, frames do not stop to
/// wait for operations, which would then never end.
class Polled {
public:
    Polled();
    Polled(const Polled&) = delete;
    ~Polled();
};

}  // namespace engine
