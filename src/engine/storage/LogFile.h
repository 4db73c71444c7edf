#pragma once
#include "engine/core/Log.h"
#include "engine/core/LogStream.h"
#include "engine/storage/Files.h"

namespace engine {

/// Writes the log to a file, each line with its time and severity. The file of the run before is kept beside it.
class LogFile {
public:
    explicit LogFile(const Path& path);

private:
    LogStream _stream;
    LogTarget _target;
};

}  // namespace engine
