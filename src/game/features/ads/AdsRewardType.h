#pragma once

/// What a rewarded video is watched for.
enum class AdsRewardType { ModuleDeliver, BattleX2, WheelOfFortune };

/// How far a rewarded video has come.
enum class AdsStatus { Started, Skipped, Finished };
