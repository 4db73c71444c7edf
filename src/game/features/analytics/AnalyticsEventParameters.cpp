/*
 * Puts together the text of one event parameter, and writes a whole event as a single line.
 */
#include "game/features/analytics/AnalyticsEventParameters.h"

AnalyticsEventParameters& AnalyticsEventParameters::Set(Place place, std::string text, Subject subject, const Id& id) {
    if (subject != Subject::None) text += EnumExtensions::ToFriendlyString(subject);
    if (id) text += " " + *id;
    // Replaces what the place held before, so the last call for a place wins.
    _aEParameters[place].param = std::move(text);
    return *this;
}

std::string AnalyticsEventParameters::ToString() const {
    std::string line;
    for (const AEParameter& parameter : _aEParameters)
        line += fmt::format("{}=\"{}\"; ", parameter.name, parameter.param);
    return line + fmt::format("{}=\"{}\"", VALUE_NAME, _value);
}
