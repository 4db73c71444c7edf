#pragma once

namespace engine {

/// Held besides `UnderWay` by what only goes on when frames poll it, so that no frame stands still for its end.
class Polled {
public:
    Polled();
    Polled(const Polled&) = delete;
    ~Polled();
};

}  // namespace engine
