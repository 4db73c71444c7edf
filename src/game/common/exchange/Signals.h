#pragma once
#include <string>

#include "game/common/exchange/AnalyticsItemParameters.h"

/// The server has closed the battle that was being reported.
struct SignalResponseBattleClosed {};

/// The realtime service was asked for a battle's room.
struct BattleJoinedSignal {
    bool IsTutorialBattle;
};

/// A battle is being left by force.
struct BattleLeftSignal {
    std::string Cause;
    int ExitState;
};

/// The server has confirmed that the terms of use are accepted.
struct EulaAcceptedSignal {};

/// The server has confirmed a new nickname.
struct NickNameChangedSignal {};

/// The player has skipped the battle tutorial.
struct BattleTutorialSkippedSignal {};

/// The first nickname was entered, or put off.
struct EnterNickNameTutorialCompletedSignal {
    bool NickNameEntered;
};

/// A lesson of the battle tutorial is over.
struct BattleTutorialStepCompletedSignal {
    int TutorialId;
};

/// A step of the hangar's tutorial is over.
struct HangarTutorialStepCompletedSignal {
    int TutorialId;
};

/// The hangar shows another page.
struct PageChangedSignal {
    std::string PrevPage, CurPage;
};

/// The base of the camouflage, decal and unit purchase signals; it is never fired itself.
struct ProductBoughtSignal {
    int ProductId;
};

/// A camouflage pattern was rented.
struct CamouflageBoughtSignal : ProductBoughtSignal {
    int DiscountValue;
};

/// A decal was rented.
struct DecalBoughtSignal : ProductBoughtSignal {
    int DiscountValue;
};

/// A unit was bought.
struct VehicleBoughtSignal : ProductBoughtSignal {
    int DiscountValue;
};

/// A module was bought.
struct ModuleBoughtSignal {
    std::string ModuleType;
    int UpgradeLevel;
};

/// A module was delivered.
struct ModuleDeliveredSignal : ModuleBoughtSignal {};

/// A game server was chosen.
struct ServerChoosedSignal {};

/// The server has validated a purchase in the store.
struct InAppPuchasedSignal {
    ::AnalyticsItemParameters AnalyticsItemParameters;
};

/// A module is being delivered, which an advertisement can speed up.
struct AdvertisementModuleBoughtSignal {};
