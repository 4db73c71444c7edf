// How a whole profile is read.
#include "game/common/data/CollectionExtensions.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/DT.h"
#include "game/common/scene/MiscToolsCommon.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/ProfileReader.h"

using Novaru::Core::Analysis::Log;
using Novaru::Core::Enums::League;
using Novaru::Core::Localization::Common::LocalizationLanguage;

namespace {

constexpr int MISSING = -1;
constexpr int LAST_TUTORIAL_LEVEL = 3;
constexpr float USUAL_VIP_EXPERIENCE_RATE = 1.5F, USUAL_VIP_SILVER_RATE = 1.2F;

bool Require(bool isValid, std::string_view key) {
    if (!isValid) Log::Error(fmt::format("Can't read {} value", key));
    return isValid;
}

/// A null balance counts as missing: read as 0, it would be saved over the player's money.
int ReadBalance(const JsonPrefs& profile, std::string_view key) {
    return profile.Value(key).IsNull() ? MISSING : profile.ValueInt(key, MISSING);
}

/// A number that names nothing reads as 0 does.
template <engine::NamedEnum Enum> Enum NamedOrFirst(int number) {
    return engine::FromNumber<Enum>(number).value_or(Enum{});
}

League ReadLeague(const engine::Json& data, std::string_view key) {
    return NamedOrFirst<League>(int(CollectionExtensions::ExtractOrDefault<League>(data, key)));
}

/// The server's Unix time as far as it is known: its answer may have come before the clock was started.
UnixTimeStamp LatestServerTime() {
    if (!GameData::TimeLoaded()) return {};
    return std::max(Clock::DateTimeToUnixTimeStamp(GameData::ServerTime()), GameData::CorrectedCurrentTimeStamp());
}

}  // namespace

bool ProfileReader::Load(std::int64_t timestamp) {
    if (!LoadAccount() || !LoadFuel() || !LoadInstalledUnit()) return false;
    LoadDiscountsAndVip();
    if (!Require(!_data["Rozar"].Members().empty(), "Rozar")) return false;

    LoadActivities();
    LoadSettings();
    LoadBonuses();
    LoadProgress();
    LoadPossessions();

    _profile.lastProfileSaveTimestamp = timestamp;
    DT::Log("Profile data loaded, lastProfileSaveTimestamp={0}", timestamp);

    LoadServerSwitches();
    TakeObject("Ads", _profile.adsDict);
    _profile._league = ReadLeague(_data, "League");
    _profile._lastLeague = ReadLeague(_data, "LastLeague");
    ReadFlashSale();
    GetAccomplishedTutorials();
    return true;
}

void ProfileReader::ForgetAccount() {
    ProfileFields defaults;
    defaults.fromSpecialCountry = _profile.fromSpecialCountry;  // known from the options
    static_cast<ProfileFields&>(_profile) = std::move(defaults);
    _profile._vipExpRate = USUAL_VIP_EXPERIENCE_RATE;
    _profile._vipSilverRate = USUAL_VIP_SILVER_RATE;
    _profile.LoadDefaults();
    _profile.SetClan(std::nullopt);
    BattleStatistics::Forget();
    engine::Preferences::Current().DeleteKey("WasInBattle");
}

bool ProfileReader::LoadAccount() {
    _profile._gold = ReadBalance(_prefs, "Gold");
    if (!Require(_profile._gold >= 0, "Gold")) return false;
    _profile._silver = ReadBalance(_prefs, "Silver");
    if (!Require(_profile._silver >= 0, "Silver")) return false;
    _profile.SetPlayerName(_prefs.ValueString("NickName"));
    if (!Require(!_profile.PlayerName().empty(), "NickName")) return false;
    _profile.SetPlayerEmail(_prefs.ValueString("Email"));
    _profile.SetExperience(_prefs.ValueInt("Experience", MISSING));
    if (!Require(_profile.Experience() >= 0, "Experience")) return false;
    _profile.didTapjoyEngagementSend = _prefs.ValueBool("DidTapjoyEngagementSend", _profile.didTapjoyEngagementSend);
    return true;
}

bool ProfileReader::LoadFuel() {
    _profile._fuel = _prefs.ValueDouble("Fuel", MISSING);
    if (!Require(_profile._fuel >= 0, "Fuel")) return false;
    _profile._maxFuel = _prefs.ValueInt("MaxFuel", MISSING);
    if (!Require(_profile._maxFuel >= 0, "MaxFuel")) return false;
    _profile.lastVisit = {_prefs.ValueDouble("LastVisit", MISSING)};
    if (!Require(_profile.lastVisit.seconds >= 0, "LastVisit")) return false;
    _profile.isFuelForInviteAvailable = _prefs.ValueBool("IsFuelForInviteAvailable", true);
    return true;
}

bool ProfileReader::LoadInstalledUnit() {
    _profile.SetCurrentVehicle(_prefs.ValueInt("CurrentTank", MISSING));
    if (!Require(_profile.CurrentVehicle() >= 0, "CurrentTank")) return false;
    ReadCrews();
    return true;
}

