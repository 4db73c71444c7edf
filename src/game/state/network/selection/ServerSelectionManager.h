#pragma once
#include "game/common/async/DisposableWithCts.h"
#include "game/state/network/Services.h"

namespace Novaru::Core::Network {

/// The third start-up stage: selects a server automatically, or lets the player choose if that fails.
class ServerSelectionManager : public DisposableWithCts {
public:
    /// What the sequence tries next. It only moves forward, also from one run of the sequence to the next.
    enum class Stage { NewPlayer, Home, HomeMigration, LastServer, LastServerMigration, Manual };

    engine::Flow ServerSelectionSequence();

protected:
    void OnInjected() override;

private:
    void ManualServerSelection();
    engine::Task<bool> IsWelcome();

    // Each of these returns true if it has started to set a server.
    engine::Task<bool> RunStages(engine::CancelToken token);
    engine::Task<bool> RunStage(engine::CancelToken token);
    engine::Task<bool> TryAutoServerSelection(engine::CancelToken token);
    bool TryToSelectHomeServer();
    engine::Task<bool> TryToMigrateToHomeServerReplacer(engine::CancelToken token);
    bool TryToReturnOnLastServer();
    engine::Task<bool> TryToMigrateOnLastServerReplacement(engine::CancelToken token);

    bool IsNewPlayer() const;
    bool HasSelectableHomeServer() const;

    engine::Inject<AppInitial> _appInitial;
    engine::Inject<ServerSelectionService> _serverSelectionService;
    Stage _stage = Stage::NewPlayer;
    engine::CancelSource _sequenceCts;
    engine::CancelSource _updateServersCts;
};

}  // namespace Novaru::Core::Network
