#pragma once
#include "game/features/hangar/tutorial/Tutorial.h"

/// Points at the pattern shop's tile, if the player has no pattern and can pay for one.
class GoToPatternShopTutorial : public Tutorial {
public:
    /// Whether the pattern that the shop shows can be bought.
    static inline engine::PerRun<bool> CanBuySelectedCamouflage;
    /// The pattern that the tutorial suggests.
    static inline engine::PerRun<int> NeededPatternCellId;

    GoToPatternShopTutorial() { SetParams(TutorialPages::MainMenu, Tutorials::buyCamouflage); }
    bool IsActive() override;

protected:
    /// Marks the tutorial as accomplished if the player already has a pattern, since the save after its purchase may
    /// have failed.
    void Init() override;
    void InstantiateTutorialParts() override;
    /// The tile's arrow would lie over the soldier's name.
    Hides HiddenElements() const override { return Hides::ScoresAndUnitName; }
    std::optional<VoiceEventKey> Voice() const override { return VoiceEventKey::BuyCamouflageLesson; }

    /// The lesson is on, and the player has no pattern but can pay for one.
    bool IsPatternWanted();
    bool HasCamouflage() const;
    /// Also makes the cheapest affordable pattern the suggested one; silver goes before gold.
    bool HasEnoughMoneyToBuyCamouflage() const;
};

/// Points at the pattern shop's rent button.
class BuyPatternTutorial : public GoToPatternShopTutorial {
public:
    static inline engine::Ref<BuyPatternTutorial> Instance;

    BuyPatternTutorial() { SetParams(TutorialPages::PatternShop, Tutorials::buyCamouflage); }
    bool IsActive() override;

protected:
    void OnInjected() override { Instance = this; }
    void DoMessageBrokerSubscriptions() override;
    void InstantiateTutorialParts() override;
    Hides HiddenElements() const override { return Hides::Nothing; }
    std::optional<VoiceEventKey> Voice() const override { return std::nullopt; }
};

/// Points at the battle button once a pattern has been bought.
class GoToBattleAfterBuyingCamoTutorial : public GoToPatternShopTutorial {
public:
    bool IsActive() override { return IsJustFinished() && HasCamouflage(); }

protected:
    void InstantiateTutorialParts() override;
    Hides HiddenElements() const override { return Hides::RightPanel; }
    std::optional<VoiceEventKey> Voice() const override { return std::nullopt; }
    void CamouflageBoughtMessageHandler() override;
};
