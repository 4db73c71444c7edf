#pragma once
#include "game/state/project/IGameScene.h"

/// The hangar as the profile and the player's units see it: its readiness, its timer and the way out of the game.
class IHangar : public IGameScene {
public:
    /// None outside the hangar.
    static inline engine::Ref<IHangar> Current;
    /// Raised once a second in the hangar, with GameData::CurrentTimeStamp. Each new hangar starts without subscribers.
    static inline engine::PerRun<engine::Event<double>> OnTimerTick;
    /// Makes the next hangar open on its main menu, not on the results of a battle.
    static inline engine::PerRun<bool> IsHangarReloadRequired;

    /// Whether the shops are loaded and the player's figures shown.
    virtual bool IsInitialized() const = 0;
    /// Quits as if the player had confirmed the question.
    virtual void QuitWithoutAsking() = 0;

protected:
    ~IHangar() = default;
};
