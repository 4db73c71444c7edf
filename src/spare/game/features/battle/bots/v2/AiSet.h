#pragma once

#include "game/features/battle/bots/v2/DecisionMakingDm.h"

class BotSettings;

namespace BotsV2 {

/// What all bots of one game mode share.
struct GameAI {
    virtual ~GameAI() = default;
};
struct DeathmatchAI : GameAI {};
struct TeamDeathmatchAI : GameAI {};
struct TutorialAI : GameAI {};

enum class BotBehaviourDM { Target, Fighter, Agressor };

/// The whole mind of one bot. It is linked to a soldier's controls while it is in use.
class AiSet : public IAiContainer {
public:
    void LinkSystems(const Controls& controls) override { _controls = controls; }
    void Deactivate() override { _controls = {}; }

    IAiCommonEventsHandler* aiCommonEventsHandler = nullptr;

protected:
    AiSet() = default;

    Controls _controls;
};

class AiSetDM : public AiSet {
public:
    AiSetDM(DeathmatchAI& gameAi, BotBehaviourDM kind) : deathmatchAI(gameAi), decisionMakingDm(StateOf(kind)) {}

    DeathmatchAI& deathmatchAI;
    DecisionMakingDm decisionMakingDm;

private:
    static std::unique_ptr<TacticsSelectionStateDM> StateOf(BotBehaviourDM kind) {
        if (kind == BotBehaviourDM::Agressor) return std::make_unique<Agressor>();
        if (kind == BotBehaviourDM::Fighter) return std::make_unique<Fighter>();
        return std::make_unique<Target>();
    }
};

class AiSetTDM : public AiSet {};
class AiSetTutorial : public AiSet {};

/// A mind together with the settings of its kind.
class AiContainer : public IAiContainer {
public:
    AiContainer(const BotSettings& kindSettings, std::unique_ptr<AiSet> aiSet)
        : settings(kindSettings), _aiSet(std::move(aiSet)) {}

    void LinkSystems(const Controls& controls) override { _aiSet->LinkSystems(controls); }
    void Deactivate() override { _aiSet->Deactivate(); }

    const BotSettings& settings;

private:
    std::unique_ptr<AiSet> _aiSet;
};

}  // namespace BotsV2
