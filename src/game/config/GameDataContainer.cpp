#include "game/config/GameDataContainer.h"

#include "game/config/sections/game/BotSettingsGroup.h"
#include "game/config/sections/game/DonateCatalogGroup.h"
#include "game/config/sections/game/GameDataGroup.h"

namespace Novaru::Core::Engine {

template <class... Sections> void GameDataContainer::Add() {
    const auto add = [this]<class T>(std::unique_ptr<T> section) {
        _sectionsByType[engine::IdOf<T, "">()] = section.get();
        _dataItemsList.push_back(std::move(section));
    };
    (add(std::make_unique<Sections>()), ...);
}

GameDataContainer::GameDataContainer() { Add<GameDataGroup, DonateCatalogGroup, BotSettingsGroup>(); }

engine::Task<bool> GameDataContainer::LoadServerOptions(JsonPrefs options, engine::CancelToken token) {
    // Handed to the coroutine itself, the token would break off the section that is being read.
    return LoadEach(std::move(options), [token] { return token.IsCancelled(); });
}

engine::Task<bool> GameDataContainer::LoadEach(JsonPrefs options, std::function<bool()> isCancelled) {
    bool isComplete = true;
    for (const auto& section : _dataItemsList) {
        if (isCancelled()) co_return false;
        isComplete &= co_await section->TryTakePrefs_Async(options);
    }
    co_return isComplete;
}

}  // namespace Novaru::Core::Engine
