/*
 * Keeps ready-made AI containers in first-in, first-out queues for reuse. Ownership moves with the
 * pointer: taking one removes it from the queue, and returning it puts it at the back. The
 * deathmatch pool fills its queue of agressors when it is created, while the lending methods of
 * the base throw.
 */
#pragma once

#include <queue>

#include "game/features/battle/bots/v2/AiSet.h"

namespace BotsV2 {

using PooledAi = std::unique_ptr<IAiContainer>;

class Pool {
public:
    /// The one that has waited longest; null if there is none.
    PooledAi GetObject() {
        if (_aiSetCollection.empty()) return nullptr;
        // The pointer must be moved out before the pop, which destroys the front element and would
        // delete the AI along with it.
        PooledAi oldest = std::move(_aiSetCollection.front());
        _aiSetCollection.pop();
        return oldest;
    }
    // The AI is stored as it comes, still linked if it was not deactivated. A null would later
    // come out looking like the answer of an empty pool, so none should be returned.
    void ReturnObject(PooledAi ai) { _aiSetCollection.push(std::move(ai)); }

private:
    std::queue<PooledAi> _aiSetCollection;
};

/// Lends out ready-made minds. No mode's pool does that yet.
class AiSetPool {
public:
    virtual ~AiSetPool() = default;

    virtual PooledAi GetTutorialPressetBot() { throw NotImplemented(); }
    virtual PooledAi GetFighterPressetBot() { throw NotImplemented(); }
    virtual PooledAi GetTargetPressetBot() { throw NotImplemented(); }
    virtual PooledAi GetAgressorPressetBot() { throw NotImplemented(); }
    virtual PooledAi GetPlayerPressetBot() { throw NotImplemented(); }
    virtual void ReturnTutorialPressetBot(PooledAi) { throw NotImplemented(); }
    virtual void ReturnFighterPressetBot(PooledAi) { throw NotImplemented(); }
    virtual void ReturnTargetPressetBot(PooledAi) { throw NotImplemented(); }
    virtual void ReturnAgressorPressetBot(PooledAi) { throw NotImplemented(); }
    virtual void ReturnPlayerPressetBot(PooledAi) { throw NotImplemented(); }

protected:
    AiSetPool() = default;
};

class AiSetPoolDM : public AiSetPool {
public:
    static constexpr int AGRESSORS = 9;

    // All nine AIs keep a reference to the same gameAi, which must live for as long as they use
    // it.
    explicit AiSetPoolDM(DeathmatchAI& gameAi) {
        for (int made = 0; made < AGRESSORS; ++made)
            agressors.ReturnObject(std::make_unique<AiSetDM>(gameAi, BotBehaviourDM::Agressor));
    }

    // Fighters and targets start empty, so GetObject gives null for them until something is
    // returned.
    Pool agressors, fighters, targets;
};

class AiSetPoolTutorial : public AiSetPool {};

}  // namespace BotsV2
