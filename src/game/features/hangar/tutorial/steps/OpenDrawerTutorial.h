#pragma once
#include "game/features/hangar/tutorial/Tutorial.h"

/// The guide's last tip, which belongs to none of the tutorials: points at the folded drawer until the player opens it.
class OpenDrawerTutorial : public Tutorial {
public:
    /// Notes on the device that a player has his lessons there, whom the tip then awaits at their end.
    static void Promise();
    static void Forget();
    /// Whether the tip is promised, and the player has never opened the drawer by himself.
    static bool IsDue();

    OpenDrawerTutorial() { SetParams(TutorialPages::MainMenu, Tutorials::buyVehicle); }
    bool IsActive() override { return IsPageActive() && IsDue(); }

protected:
    void OnFrame() override;
    void DoMessageBrokerSubscriptions() override;
    void InstantiateTutorialParts() override;
    Hides HiddenElements() const override { return Hides::Scores; }
};
