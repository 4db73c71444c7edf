/*
 * Looks up outside services and their identifiers by linear search in the lists that the component
 * declares as its data. Both lookups share one helper, which logs a missing key and returns null.
 */
#include "game/state/project/ServiceSettings.h"

#include "game/common/logging/Log.h"

RECORD(ServiceSettings::Field, name, value);
RECORD(ServiceSettings::Service, name, fields);
COMPONENT(ServiceSettings, _services);

namespace {
/// Null, and logged, if no entry has the key.
auto* FindOrReport(auto& entries, auto key) {
    // Serves const and mutable lists alike. The result points into the list, so it is valid only
    // until entries are added or removed.
    auto found = std::ranges::find_if(entries, [key](auto& entry) { return entry.name == key; });
    if (found == entries.end())
        Novaru::Core::Analysis::Log::Error(fmt::format(
            "{} does not exist in the service settings. Set it on the ServiceSettings template.", engine::NameOf(key)));
    return found == entries.end() ? nullptr : &*found;
}
}  // namespace

ServiceSettings::Service* ServiceSettings::Item(ServiceSettingsKeys::Service service) {
    return FindOrReport(_services, service);
}

std::string ServiceSettings::Service::Item(ServiceSettingsKeys::Field field) const {
    const Field* found = FindOrReport(fields, field);
    return found ? found->value : "";
}

// Changes existing fields only and never adds one, so the field must already be in the list.
void ServiceSettings::Service::SetItem(ServiceSettingsKeys::Field field, std::string value) {
    auto found = std::ranges::find(fields, field, &Field::name);
    if (found == fields.end()) engine::ThrowMissing(engine::NameOf(field));
    found->value = std::move(value);
}
