#pragma once
#include "engine/Engine.h"

/// The lines of the log with their severities, for tests of those who write them.
class SeverityRecord {
public:
    using Line = std::pair<engine::Severity, std::string>;
    /// What was logged since the last call.
    std::vector<Line> Take() { return std::exchange(_lines, {}); }

private:
    std::vector<Line> _lines;
    engine::LogTarget _target{
        [this](std::string_view line, engine::Severity severity) { _lines.emplace_back(severity, line); }};
};
