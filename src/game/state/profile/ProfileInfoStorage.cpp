// How the profile travels to the game server, and the server's copy back.
#include "game/common/data/CollectionExtensions.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/AccountMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/Secrets.h"
#include "game/common/logging/legacy/DT.h"
#include "game/common/scene/MiscToolsCommon.h"
#include "game/state/config/GameData.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/ProfileReader.h"
#include "game/state/profile/SavedMembers.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/IAlerts.h"
#include "game/state/project/IHangar.h"
#include "game/state/project/ProjectData.h"
#include "game/state/project/SceneLoader.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::Global::Messages;
using CollectionExtensions::ExtractOrDefault;
using engine::Json;
using Novaru::Core::Analysis::Log;
using SavedProfile::Saved;

namespace {

std::string TextWithoutSecrets(const NetworkResponse& answer) {
    Json data = answer.Data();
    for (const char* key : {"token", "device"})
        if (data.Has(key)) data.Set(key, Masked(data[key].ToText()));
    return data.ToText();
}

/// Continues the callers that wait for a save.
void SaveFinished(std::vector<engine::Completion<bool>> callers, bool isSuccess) {
    for (engine::Completion<bool>& caller : callers) caller.Set(isSuccess);
}

}  // namespace

// ---- loading

void ProfileInfo::LoadDefaults() {
    engine::LogLine("Load defaults");
    enterForFirstTime = true;
    ratedForBonus = false;
    _gold = START_GOLD;
    _silver = START_SILVER;
    _fuel = START_FUEL;
    _maxFuel = START_MAX_FUEL;
    _experience = 0;
    CalcLevel();

    vehicleUpgrades = {};
    _currentVehicle = GameManager::NEWBIE_VEHICLE_ID;
    doubleExpVehicles = {_currentVehicle};
    dailyBonusIndex = 0;
    launchesCount = 0;
    nickEntered = false;
    daysInARow = 0;
    lastProfileSaveTimestamp = 0;
    SetVipExpirationDate(engine::ToInt<std::int64_t>(MiscToolsCommon::unixOrigin().seconds));

    avatarOption = AvatarOption::showEverything;
    controlOption = ControlOption::joystick;
    isHideMyFlag = false;
    isSliderControl = true;
    isVoiceDisabled = false;
    camToTankDistanceCheckbox = true;
    ProfileReader(*this, {}).LoadRoulettParamsFromDict();
}

engine::Task<> ProfileInfo::Load_Async() {
    co_await engine::NextFrame();
    LoadDefaults();
}

bool ProfileInfo::LoadProfile(const Json& profile) {
    if (!profile.IsObject()) {
        Log::Error("Can't get profile data for loading!");
        return false;
    }
    if (!profile.Has("data") || !profile.Has("timestamp") || !profile.Has("playerId")) {
        Log::Error("Can't get 'data', 'timestamp' or 'playerId' from profile data for loading!");
        return false;
    }
    const int playerId = ExtractOrDefault<int>(profile, "playerId");
    const bool isOtherAccount = profileId != 0 && playerId != profileId;
    if (isOtherAccount) ProfileReader(*this, {}).ForgetAccount();
    profileId = playerId;
    if (profile.Has("playerPrivilege")) SetPlayerPrivilege(ExtractOrDefault<int>(profile, "playerPrivilege"));
    if (isOtherAccount) _services.broker->Publish(AccountChangedMessage{});

    if (!ApplyLoadedData(profile["data"], ExtractOrDefault<std::int64_t>(profile, "timestamp"))) return false;
    if (isOtherAccount && IHangar::Current) ReloadHangar();
    return true;
}

bool ProfileInfo::ApplyLoadedData(const Json& data, std::int64_t timestamp) {
    if (!ProfileReader(*this, data).Load(timestamp)) {
        // The profile is half read, so the server must refuse the next save. It does that only if its copy is newer.
        if (timestamp <= lastProfileSaveTimestamp) lastProfileSaveTimestamp = 0;
        return false;
    }
    NotifyAboutChanges(true);
    _services.broker->Publish(ApplyLoadedDataMessage{JsonPrefs(data)});
    return true;
}

void ProfileInfo::ApplyProfileChanges(const Json& changes) {
    ProfileReader(*this, changes).Merge();
    _services.broker->Publish(Novaru::Core::Messages::ProfileChangeMessage{});
}

void ProfileInfo::NotifyAboutChanges(bool haveUnitsChanged) {
    CalcLevel();
    if (IHangar::Current && IHangar::Current->IsInitialized()) {
        if (engine::Scenes::Current().ActiveName() != _services.projectData->HangarSceneName()) return ReloadHangar();
        _services.broker->Publish(ProfileInfoLoadedFromServerMessage{});
    }
    _services.broker->Publish(ProfileMoneyChangeMessage{_gold, _silver});
    if (haveUnitsChanged) _services.broker->Publish(ShopInfoLoadedFromServerMessage{});

    if (!useDebugPanelForLogging) return;
    DT::useDebugPanelForLogging = true;
    IAlerts::Current().ShowDebugPanel();
}

