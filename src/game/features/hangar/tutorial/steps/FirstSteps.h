#pragma once
#include "game/features/hangar/tutorial/Tutorial.h"

/// Asks for a name on the page "EnterName", and closes once the player has given one or has put that off.
class EnterNameTutorial : public Tutorial {
public:
    EnterNameTutorial() { SetParams(TutorialPages::EnterName, Tutorials::enterName); }
    bool IsActive() override { return Tutorial::IsActive() && !IsNameSettled(); }

protected:
    void DoMessageBrokerSubscriptions() override;
    void Init() override;
    void InstantiateTutorialParts() override;
    Hides HiddenElements() const override { return Hides::Scores; }
    std::optional<VoiceEventKey> Voice() const override { return VoiceEventKey::EnterNameLesson; }

private:
    bool IsNameSettled() const;
};

/// Points at the battle button, and closes when the player goes into a battle.
class GoToBattleTutorial : public Tutorial {
public:
    GoToBattleTutorial() { SetParams(TutorialPages::MainMenu, Tutorials::goToBattle); }

protected:
    void DoMessageBrokerSubscriptions() override;
    void InstantiateTutorialParts() override;
    Hides HiddenElements() const override { return Hides::ScoresAndRightPanel; }
    std::optional<VoiceEventKey> Voice() const override { return VoiceEventKey::GoToBattleLesson; }
};
