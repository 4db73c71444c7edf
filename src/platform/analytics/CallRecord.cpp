#include "platform/analytics/CallRecord.h"

#include "engine/Engine.h"
#include "engine/text/DateTime.h"

namespace platform {

using engine::Json;

CallRecord::CallRecord(std::string_view fileName) : _lines(engine::Runtime::Current().DataFolder() / fileName) {}

void CallRecord::Note(const char* call, Json::Map arguments) {
    _lines.Append([call, time = engine::Now(), arguments = std::move(arguments)] {
        Json line = Json::Object({{"time", engine::FormatDate(time, "yyyy-MM-ddTHH:mm:ss.fffZ")}, {"call", call}});
        for (const auto& [name, value] : arguments) line.Set(name, value);
        return line;
    });
}

}  // namespace platform
