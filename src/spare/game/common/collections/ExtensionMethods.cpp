/*
 * Formats lists, JSON values, times and colors as text, and adds small helpers for rounding and
 * signed angles.
 */
#include "game/common/collections/ExtensionMethods.h"

#include "game/common/scene/MiscToolsCommon.h"

using engine::Json;

namespace NV::ExtensionMethods {
namespace {

constexpr int MINUTE = 60, HOUR = 3600;

std::string TextOf(const Json& value) {
    std::string text;
    // Null, or a value that does not convert to a string, is shown as its JSON text.
    return !value.IsNull() && ConvertJson(value, text) ? text : value.ToText();
}

}  // namespace

std::string Concat(const std::vector<std::string>& lines, std::size_t startIndex, int maxCount) {
    std::string text;
    // A negative maxCount sets no limit, as counting down from it does not meet 0. Each line gets
    // a break before it, even the first.
    for (std::size_t index = startIndex; index < lines.size() && maxCount-- != 0; ++index) text += "\n" + lines[index];
    return text;
}

std::string ToFullString(const Json::List& objects) {
    std::string text = "Objects:\n";
    for (const Json& object : objects)
        text += fmt::format("{}: {}\n", object.IsNull() ? "null type" : KindNameOf(object), TextOf(object));
    return text;
}

std::string ToStringFull(const Json& data) {
    if (!data.IsArray()) return TextOf(data);
    std::vector<std::string> texts;
    for (const Json& item : data.Items()) texts.push_back(TextOf(item));
    return engine::Join(texts, ", ");
}

std::string ToTime(int seconds) {
    // Hours appear only from 3600 seconds on: 3725 gives 01:02:05, but 125 gives 02:05.
    const std::string hours = seconds >= HOUR ? TimeFormat(seconds / HOUR) + ":" : "";
    return hours + TimeFormat(seconds % HOUR / MINUTE) + ":" + TimeFormat(seconds % MINUTE);
}

std::string TimeFormat(int value) { return (value <= 9 ? "0" : "") + std::to_string(value); }

std::string GetTimeString(engine::LocalTime time) { return engine::FormatDate(time, "HH:mm:ss"); }

float Round(float value, int power) {
    // A power of 2 turns 3.14159 into 314.159, then 314, then 3.14; a power of -1 rounds to tens.
    const float factor = std::pow(10.f, float(power));
    return engine::Round(value * factor) / factor;
}

std::string ToHex(const glm::vec4& color) {
    return fmt::format("#{:02X}{:02X}{:02X}", ToColor(color.r), ToColor(color.g), ToColor(color.b));
}

// Measured from the y axis, positive counterclockwise: (0, 1) gives 0 and (1, 0) gives -90.
float AngleSigned(const glm::vec2& vector) { return -glm::degrees(std::atan2(vector.x, vector.y)); }

float AngleSigned(const glm::vec3& from, const glm::vec3& to, const glm::vec3& normal) {
    return MiscToolsCommon::AngleSigned(from, to, normal);
}

}  // namespace NV::ExtensionMethods
