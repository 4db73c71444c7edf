#pragma once
#include "game/state/project/IGameScene.h"

/// The hangar as the profile and the player's units see it: its readiness, its timer and the way out of the game.
class IHangar : public IGameScene {
public:
    /// None outside the hangar.
    static inline engine::Ref<IHangar> Current;
    /// Once a second while the hangar is open, with GameData::CurrentTimeStamp. Each hangar begins without listeners.
    static inline engine::PerRun<engine::Event<double>> OnTimerTick;
    /// The next hangar shall open on its main menu, not on the results of a battle.
    static inline engine::PerRun<bool> IsHangarReloadRequired;

    /// Whether the shops are loaded and the player's figures shown.
    virtual bool IsInitialized() const = 0;
    /// Quits as if the player had confirmed the question.
    virtual void QuitWithoutAsking() = 0;

protected:
    ~IHangar() = default;
};
