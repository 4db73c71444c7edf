/*
 * Stacks the layers of a deathmatch bot's decisions: the top holds the priority selection, which
 * in turn owns the tactics selection. Execute goes to one of two status objects, and SetIdle and
 * SetFreeWill switch between them by changing a pointer. Both statuses refer to the same tactics
 * selection.
 */
#pragma once

#include "game/features/battle/bots/v2/TacticsSelectionDM.h"

namespace BotsV2 {

class PrioritySelectionStatusDM {
public:
    explicit PrioritySelectionStatusDM(TacticsSelectionDM& selection) : tacticsSelection(selection) {}
    virtual ~PrioritySelectionStatusDM() = default;
    // Neither of the two statuses overrides this, so Execute throws in both.
    virtual void Execute() { throw NotImplemented(); }

    TacticsSelectionDM& tacticsSelection;
};

struct FreewillPrioritySelectionDM : PrioritySelectionStatusDM {
    using PrioritySelectionStatusDM::PrioritySelectionStatusDM;
};
struct IdlePrioritySelectionDM : PrioritySelectionStatusDM {
    using PrioritySelectionStatusDM::PrioritySelectionStatusDM;
};

/// Whether a bot idles, as he does at first, or acts by his own will.
class PrioritySelectionDM {
public:
    explicit PrioritySelectionDM(std::unique_ptr<TacticsSelectionStateDM> state)
        : _tacticsSelectionDM(std::move(state)) {}

    TacticsSelectionDM& TacticsSelection() { return _tacticsSelectionDM; }
    void SetIdle() { _prioritySelectionStatusDM = &_idleStatus; }
    void SetFreeWill() { _prioritySelectionStatusDM = &_freewillStatus; }
    void Execute() { _prioritySelectionStatusDM->Execute(); }

private:
    // Must stay above the statuses. Members are built in the order of their declaration and
    // destroyed in reverse, so the selection exists before they refer to it and outlasts them.
    TacticsSelectionDM _tacticsSelectionDM;
    FreewillPrioritySelectionDM _freewillStatus{_tacticsSelectionDM};
    IdlePrioritySelectionDM _idleStatus{_tacticsSelectionDM};
    // Points into this same object, so a copy would still aim at the original. The tactics
    // selection cannot be copied, which rules that out for this class too.
    PrioritySelectionStatusDM* _prioritySelectionStatusDM = &_idleStatus;
};

/// The uppermost layer of a deathmatch bot's decisions.
struct DecisionMakingDm {
    explicit DecisionMakingDm(std::unique_ptr<TacticsSelectionStateDM> state) : prioritySelection(std::move(state)) {}

    void Idle() {}
    void FreeWill() {}

    PrioritySelectionDM prioritySelection;
};

}  // namespace BotsV2
