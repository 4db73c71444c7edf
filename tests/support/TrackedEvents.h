#pragma once
#include "engine/text/Strings.h"
#include "support/Stage.h"

/// What the attribution service was told so far, as "af_vehicle_bought af_vehicle_id=2".
inline std::vector<std::string> TrackedEvents(const LogRecord& record) {
    std::vector<std::string> events;
    for (const std::string& line : record.log) {
        const auto start = line.find("TrackRichEvent, "), values = line.find("\neventValues = ");
        if (start == line.npos || values == line.npos) continue;
        events.push_back(line.substr(start + 16, values - start - 16));
        const engine::Json object = engine::Json::Parse(line.substr(values + 15));
        for (const auto& [name, value] : object.Members())
            events.back() += fmt::format(" {}={}", name, value.AsString());
    }
    return events;
}
