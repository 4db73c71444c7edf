#pragma once
#include "game/features/hangar/tutorial/Tutorial.h"

/// Points at the back button of a shop in which the tutorial's purchase has just been made. Its page and its tutorial
/// come from SetParams.
class GoBackTutorial : public Tutorial {
public:
    bool IsActive() override;

protected:
    void OnFrame() override;
    void DoMessageBrokerSubscriptions() override;
    void InstantiateTutorialParts() override { AddBackArrow(); }

private:
    int _seenFinishedIndex = 0;
};
