#pragma once
#include <string>
#include <vector>

/// A component that adds lines of its own to what the step `--read` prints, while its object is active.
class IStatusSource {
public:
    virtual ~IStatusSource() = default;
    /// Each line begins with its subject: "walker: x=0.0 z=15.6".
    virtual std::vector<std::string> StatusLines() const = 0;
};
