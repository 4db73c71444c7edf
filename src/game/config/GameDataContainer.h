#pragma once
#include "game/config/GameDataItem.h"

namespace Novaru::Core::Engine {

class BotSettingsGroup;
class DonateCatalogGroup;
class GameDataGroup;

/// One typed object for each section of the options. A load refills them in place: a reference holds for the run.
class GameDataContainer : public engine::Service {
public:
    GameDataContainer();

    /// Reads the sections one after another from a reader that stands at "options". True when none is missed; false
    /// also when the token cancels between two. A section that throws ends the load with its failure.
    engine::Task<bool> LoadServerOptions(JsonPrefs options, engine::CancelToken token = {});
    /// In the order in which they are read.
    const std::vector<std::unique_ptr<GameDataItem>>& DataItemsList() const { return _dataItemsList; }

    GameDataGroup& GameData() const { return Section<GameDataGroup>(); }
    DonateCatalogGroup& DonateCatalog() const { return Section<DonateCatalogGroup>(); }
    BotSettingsGroup& BotSettings() const { return Section<BotSettingsGroup>(); }

private:
    template <class... Sections> void Add();
    template <class T> T& Section() const { return *static_cast<T*>(_sectionsByType.at(engine::IdOf<T, "">())); }
    engine::Task<bool> LoadEach(JsonPrefs options, std::function<bool()> isCancelled);

    std::vector<std::unique_ptr<GameDataItem>> _dataItemsList;
    std::unordered_map<engine::TypeId, void*> _sectionsByType;  // so that only who reads a section includes it
};

}  // namespace Novaru::Core::Engine
