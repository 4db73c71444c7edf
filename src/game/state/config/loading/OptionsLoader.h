#pragma once
#include "engine/Engine.h"
#include "game/state/network/Services.h"

class LegacyOptionsLoader;
class LoadDialogs;
class OptionsProcessor;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
class OptionsLoadRequestWrapper;
}  // namespace Novaru::Core::Network::ServerSystem

/// The last stage of the start-up: loads the options whenever a server has been chosen, one load at a time.
class OptionsLoader : public engine::Service {
public:
    /// Starts a load. One that is under way ends where it is, and announces nothing.
    void OptionsLoadStateHandler();

protected:
    void Initialize() override;

private:
    engine::Flow ReceiveServerData_Async(engine::CancelToken token);
    engine::Task<> ReceiveServerDataNew_Async(engine::CancelToken token);

    engine::Inject<Novaru::Core::Network::AppInitial> _appInitial;
    engine::Inject<Novaru::Core::Network::ServerSelectionService> _serverSelection;
    engine::InjectIfBound<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::InjectIfBound<Novaru::Core::Network::ServerSystem::OptionsLoadRequestWrapper> _requestWrapper;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<OptionsProcessor> _processor;
    engine::Inject<LegacyOptionsLoader> _legacyLoader;
    engine::Inject<LoadDialogs> _dialogs;
    engine::CancelSource _ctsReceiveServerData;
};
