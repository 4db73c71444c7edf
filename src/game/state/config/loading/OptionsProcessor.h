#pragma once
#include "engine/Engine.h"
#include "game/common/data/JsonPrefs.h"
#include "game/state/network/Services.h"

class GameData;
class LoadDialogs;
class OptionsReader;
namespace Novaru::Core::Engine {
class GameDataContainer;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// Applies an options answer from either loader: its critical part, the sections in phases, then the clock.
class OptionsProcessor : public engine::Service {
public:
    /// False when the server demands an update: then only the critical part is applied, and nothing is to be announced.
    engine::Task<bool> ProcessAnswer(JsonPrefs answer, engine::CancelToken token);
    /// Reads the options of a later answer into the running game, whose clock and session go on. False if some could
    /// not be read; those stay as they were.
    engine::Task<bool> RenewOptions(JsonPrefs answer, engine::CancelToken token);
    /// Whether the data that a start requires has been loaded: units and game modes.
    bool CheckCriticalDataLoaded() const;
    /// Announces that the options have been loaded.
    void AnnounceServerData();

private:
    engine::Task<> ProcessCriticalServerInfo(JsonPrefs answer, engine::CancelToken token);
    engine::Task<> ProcessServerOptionsParallel(JsonPrefs answer, engine::CancelToken token);
    engine::Task<> ProcessPhases(JsonPrefs options, engine::CancelToken token);
    engine::Task<> SafeProcessSection(engine::Task<> processor, std::string name);
    engine::Task<bool> FinalizeServerOptionsLoading(JsonPrefs options, engine::CancelToken token);
    void ReportSectionLoadError(const std::string& name, const std::exception& failure);

    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::Core::Engine::GameDataContainer> _container;
    engine::Inject<OptionsReader> _reader;
    engine::Inject<LoadDialogs> _dialogs;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::NetworkData> _networkData;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
};
