/*
 * Defines the fixed vocabulary of an event: what was done, to what, in which area of the game, and
 * with what further label. Converter links it to prices by turning an amount and its currency into
 * one of the range subjects. Because the terms leave the game unchanged, a renamed entry would
 * show up as a new term on the receiving side.
 */
#pragma once
#include <cstdint>

#include "engine/core/Enum.h"
#include "game/common/prices/Price.h"

/// The older terms that describe an analytics event. The attribution service gets them as they are.
namespace GAEvent {

// The range subjects form two scales, From0To1 to MoreThan25 for gold and From0To1000 to
// MoreThan4000 for silver. Converter compares against the same bounds, so a changed range needs
// both its name and its comparison changed. Some words stand in two lists, such as Quest in
// Subject and Category, so name the list with them.
NAMED_ENUM(Action, int, ClosedWindow, Bought, NotEnoughMoney, Cancelled, Succeed, Failed, GotViaAndroidInvitation,
           GotViaFacebookInvitation, GotViaMoimirInvitation, GotViaOdnoklassnikiInvitation, GotViaVKInvitation,
           GotViaVKAndroidInvitation, Completed, LeftBattleManually, LeftBattleInactive, LeftBattleTimeouted,
           LeftBattleDisconnected, LeftBattlePaused, LeftBattleForSecondEnter, LeftBattleCompletedTutorial,
           LeftBattleUnknownCause, Finished, Skipped, Displayed, Clicked)
NAMED_ENUM(Subject, int, VehicleID, ModuleType, CamouflageID, StickerID, VIPOfferID, MapName, Quest, Tutorial,
           BattleLesson, PlayerLevel, GoldAmount, SilverAmount, ExperienceAmount, BonusType, From0To1, From2To5,
           From6To10, From11To25, MoreThan25, From0To1000, From1001To2000, From2001To3000, From3001To4000, MoreThan4000,
           FreeVehicle, EngineAds, Novaru, PhotonDisconnectCause, GameMode, Region, State, ConsumableID)
NAMED_ENUM(Category, int, NicknameChanging, FuelBuying, VehicleBuying, ModuleBuying, ModuleDeliveryBuying, LevelUp,
           CamouflageBuying, StickerBuying, VIPAccountBuying, FacebookIntegration, JoinBattle, LeaveBattle,
           PickedUpBonus, RespawnHastenBuying, RespawnBonusBuying, GameProlongationBuying, SilverEarnedInBattle,
           GoldEarnedInBattle, ExperienceEarnedInBattle, Quest, SpecialOffer, Advertisement, Tutorials, BattleLessons,
           PhotonDisconnect, ChooseServer, RewardedVideo, ConsumableUsage, ConsumableBuying, VIPConsumableClicked,
           VIPAccountBoughtAfterVIPConsumableClicked)
NAMED_ENUM(Label, int, Accepted, Rejected, ForReward, Default, PlayerLevel)

namespace Converter {
/// The range in which an amount of money lies.
Subject ToQuantitySubject(std::int64_t amount, Novaru::Core::Prices::Common::PriceCurrency currency);
}  // namespace Converter

}  // namespace GAEvent
