#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

/// The facade through which the rest of the game uses squads.
class SquadFacade : public engine::Component {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<SquadFacade> Instance;

    /// Applies the squad data of a profile update. The invites are null if the update has none.
    virtual void HandleProfileInfoChanges(const engine::Json& platoons, bool areSquadsEnabled,
                                          const engine::Json& invites) = 0;
    virtual bool IsInSquad() const = 0;
    /// Whether a squad may be created: false for a few seconds after the last one was.
    virtual bool ReadyToCreate() const = 0;
    virtual void CreateSquad() = 0;

protected:
    void OnWake() override;

private:
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
};
