#pragma once
#include "engine/Engine.h"

/// A line that the announcer's voice can say. It is requested with a VoiceRequiredMessage.
NAMED_ENUM(VoiceEventKey, int, SACLOSLaunchRequired = 0, MissileThreat = 1, IRCMLaunchRequired = 2, Crashing = 3,
           ShellHit = 4, EnemyKilled = 5, PickedUpBonusArmor = 6, PickedUpBonusDamage = 7, PickedUpBonusROF = 8,
           PickedUpBonusFuel = 9, QuestCompleted = 10, PickedUpBonusGold = 11, PickedUpBonusSilver = 12,
           PickedUpBonusExperience = 13, BattleEndTimeouted = 14, GreetingsComander = 15,
           HelicopterMoveLessonJoystick = 16, HelicopterMoveLessonButtons = 17, HelicopterUpDownLessonJoystick = 18,
           HelicopterUpDownLessonButtons = 19, BonusPickUpLesson = 20, FireLessonJoystick = 21, FireLessonButtons = 22,
           UsingDefenceLessonJoystick = 23, UsingDefenceLessonButtons = 24, KillEnemiesLesson = 25,
           EnterNameLesson = 26, GoToBattleLesson = 27, VehicleUpgradeLesson = 28, BuyCamouflageLesson = 29,
           BuyNewVehicleLesson = 30, CurrentQuests = 31, MapSelection = 32, NotEnoughFuel = 33, ChatEnter = 34,
           RateGameRequired = 35, UpdateGameRequired = 36, NotEnoughMoney = 37, VehicleShopEnter = 38,
           VehicleInstall = 39, ModuleShopEnter = 40, PatternShopEnter = 41, AfterBattleStatistic = 42,
           LeaderBoardWindow = 43, ModuleDelivered = 44, DecalShopEnter = 45, ShotRequired = 46, GoodShot = 47,
           MissedShot = 48, WeaponOverheated = 49, MyTankDestroyed = 50, OffersEnter = 51, PatternConsumed = 52,
           DecalConsumed = 53, TankMoveLessonJoystick = 54, TankMoveLessonButtons = 55, FlightMoveLessonJoystick = 56,
           FlightMoveLessonButtons = 57, TurretLessonTouch = 58, TurretLessonButtons = 59, ThrottleLessonTouch = 60,
           ThrottleLessonButtons = 61, AircraftMissileLessonTouch = 62, AircraftMissileLessonButtons = 63,
           HelicopterHealthbarLesson = 64, TanksAndFlightHealthbarLesson = 65, FirstAwardLesson = 66,
           LeaderBoardWindowVIP = 67, ChatAttack = 68, ChatAffirmative = 69, ChatHelpMe = 70, ChatNotInterfere = 71,
           ChatNegative = 72, ChatThanks = 73);