void ProfileReader::LoadDiscountsAndVip() {
    _profile._isGoldDiscountLimitReached = _prefs.ValueBool("IsGoldDiscountLimitReached");
    _profile._isSilverDiscountLimitReached = _prefs.ValueBool("IsSilverDiscountLimitReached");
    _profile._isVipDiscountLimitReached = _prefs.ValueBool("IsVipDiscountLimitReached");

    const int never = engine::ToInt(MiscToolsCommon::unixOrigin().seconds);
    _profile.SetVipExpirationDate(_prefs.ValueInt("VipExpiration", never), LatestServerTime());
    _profile._lastSessionVipStatus = _prefs.ValueBool("LastSessionVipStatus");
    _profile._vipSilverRate = _prefs.ValueFloat("VipSilverRate", _profile._vipSilverRate);
    _profile._vipExpRate = _prefs.ValueFloat("VipExpRate", _profile._vipExpRate);
}

void ProfileReader::LoadActivities() {
    GetDoubleExpVehiclesList();
    TakeObject(ProfileInfo::BankKitsJsonObjectName, _profile.kitsDict);
    ReadInitialAcceleration();
    GetSocialActivity();
    _profile.lastLevelUpAward = _prefs.ValueInt("LastLevelUpAward", 1);
    _profile.savedAchievements = _prefs.ValueObjectDict("Achievements");
    ReadQuests();
    SetGameMode();
    BattleStatistics::SetOverallBattleStatsDictionary(_prefs.ValueString("OverallBattleStatisticsJson"));
}

void ProfileReader::LoadSettings() {
    _profile.isInvert = _prefs.ValueBool("Invert", false);
    _profile.isSliderControl = _prefs.ValueBool("SliderControl", true);
    _profile.isFireOnDoubleTap = _prefs.ValueBool("FireOnDoubleTap", false);
    _profile.isHideMyFlag = _prefs.ValueBool("HideMyFlag", false);
    _profile.isPushForDailyBonus = _prefs.ValueBool("PushForDailyBonus", true);
    _profile.isPushForUpgrade = _prefs.ValueBool("PushForUpgrade", true);
    _profile.isPushForFuel = _prefs.ValueBool("PushForFuel", true);
    _profile.camToTankDistanceCheckbox = _prefs.ValueBool("CamToTankDistanceCheckbox", true);
    _profile.isVoiceDisabled = _prefs.ValueBool("VoiceDisabled", false);
    _profile.avatarOption = NamedOrFirst<AvatarOption>(_prefs.ValueInt("AvatarOption"));
    _profile.controlOption = NamedOrFirst<ControlOption>(_prefs.ValueInt("ControlOption"));

    const auto language = NamedOrFirst<LocalizationLanguage>(_prefs.ValueInt("LanguageIndex"));
    _profile.LanguageIndex =
        int(language == LocalizationLanguage::Undefined ? Localizer::GetDefaultLanguage() : language);
}

void ProfileReader::LoadBonuses() {
    _profile.launchesCount = _prefs.ValueInt("LaunchesCount", 1);
    _profile.nextDayServerTime = _prefs.ValueDouble("NextDayServerTime");
    _profile.dailyBonusIsObtained = _prefs.ValueBool("DailyBonusIsObtained");
    _profile.dailyBonusIndex = _prefs.ValueInt("DailyBonusIndex");

    _profile.dailyBonusDay = _profile.dailyBonusMissed = 0;
    _profile.isDailyBonusAvailable = _profile.isDailyAdsBonusAvailable = false;
    ReadDailyBattleBonus();

    _profile.goldKitAwardIsObtained = _prefs.ValueBool("GoldKitAwardIsObtained", true);
    _profile.goldKitAwardVal = _prefs.ValueInt("GoldKitAwardVal");
}

void ProfileReader::LoadProgress() {
    _profile.SetEULAvalue(_prefs.ValueBool("EULA"));
    if (_profile.Level() > LAST_TUTORIAL_LEVEL)
        for (const Tutorials step : engine::ValuesOf<Tutorials>()) _profile.accomplishedTutorials[step] = true;

    _profile.isSocialActivated = _prefs.ValueBool("IsSocialActivated");
    _profile.lastMapId = _prefs.ValueInt("LastMapId");
    _profile.nickEntered = _prefs.ValueBool("NickEntered", true);
    _profile.nickRejected = _prefs.ValueBool("NickRejected", true);
    _profile.daysInARow = _prefs.ValueInt("DaysInARow");
    _profile.ratedForBonus = _prefs.ValueBool("RatedForBonus");
    _profile.isGameRated = _prefs.ValueBool("IsGameRated");
    _profile.unreadMessages = _prefs.ValueInt("UnreadMessages");
}

void ProfileReader::LoadPossessions() {
    ReadOffers();
    if (Has("Consumables")) LoadInventory();
    if (Has("WheelOfFortune")) LoadRoulettParamsFromDict();
    TakeObject("weeklyAwards", _profile.weeklyAwardsDict);
    TakeObject("ClanInfo", _profile.clanInfoDict);
    TakeNotifications();
    GetVehiclesFromDict();
}

void ProfileReader::LoadServerSwitches() {
    const auto take = [&](std::string_view key, bool& field) {
        if (!Has(key)) return;
        field = _prefs.ValueBool(key);
        DT::Log("{0} set to {1}", key, field);
    };
    take("useDebugPanelForLogging", _profile.useDebugPanelForLogging);
    take("isServerLogsEnabled", _profile.isServerLogsEnabled);
}
