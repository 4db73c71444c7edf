// How a whole profile is read.
#include "game/common/data/CollectionExtensions.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/LocalizationLanguage.h"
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

/// A number without a named value is read as 0.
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
    LoadVip();
    LoadMembers(MembersBeforeUnits());
    if (!Require(!_data["Rozar"].Members().empty(), "Rozar")) return false;

    LoadActivities();
    LoadMembers(Members());
    LoadSettings();
    LoadProgress();
    LoadPossessions();

    _profile.lastProfileSaveTimestamp = timestamp;
    DT::Log("Profile data loaded, lastProfileSaveTimestamp={0}", timestamp);

    LoadServerSwitches();
    ReadObject("Ads", _profile.adsDict);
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
    _profile.SetPlayerPrivilege(0);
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
    ReadOrDefault("DidTapjoyEngagementSend", _profile.didTapjoyEngagementSend, _profile.didTapjoyEngagementSend);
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

void ProfileReader::LoadVip() {
    const auto never = engine::ToInt<std::int64_t>(MiscToolsCommon::unixOrigin().seconds);
    _profile.SetVipExpirationDate(_prefs.ValueLong("VipExpiration", never), LatestServerTime());
}

void ProfileReader::LoadActivities() {
    GetDoubleExpVehiclesList();
    ReadObject(ProfileInfo::BankKitsJsonObjectName, _profile.kitsDict);
    ReadInitialAcceleration();
    GetSocialActivity();
    _profile.savedAchievements = _prefs.ValueObjectDict("Achievements");
    ReadQuests();
    SetGameMode();
    BattleStatistics::SetOverallBattleStatsDictionary(_prefs.ValueString("OverallBattleStatisticsJson"));
}

void ProfileReader::LoadSettings() {
    _profile.avatarOption = NamedOrFirst<AvatarOption>(_prefs.ValueInt("AvatarOption"));
    _profile.controlOption = NamedOrFirst<ControlOption>(_prefs.ValueInt("ControlOption"));

    const auto language = NamedOrFirst<LocalizationLanguage>(_prefs.ValueInt("LanguageIndex"));
    _profile.LanguageIndex =
        int(language == LocalizationLanguage::Undefined ? Localizer::GetDefaultLanguage() : language);
}

void ProfileReader::LoadProgress() {
    _profile.SetEULAvalue(_prefs.ValueBool("EULA"));
    if (_profile.Level() > LAST_TUTORIAL_LEVEL)
        for (const Tutorials step : engine::ValuesOf<Tutorials>()) _profile.accomplishedTutorials[step] = true;
}

void ProfileReader::LoadPossessions() {
    ReadOffers();
    if (Has("Consumables")) LoadInventory();
    if (Has("WheelOfFortune")) LoadRoulettParamsFromDict();
    ReadObject("weeklyAwards", _profile.weeklyAwardsDict);
    ReadObject("ClanInfo", _profile.clanInfoDict);
    ReadNotifications();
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
