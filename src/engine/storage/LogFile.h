#pragma once
#include <fstream>

#include "engine/core/Log.h"
#include "engine/storage/Files.h"

namespace engine {

/// Writes the log to a file, each line with its time and severity. The file of the run before is kept beside it.
class LogFile {
public:
    explicit LogFile(const Path& path);

private:
    std::ofstream _file;
    LogTarget _target;
};

}  // namespace engine
