#pragma once
#include <variant>

#include "game/common/ads/AdsType.h"
#include "game/common/ads/GamePlacementID.h"

// All of these travel on the hangar's broker.

namespace Novaru::Hangar::Messages {

/// A button of the right panel was pressed.
struct RightPanelButtonsMessage {
    NAMED_ENUM_MEMBER(ButtonType, std::uint8_t, btnBaseKit, btnSale, btnChat, btnBuyVip, btnSocialLogin, btnMoreGames,
                      btnWheelOfFortune, btnSupport, btnDailyBonus, btnQuests)

    ButtonType Button;
};

/// A button of the module delivery box was pressed.
struct FromHangarDeliverBoxMessage {
    NAMED_ENUM_MEMBER(ButtonType, std::uint8_t, btnDeliver, btnDeliverFree)

    ButtonType Button;
};

/// A button of the page with the battle's results was pressed.
struct AfterBattleStatisticPageMessage {
    NAMED_ENUM_MEMBER(ButtonType, std::uint8_t, btnOkMain, btnBuyVip, btnShare, btnGetDoubleReward)

    ButtonType Button;
    bool PlayMoneySound;
};

/// A button of the statistics page was pressed.
struct FromStatisticsPageMessages {
    NAMED_ENUM_MEMBER(ButtonType, std::uint8_t, btnAchievements, btnRating, btnClans)

    ButtonType Button;
};

/// A button of the settings page was pressed.
struct HangarSettingsMessage {
    NAMED_ENUM_MEMBER(ButtonType, std::uint8_t, btnOpenAccountManagement, btnSocials)

    ButtonType Button;
};

/// Whether an advertisement is ready for a placement.
struct FromRewardedVideoControllerMessage {
    ::Novaru::Core::Enums::GamePlacementID GamePlacementID;
    ::Novaru::Core::Enums::AdsType AdsType;
    bool HasContent;
};

/// A test payload for the broker that holds an integer.
struct TestMessageBody00 {
    int TestInt;
};

/// A test payload for the broker that holds a flag.
struct TestMessageBody01 {
    bool TestBool;
};

/// A test payload for the broker that holds a fractional number.
struct TestMessageBody02 {
    double TestDouble;
};

/// What a TestMessage carries.
using ITestMessageBody = std::variant<TestMessageBody00, TestMessageBody01, TestMessageBody02>;

/// Lets a developer try the hangar's broker: its body is logged.
struct TestMessage {
    ITestMessageBody TestMessageBody;
};

}  // namespace Novaru::Hangar::Messages

namespace Novaru::Global::Messages {

/// Requests that the showcase show or hide its units.
struct ChangeDisplayHangarUnitsMessage {
    bool IsDisplay;
};

}  // namespace Novaru::Global::Messages

namespace Novaru {

/// Requests the showcase's lighting for the weapon shop, or that for the soldier.
struct LightSwitchMessage {
    bool IsForWeaponShop;
};

}  // namespace Novaru

/// The reward of a quest slot was taken.
struct QuestRewardReceivedMessage {
    int SlotId;
};