void ProfileInfo::ReloadHangar() const {
    *IHangar::IsHangarReloadRequired = true;
    IAlerts::Current().ShowWaitingIndicator(false);
    SceneLoader::loadScene(_services.projectData->HangarSceneName());
}

// ---- saving

std::string ProfileInfo::PrepareForSave() const {
    Json tutorials = Json::Object();
    for (const Tutorials step : engine::ValuesOf<Tutorials>())
        tutorials.Set(engine::ToText(step), IsTutorialAccomplished(step));
    const glm::vec3& tilt = initialAcceleration;

    Json form = Json::Object({
        {"Gold", _gold},  // the server compares these five with its own, and corrects the game
        {"Silver", _silver},
        {"Fuel", _fuel},
        {"MaxFuel", _maxFuel},
        {"DoubleExpTanks", Json::ArrayOf(doubleExpVehicles)},
    });
    const Json computed = Json::Object({
        {Saved("CompletedTutorials"), tutorials},
        {Saved("InitialAcceleration"), Json::Object({{"x", tilt.x}, {"y", tilt.y}, {"z", tilt.z}})},
        {Saved("OverallBattleStatisticsJson"), BattleStatistics::OverallBattleStatsAsJson()},
        {Saved("TutorialIndex"), TutorialIndex()},
        {Saved("Achievements"), savedAchievements},
        {Saved("AvatarOption"), int(avatarOption)},
        {Saved("ControlOption"), int(controlOption)},
        {Saved("LanguageIndex"), LanguageIndex > 0 ? LanguageIndex : int(Localizer::GetDefaultLanguage())},
        {Saved("GameMode"), int(_services.projectData->Mode())},
        {Saved("LastSessionVipStatus"), _isPlayerVip},
        {Saved("DidTapjoyEngagementSend"), didTapjoyEngagementSend},
    });
    for (const SavedProfile::Member& member : SavedProfile::MEMBERS)
        form.Set(std::string(member.key),
                 computed.Has(member.key) ? computed[member.key] : ProfileReader::ValueToSave(*this, member.key));
    return form.ToText();
}

bool ProfileInfo::MaySave() const {
    if (!_services.gameData->InBattle()) return true;
    Log::Error("[ProfileInfo.SaveToServer]    Blocked player/save. (Don't call in battle)");
    return false;
}

engine::Task<bool> ProfileInfo::Save() {
    if (!MaySave()) co_return false;
    engine::Completion<bool> isSaved;
    _awaitedSaves.push_back(isSaved);
    if (!_isSaveToServerActive) SendSaves();
    co_return co_await isSaved;
}

/// Sends one save after the other until none is awaited.
engine::Flow ProfileInfo::SendSaves() {
    _isSaveToServerActive = true;
    const engine::Finally isOver([this] { _isSaveToServerActive = false; });
    while (!_awaitedSaves.empty()) {
        bool isSaved = false;
        const engine::Finally isAnswered(
            [&isSaved, callers = std::exchange(_awaitedSaves, {})] { SaveFinished(callers, isSaved); });
        isSaved = MaySave() && co_await SendSave();  // a battle may have begun during the last one
    }
}

engine::Task<bool> ProfileInfo::SendSave() {
    const std::string form = PrepareForSave();
    const auto timestamp = engine::ToInt<std::int64_t>(GameData::CurrentTimeStamp().seconds);
    const std::int64_t lastTimestamp = lastProfileSaveTimestamp;
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_services.networkProcessor, "/player/save");
    request.AddField("data", form)
        .AddField("timestamp", std::to_string(timestamp))
        .AddField("lastTimestamp", std::to_string(lastTimestamp));

    const auto answer = co_await _services.networkProcessor->Ask(request);
    if (!answer) {
        const std::string error = engine::ToText(answer.error().ServerError());
        engine::LogWarning("Save profile data fail: {}", error);
        ReportFailedSave(form, "error", error);
        co_return false;
    }
    if (!answer->Data().Has("profile")) {
        // A profile that was reset or replaced meanwhile is not what the server has just stored.
        if (lastProfileSaveTimestamp == lastTimestamp) lastProfileSaveTimestamp = timestamp;
        co_return true;
    }

    engine::LogLine("Profile data load required");
    if (LoadProfile(answer->Data()["profile"])) {
        engine::LogLine("Profile data load success");
        co_return true;
    }
    Log::Error("Can't load profile! result: " + ExcerptWithoutSecrets(answer->Text()));
    ReportFailedSave(form, "response", TextWithoutSecrets(*answer));
    co_return false;
}

void ProfileInfo::ReportFailedSave(const std::string& form, std::string field, std::string detail) const {
    NetworkProcessorEx::EnqueueRequestPlayerLog(*_services.networkProcessor, "profile", "savingFailed",
                                                {{"clientData", form}, {std::move(field), std::move(detail)}});
}
