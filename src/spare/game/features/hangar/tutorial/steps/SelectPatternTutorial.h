/*
 * Declares the step of the camouflage lesson that runs on the pattern shop's page and adds only a
 * cell arrow, with no character, voice or hidden elements.
 */
#pragma once
#include "game/features/hangar/tutorial/steps/PatternSteps.h"

namespace Novaru::Global::Messages {
struct PatternSelectedMessage;
}

/// Points at the suggested pattern's cell while the one in view cannot be bought.
class SelectPatternTutorial : public GoToPatternShopTutorial {
public:
    SelectPatternTutorial() { SetParams(TutorialPages::PatternShop, Tutorials::buyCamouflage); }
    bool IsActive() override;

protected:
    void DoMessageBrokerSubscriptions() override;
    void InstantiateTutorialParts() override {}
    Hides HiddenElements() const override { return Hides::Nothing; }
    std::optional<VoiceEventKey> Voice() const override { return std::nullopt; }

private:
    void OnShopFilled();
    void OnPatternSelected(const Novaru::Global::Messages::PatternSelectedMessage& message);

    // The id from the latest selection message; 0 until the first one arrives.
    int _selectedPatternCellId = 0;
};
