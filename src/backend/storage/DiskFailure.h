#pragma once
#include <stdexcept>

namespace backend {

/// Thrown when the disk does not take or give what belongs to the database, most often because it is full.
struct DiskFailure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

}  // namespace backend
