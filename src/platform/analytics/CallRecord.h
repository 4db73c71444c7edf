#pragma once
#include "platform/JsonLines.h"

namespace platform {

/// Records the calls of a stand-in in a file of the data folder, in place of sending them.
class CallRecord {
public:
    explicit CallRecord(std::string_view fileName);
    void Note(const char* call, engine::Json::Map arguments = {});
    /// Writes what is still waiting, and ends the record.
    void Finish() { _lines.Finish(); }

private:
    JsonLines _lines;
};

}  // namespace platform
