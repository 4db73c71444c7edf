/*
 * Keeps the current tactics of a deathmatch bot and passes incoming fire on to them. The tactics
 * and the temper both point back to the selection, through which they can reach ChangeState. The
 * tactics classes differ only in their type and inherit a handler that throws.
 */
#pragma once

#include <memory>

#include "game/features/battle/bots/v2/AiInterfaces.h"

namespace BotsV2 {

// Needed ahead of its definition, because TacticsDM refers to the selection while the selection
// holds an IdleTacticsDM by value.
class TacticsSelectionDM;

/// What a deathmatch bot is busy with.
class TacticsDM {
public:
    explicit TacticsDM(TacticsSelectionDM& selection) : tacticsSelection(selection) {}
    virtual ~TacticsDM() = default;
    virtual void ProcessIncomingFire() { throw NotImplemented(); }

    // Being a reference, it ties the tactics to one selection for life.
    TacticsSelectionDM& tacticsSelection;
};

struct DeadReconTacticsDM : TacticsDM {
    using TacticsDM::TacticsDM;
};
struct GoingForBonusTacticsDM : TacticsDM {
    using TacticsDM::TacticsDM;
};
struct GoingForPositionTacticsDM : TacticsDM {
    using TacticsDM::TacticsDM;
};
struct GoingForVehicleTacticsDM : TacticsDM {
    using TacticsDM::TacticsDM;
};
struct IdleTacticsDM : TacticsDM {
    using TacticsDM::TacticsDM;
};
struct StandingTacticsDM : TacticsDM {
    using TacticsDM::TacticsDM;
};

/// The temper by which a kind of bot chooses its tactics.
struct TacticsSelectionStateDM {
    virtual ~TacticsSelectionStateDM() = default;

    // Null until a TacticsSelectionDM takes the state over, so it cannot be used while the state
    // is being constructed.
    TacticsSelectionDM* tacticsSelection = nullptr;
};

struct Agressor : TacticsSelectionStateDM {};
struct Fighter : TacticsSelectionStateDM {};
struct Target : TacticsSelectionStateDM {};

/// Holds a bot's current tactics, which begin as idle.
class TacticsSelectionDM {
public:
    explicit TacticsSelectionDM(std::unique_ptr<TacticsSelectionStateDM> state)
        : _tacticsSelectionStateDM(std::move(state)) {
        // The state must not be null, since it is written to here.
        _tacticsSelectionStateDM->tacticsSelection = this;
    }
    // A copied idle tactics would still refer to the original selection. Declaring this also
    // suppresses the implicit move constructor, which would have the same effect.
    TacticsSelectionDM(const TacticsSelectionDM&) = delete;

    const TacticsSelectionStateDM& State() const { return *_tacticsSelectionStateDM; }
    /// The tactics must outlive their turn.
    void ChangeState(TacticsDM& tactics) { _tactics = &tactics; }
    void ProcessIncomingFire() { _tactics->ProcessIncomingFire(); }

private:
    // The tactics only store the reference, which is why *this can be passed while the selection
    // is still being built.
    IdleTacticsDM _idleTactics{*this};
    TacticsDM* _tactics = &_idleTactics;
    std::unique_ptr<TacticsSelectionStateDM> _tacticsSelectionStateDM;
};

}  // namespace BotsV2
