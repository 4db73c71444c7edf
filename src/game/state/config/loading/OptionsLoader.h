#pragma once
#include "engine/Engine.h"
#include "game/state/network/Services.h"

class GameData;
class LoadDialogs;
class OptionsProcessor;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
class OptionsLoadRequestWrapper;
}  // namespace Novaru::Core::Network::ServerSystem

/// The last stage of the start-up: loads the options whenever a server has been chosen, one load at a time.
class OptionsLoader : public engine::Service {
public:
    /// Loads the options again while the game is running, and returns whether that succeeded. A failure leaves the game
    /// as it is.
    engine::Task<bool> Renew();
    /// Renews the options if their sale has ended, or if the player has changed to another account since.
    engine::Task<> RenewIfOutdated();
    /// Starts a load and cancels the running one, which then announces nothing.
    void OptionsLoadStateHandler();

protected:
    void Initialize() override;

private:
    engine::Flow ReceiveServerData_Async(engine::CancelToken token);

    engine::Inject<Novaru::Core::Network::AppInitial> _appInitial;
    engine::Inject<Novaru::Core::Network::ServerSelectionService> _serverSelection;
    engine::Inject<Novaru::Core::Network::ServerSystem::OptionsLoadRequestWrapper> _requestWrapper;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<OptionsProcessor> _processor;
    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<LoadDialogs> _dialogs;
    engine::CancelSource _ctsReceiveServerData;
    int _playerId = 0;                // whose options these are
    std::int64_t _lastEndedSale = 0;  // the end of the last sale after which they were renewed
};
