#pragma once
#include "engine/Engine.h"

/// The local server's options, joined as it sends them.
inline engine::Json ServerOptions() {
    engine::Json options = engine::Json::Object();
    for (const auto& file : std::filesystem::directory_iterator(engine::Resources::FindFolder() / "server/options"))
        options.Set(file.path().stem(), engine::Json::Parse(*engine::ReadFile(file.path())));
    return options;
}
