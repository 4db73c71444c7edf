#include "game/state/profile/ProfileReader.h"

#include "engine/data/JsonText.h"
#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/DT.h"
#include "game/common/math/HelpTools.h"
#include "game/state/profile/IProfileCrews.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "game/state/project/ProjectData.h"
#include "game/state/quests/QuestsInfo.h"

using CollectionExtensions::Extract;
using engine::Json;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Crews::IProfileCrews;
using Novaru::Core::Enums::GameMode;
using Novaru::ProjectLayer::Project;
using Novaru::Social::SocialAction;

ProfileReader::ProfileReader(ProfileInfo& profile, const Json& data)
    : _profile(profile), _data(data.IsObject() ? data : Json::Object()), _prefs(_data) {}

void ProfileReader::GetVehiclesFromDict() {
    ProfileInfo::Vehicles vehicles;
    for (const auto& [key, record] : _data["Rozar"].Members()) {
        const auto id = engine::ParseInteger(key);
        if (id && record.IsObject())
            vehicles.Set(*id, std::make_shared<VehicleUpgrades>(VehicleUpgrades::FromDictionary(record)));
        else Log::Error("Can't read the unit " + key);
    }
    if (vehicles.empty()) return DT::LogError("No user vehicles loaded");
    _profile.vehicleUpgrades = std::move(vehicles);

    if (!IProfileCrews::IsActive()) return;
    auto& unitsState = IProfileCrews::Current->Profile().UnitsState();
    for (const auto& [id, upgrades] : _profile.vehicleUpgrades) unitsState.Add(id, upgrades->CrewID);
    unitsState.Apply();
}

void ProfileReader::GetDoubleExpVehiclesList() {
    _profile.doubleExpVehicles.clear();
    for (const Json& item : _data["DoubleExpTanks"].Items())
        if (int id = 0; ConvertJson(item, id)) _profile.doubleExpVehicles.push_back(id);
}

void ProfileReader::GetSocialActivity() {
    for (const Json& item : _data["SocialActivity"].Items()) {
        const std::string name = TextOf(item);
        const auto action = engine::FromName<SocialAction>(name);
        if (!action) engine::LogLine("cant parse socialactivity: " + name);
        else if (!std::ranges::count(_profile.socialActivity, *action)) _profile.socialActivity.push_back(*action);
    }
}

void ProfileReader::GetAccomplishedTutorials() {
    if (std::exchange(_profile.isAccomplishedTutorialsLoaded, true)) return;
    const JsonPrefs completed(_prefs.ValueObjectDict("CompletedTutorials"));
    for (const Tutorials step : engine::ValuesOf<Tutorials>())
        _profile.accomplishedTutorials[step] =
            completed.ValueBool(engine::NameOf(step), _profile.GetTutorDefaultValue(step));
}

void ProfileReader::LoadInventory() {
    auto& inventory = _profile.consumableInventory;
    inventory.clear();
    for (const auto& [key, entry] : _data["Consumables"].Members()) {
        int id = 0;
        int count = 0;
        if (entry.IsObject() && !(Extract(entry, "id", id) && Extract(entry, "count", count))) return;
        if (!entry.IsObject() || inventory.contains(id)) Log::Error("Error while parsing inventory data");
        else inventory.Add(id, count);
    }
}

void ProfileReader::LoadRoulettParamsFromDict() {
    const JsonPrefs wheel(_prefs.ValueObjectDict("WheelOfFortune"));
    _profile.roulettParams.clear();
    for (const char* key : {"attempts", "sector", "timeout"}) _profile.roulettParams[key] = wheel.ValueInt(key);
}

void ProfileReader::SetGameMode() {
    if (!Has("GameMode")) return;
    const auto mode = engine::FromNumber<GameMode>(_prefs.ValueInt("GameMode", -1));
    _profile._services.projectData->SetMode(mode.value_or(Project::DefaultGameMode()));
}

void ProfileReader::ReadCrews() {
    if (!IProfileCrews::IsActive()) return;
    auto& crews = IProfileCrews::Current->Profile();
    if (Has("Crews")) _profile.CrewUpgrades = crews.GetCrewUpgradesDictFromJson(_prefs);
    crews.InstallUnitState().Set(_profile.CurrentVehicle());
}

void ProfileReader::ReadFlashSale() {
    const Json& sale = _data["FlashSale"];
    _profile.flashSale = sale.Members().empty() ? Json() : sale;
}

void ProfileReader::ReadInitialAcceleration() {
    if (!Has("InitialAcceleration")) return;
    const JsonPrefs tilt(_data["InitialAcceleration"]);
    _profile.initialAcceleration = {tilt.ValueFloat("x"), tilt.ValueFloat("y"), tilt.ValueFloat("z")};
}

void ProfileReader::ReadOffers() {
    _profile.novaruOffers.clear();
    for (const auto& [game, offer] : _data["NovaruOffers"].Members()) {
        const auto state =
            HelpTools::FindEnumValue<ProfileInfo::NovaruOffersStates>(offer["status"].StringOr(""), true);
        if (state) _profile.novaruOffers[game] = *state;
        else Log::Error("Can't parse offer state for game " + game);
    }
}

void ProfileReader::ReadQuests() {
    QuestsInfo::FromDictionary(_prefs.ValueObjectList("Quests"));
    _profile.questsDict = _prefs.ValueObjectDict("DailyTasks");
}

void ProfileReader::ReadObject(std::string_view key, Json& field) const {
    if (Has(key)) field = _prefs.ValueObjectDict(key);
}

void ProfileReader::ReadNotifications() {
    constexpr std::string_view KEY = ProfileInfo::notificationsJsonObjectName;
    if (Has(KEY)) _profile.notificationsList = _prefs.ValueObjectList(KEY);
}
