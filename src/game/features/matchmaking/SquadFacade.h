#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

/// The way into squads for the rest of the game.
class SquadFacade : public engine::Component {
public:
    /// None outside the hangar.
    static inline engine::Ref<SquadFacade> Instance;

    /// Takes the squads' share of a change of the profile. The invites are null if it names none.
    virtual void HandleProfileInfoChanges(const engine::Json& platoons, bool areSquadsEnabled,
                                          const engine::Json& invites) = 0;
    virtual bool IsInSquad() const = 0;
    /// Not in the first seconds after the last squad was created.
    virtual bool ReadyToCreate() const = 0;
    virtual void CreateSquad() = 0;

protected:
    void OnWake() override;

private:
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
};
