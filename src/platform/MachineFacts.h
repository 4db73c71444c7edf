#pragma once
#include <filesystem>

#include "platform/Device.h"

namespace platform {

/// Asks Linux, through the files below the root, about the machine. What it does not tell keeps its default.
DeviceFacts ReadMachineFacts(const std::filesystem::path& root = "/");

}  // namespace platform
