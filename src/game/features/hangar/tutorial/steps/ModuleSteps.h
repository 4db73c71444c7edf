#pragma once
#include "game/features/hangar/tutorial/Tutorial.h"

/// Points at the armory's tile until the first module has been delivered.
class GoToModuleShopTutorial : public Tutorial {
public:
    GoToModuleShopTutorial() { SetParams(TutorialPages::MainMenu, Tutorials::vehicleUpgrade); }

protected:
    void DoMessageBrokerSubscriptions() override;
    /// Marks the tutorial as accomplished if a module was delivered while the game was closed.
    void Init() override;
    void InstantiateTutorialParts() override;
    Hides HiddenElements() const override { return Hides::Scores; }
    std::optional<VoiceEventKey> Voice() const override { return VoiceEventKey::VehicleUpgradeLesson; }
    virtual void ModuleBoughtMessageHandler() { Refresh(); }

    bool HasUpgradedModule() const;
};

/// Points at the armory's buy button.
class BuyModuleUpgradeTutorial : public GoToModuleShopTutorial {
public:
    static inline engine::Ref<BuyModuleUpgradeTutorial> Instance;

    BuyModuleUpgradeTutorial() { SetParams(TutorialPages::Armory, Tutorials::vehicleUpgrade); }

protected:
    void OnInjected() override { Instance = this; }
    void InstantiateTutorialParts() override;
    Hides HiddenElements() const override { return Hides::Nothing; }
    std::optional<VoiceEventKey> Voice() const override { return std::nullopt; }
};

/// Points at the battle button once the module has been delivered.
class GoToBattleAfterModuleUpgradeTutorial : public GoToModuleShopTutorial {
public:
    static inline engine::Ref<GoToBattleAfterModuleUpgradeTutorial> Instance;

    bool IsActive() override { return IsJustFinished() && HasUpgradedModule(); }

protected:
    void OnInjected() override { Instance = this; }
    void InstantiateTutorialParts() override;
    Hides HiddenElements() const override { return Hides::RightPanel; }
    std::optional<VoiceEventKey> Voice() const override { return std::nullopt; }
    void ModuleBoughtMessageHandler() override;
};
