/*
 * Supplies the vocabulary from which analytics events are built. AnalyticsEventParameters takes a
 * Category, an Action and a Label, one for each of its three texts, and may add a Subject to any
 * of them. The texts come from the names of the members, so renaming a member changes what is
 * reported and separates new figures from the old ones.
 */
#pragma once
#include "engine/core/Enum.h"

/// The terms that describe an analytics event. The service gets the names, split into words.
namespace AnalyticsEnums {

// None has a special meaning only in Subject, where AnalyticsEventParameters tests for it and adds
// nothing. A None of Category, Action or Label is turned into text like any other member. The
// ranges in Subject are named so that they meet without a gap: 25 belongs to From11To25 and 26 to
// MoreThan25.
NAMED_ENUM(Category, int, None, NicknameChanging, FuelBuying, VehicleBuying, ModuleBuying, ModuleDeliveryBuying,
           LevelUp, CamouflageBuying, StickerBuying, VIPAccountBuying, FacebookIntegration, JoinBattle, LeaveBattle,
           PickedUpBonus, RespawnHastenBuying, RespawnBonusBuying, GameProlongationBuying, SilverEarnedInBattle,
           GoldEarnedInBattle, ExperienceEarnedInBattle, Quest, RewardForQuest, RewardForAllQuest, SpecialOffer,
           Advertisement, Tutorials, BattleLessons, PhotonDisconnect, ChooseServer, RewardedVideo, ConsumableUsage,
           ConsumableBuying, VIPConsumableClicked, VIPAccountBoughtAfterVIPConsumableClicked, DailyBonus, FortuneWheel,
           ConsumableKitBuying)
NAMED_ENUM(Action, int, None, ClosedWindow, Bought, NotEnoughMoney, Cancelled, Succeed, Failed,
           GotViaFacebookInvitation, GotViaMoimirInvitation, GotViaOdnoklassnikiInvitation, GotViaVKAndroidInvitation,
           GotViaVKWebGLInvitation, GotViaVKiOSInvitation, Completed, LeftBattleManually, LeftBattleInactive,
           LeftBattleTimeouted, LeftBattleDisconnected, LeftBattlePaused, LeftBattleForSecondEnter,
           LeftBattleCompletedTutorial, LeftBattleUnknownCause, Finished, Skipped, Displayed, Clicked, Taken, Rolled)
NAMED_ENUM(Label, int, None, Accepted, Rejected, ForReward, Default, PlayerLevel)
NAMED_ENUM(Subject, int, None, VehicleID, ModuleType, CamouflageID, StickerID, VIPOfferID, MapName, Quest, Tutorial,
           BattleLesson, PlayerLevel, GoldAmount, SilverAmount, ExperienceAmount, BonusType, From0To1, From2To5,
           From6To10, From11To25, MoreThan25, From0To1000, From1001To2000, From2001To3000, From3001To4000, MoreThan4000,
           FreeVehicle, EngineAds, Novaru, PhotonDisconnectCause, GameMode, Region, State, ConsumableID, Day, Reward,
           KitID, QualityLevel)
NAMED_ENUM(Screens, int, Battle, Eula, EnterName, RateThisGame)
NAMED_ENUM(SocialPostCategory, int, StartPlaying, NewLevelReached, NewRecord, NewRecordExperience, Acheivement)

}  // namespace AnalyticsEnums
