#pragma once
#include "engine/Engine.h"
#include "game/state/network/Services.h"

class LoadDialogs;
class OptionsProcessor;
namespace Novaru::Core::Network::ServerSystem {
class OptionsLoadRequestWrapper;
}  // namespace Novaru::Core::Network::ServerSystem

/// The last stage of the start-up: loads the options whenever a server has been chosen, one load at a time.
class OptionsLoader : public engine::Service {
public:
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
    engine::Inject<LoadDialogs> _dialogs;
    engine::CancelSource _ctsReceiveServerData;
};
