#pragma once
#include <filesystem>

#include "platform/Device.h"

namespace platform {

/// Asks Linux, through the files below the root, about the machine. Facts that Linux does not provide keep their
/// defaults.
DeviceFacts ReadMachineFacts(const std::filesystem::path& root = "/");

}  // namespace platform
