#pragma once
#include "engine/core/Single.h"
#include "engine/data/Json.h"

namespace engine {

/// What differs from one deployment to the next: `assets/settings.json`, with whatever was laid over it.
class Settings : public Single<Settings> {
public:
    explicit Settings(Json builtIn) : _tree(std::move(builtIn)) {}
    /// `settings["network"]["salt"].AsString()`; null for what is not there.
    const Json& operator[](std::string_view section) const { return _tree[section]; }
    /// To be called before the services that read the settings are started.
    void LayOver(const Json& other) { _tree.Merge(other); }

private:
    Json _tree;
};

}  // namespace engine
