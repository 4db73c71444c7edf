#pragma once
#include "game/features/hangar/tutorial/Tutorial.h"

namespace Novaru::Global::Messages {
struct UnitSelectedMessage;
}

/// Points at the unit shop's tile, if the player has one unit and can pay for a second.
class GoToVehicleShopTutorial : public Tutorial {
public:
    /// The unit that the tutorial suggests.
    static inline engine::PerRun<int> NeededShopVehicleCellId;
    static inline engine::PerRun<bool> HasEnoughMoneyToBuyVehicle;

    GoToVehicleShopTutorial() { SetParams(TutorialPages::MainMenu, Tutorials::buyVehicle); }
    bool IsActive() override { return IsAffordable() && !HasOtherVehicles(); }

protected:
    void Init() override;
    void InstantiateTutorialParts() override;
    void ProfileInfoLoadedFromServerMessageHandler() override;
    std::optional<VoiceEventKey> Voice() const override { return VoiceEventKey::BuyNewVehicleLesson; }

    /// Whether the step's tutorial and page are the current ones, and the player can pay.
    bool IsAffordable() { return Tutorial::IsActive() && *HasEnoughMoneyToBuyVehicle; }
    bool HasOtherVehicles() const;
    void OnUnitSelected(const Novaru::Global::Messages::UnitSelectedMessage& message);

    int _selectedVehicleCellId = 0;

private:
    void CheckMoney() const;
};

/// Points at the suggested unit's cell.
class SelectVehicleTutorial : public GoToVehicleShopTutorial {
public:
    SelectVehicleTutorial() { SetParams(TutorialPages::VehicleShopWindow, Tutorials::buyVehicle); }
    bool IsActive() override;

protected:
    void DoMessageBrokerSubscriptions() override;
    void InstantiateTutorialParts() override {}
    std::optional<VoiceEventKey> Voice() const override { return std::nullopt; }

private:
    void OnShopFilled();
    void OnUnitInstalled();

    bool _justInstalledVehicle = false;
};

/// Points at the buy button while the suggested unit is selected.
class BuyVehicleTutorial : public GoToVehicleShopTutorial {
public:
    static inline engine::Ref<BuyVehicleTutorial> Instance;

    BuyVehicleTutorial() { SetParams(TutorialPages::VehicleShopWindow, Tutorials::buyVehicle); }
    bool IsActive() override { return IsAffordable() && _selectedVehicleCellId == *NeededShopVehicleCellId; }

protected:
    void OnInjected() override { Instance = this; }
    void DoMessageBrokerSubscriptions() override;
    void InstantiateTutorialParts() override;
    std::optional<VoiceEventKey> Voice() const override { return std::nullopt; }

private:
    static float GetYPosCorrection() { return 50; }
};

/// Points at the battle button once a unit has been bought.
class GoToBattleAfterBuyingVehicleTutorial : public GoToVehicleShopTutorial {
public:
    bool IsActive() override { return IsJustFinished() && HasOtherVehicles(); }

protected:
    void InstantiateTutorialParts() override;
    Hides HiddenElements() const override { return Hides::RightPanel; }
    std::optional<VoiceEventKey> Voice() const override { return std::nullopt; }
};
