/*
 * Turns a layout into JSON text and back, with an x, y and z under names such as "fire_pos" and
 * "fire_s". The player's layout and the designed one share this format and differ only in their
 * preference key. Read and Write must agree on names and suffixes, or stored layouts are refused.
 */
#include "game/features/settings/layout/ButtonSettingsJSON.h"

using engine::Json;
using engine::Preferences;

namespace {
constexpr double FARTHEST = 1e5;  // beyond any screen, and still exact in a float
using Vectors = decltype(ButtonSettingsJSON::positions);

// Stops at the first bad number and leaves the vectors partly filled, so on false the caller must
// discard them, as Parse does.
bool Read(const Json& record, const char* suffix, Vectors& vectors) {
    for (std::size_t index = 0; index < vectors.size(); ++index) {
        const Json& vector = record[std::string(ButtonSettingsJSON::BUTTONS[index]) + suffix];
        for (const auto& [axis, name] : {std::pair(0, "x"), {1, "y"}, {2, "z"}}) {
            const Json& number = vector[std::string_view(name)];
            // The comparison is negated so that NaN, which fails any comparison, is refused along
            // with numbers such as -200000.
            if (!number.IsNumber() || !(std::abs(number.AsDouble()) <= FARTHEST)) return false;
            vectors[index][axis] = float(number.AsDouble());
        }
    }
    return true;
}

void Write(Json& record, const char* suffix, const Vectors& vectors) {
    for (std::size_t index = 0; index < vectors.size(); ++index) {
        const glm::vec3& vector = vectors[index];
        record.Set(std::string(ButtonSettingsJSON::BUTTONS[index]) + suffix,
                   Json::Object({{"x", vector.x}, {"y", vector.y}, {"z", vector.z}}));
    }
}
}  // namespace

std::optional<ButtonSettingsJSON> ButtonSettingsJSON::Parse(std::string_view text) {
    const std::optional<Json> record = Json::TryParse(text);
    ButtonSettingsJSON layout;
    // The order matters: the record is read only once the text is known to have parsed.
    if (!record || !Read(*record, "_pos", layout.positions) || !Read(*record, "_s", layout.scales)) return std::nullopt;
    return layout;
}

std::optional<ButtonSettingsJSON> ButtonSettingsJSON::FromJson() {
    return Parse(Preferences::Current().GetString(BTN_SETTINGS));
}

std::optional<ButtonSettingsJSON> ButtonSettingsJSON::DefaultSettings() {
    return Parse(Preferences::Current().GetString(DEF_BTN_SETTINGS));
}

void ButtonSettingsJSON::ToJSON(bool isDefault) const {
    Json record = Json::Object();
    Write(record, "_pos", positions);
    Write(record, "_s", scales);
    // Only sets the text; HideWithSave calls Save on the preferences after storing the player's
    // layout.
    Preferences::Current().SetString(isDefault ? DEF_BTN_SETTINGS : BTN_SETTINGS, record.ToText());
}
