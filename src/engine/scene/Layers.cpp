#include "engine/scene/Layers.h"

namespace engine {

Layers::Layers(const Json& project) {
    for (auto& [name, number] : project["layers"].Members()) _names.at(std::size_t(number.AsInteger())) = name;
    for (const Json& tag : project["tags"].Items()) _tags.push_back(tag.AsString());
}

int Layers::Named(std::string_view name) {
    auto& names = Current()._names;
    auto found = std::ranges::find(names, name);
    return name.empty() || found == names.end() ? -1 : int(found - names.begin());
}

std::string_view Layers::NameOf(int layer) {
    if (layer < 0 || layer >= COUNT) return {};
    return Current()._names[std::size_t(layer)];
}

bool Layers::HasTag(std::string_view tag) { return std::ranges::count(Current()._tags, tag) > 0; }

}  // namespace engine
