// How the changes that come with an answer are merged.
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/SquadParameters.h"
#include "game/state/profile/BattleInventory.h"
#include "game/state/profile/IProfileCrews.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/ProfileReader.h"

using namespace Novaru::Global::Messages;
using Novaru::Core::Crews::IProfileCrews;

namespace {

/// A change to any of these is announced to the hangar, as are some of ProfileMembers.cpp.
constexpr std::string_view ANNOUNCED_KEYS[] = {"Gold",         "Silver",
                                               "NickName",     "Email",
                                               "Experience",   "DidTapjoyEngagementSend",
                                               "Fuel",         "MaxFuel",
                                               "LastVisit",    "CompletedTutorials",
                                               "Kits",         "VipExpiration",
                                               "IsPlayerVip",  "NovaruOffers",
                                               "DailyTasks",   "Quests",
                                               "Notifications"};
/// These are announced to the shops, too.
constexpr std::string_view UNIT_KEYS[] = {"Rozar", "CurrentTank", "DoubleExpTanks"};

}  // namespace

// Applies the parts of an answer in a fixed order and then decides whether the hangar must hear of
// it. Members, account, fuel, units, VIP state and activities are merged before
// NotifyAboutChanges, so that it finds them in place. MergeFuel and MergeInviteFuel publish their
// own messages earlier, before MergeUnits has run.
void ProfileReader::Merge() {
    MergeMembers(MembersBeforeUnits());
    MergeMembers(Members());
    MergeAccount();
    MergeFuel();
    MergeInviteFuel();
    MergeUnits();
    MergeVip();
    MergeActivities();

    const auto has = std::bind_front(&ProfileReader::Has, this);
    // These tests ask which keys came and compare no old value with a new one. An answer with
    // "CurrentTank" calls NotifyAboutChanges(true), while one whose only announced key is "Gold"
    // calls it with false.
    const bool haveUnitsChanged = std::ranges::any_of(UNIT_KEYS, has);
    const bool haveMembersChanged = HasAnnounced(MembersBeforeUnits()) || HasAnnounced(Members());
    if (haveUnitsChanged || haveMembersChanged || std::ranges::any_of(ANNOUNCED_KEYS, has))
        _profile.NotifyAboutChanges(haveUnitsChanged);

    // These last four steps follow the notification, so what they read must not be relied on by
    // code that NotifyAboutChanges runs directly.
    ReadObject("Ads", _profile.adsDict);
    ReadFlashSale();
    MergeSquads();
    SetGameMode();
}

void ProfileReader::MergeAccount() {
    ReadIfValid("Gold", _profile._gold);
    ReadIfValid("Silver", _profile._silver);
    // The current name is the fallback, and the setter is not called at all for an answer without
    // the key.
    if (Has("NickName")) _profile.SetPlayerName(_prefs.ValueString("NickName", _profile.PlayerName()));
    _profile.SetPlayerEmail(_prefs.ValueString("Email", _profile.PlayerEmail()));
    // Experience is read into a local copy, so the profile changes only through SetExperience, and
    // only when the read succeeds.
    if (int experience = _profile.Experience(); ReadIfValid("Experience", experience))
        _profile.SetExperience(experience);
    ReadIfValid("DidTapjoyEngagementSend", _profile.didTapjoyEngagementSend);
}

void ProfileReader::MergeFuel() {
    // "MaxFuel" is read after this message goes out, so a listener that runs at once finds the
    // limit as it was before that read.
    if (ReadIfValid("Fuel", _profile._fuel))
        _profile._services.broker->Publish(FuelUpdatedMessage{engine::ToInt(_profile._fuel)});
    ReadIfValid("MaxFuel", _profile._maxFuel);

    // The message carries no time; the new one is already stored in the profile when it is
    // published.
    if (ReadIfValid("LastVisit", _profile.lastVisit.seconds))
        _profile._services.broker->Publish(LastVisitUpdatedMessage{});
}

// Compares the flag before and after the read and reacts only to a difference. From true to false,
// the event is raised and FriendInviteSuccessMessage is published; from false to true, only the
// event is raised. Without listeners to the event, neither happens, though the flag is still
// updated.
void ProfileReader::MergeInviteFuel() {
    const bool wasAvailable = _profile.isFuelForInviteAvailable;
    // The check keeps the flag as it is when the key is absent; the default of true is passed only
    // for a key that came.
    if (Has("IsFuelForInviteAvailable"))
        ReadOrDefault("IsFuelForInviteAvailable", _profile.isFuelForInviteAvailable, true);
    if (_profile.isFuelForInviteAvailable == wasAvailable || !SocialSettings::OnLastInviteChanged->HasListeners())
        return;
    SocialSettings::OnLastInviteChanged->Raise();
    if (wasAvailable) _profile._services.broker->Publish(FriendInviteSuccessMessage{});
}

void ProfileReader::MergeUnits() {
    ReadIfValid("CurrentTank", _profile._currentVehicle);
    // IsActive is asked before Current is used. ReadCrews runs in either case, after the crews'
    // state has been brought up to date.
    if (!Has("Crews") && IProfileCrews::IsActive()) IProfileCrews::Current->Profile().CrewsState().Actualize();
    ReadCrews();

    if (Has("DoubleExpTanks")) GetDoubleExpVehiclesList();
    if (Has("CompletedTutorials")) GetAccomplishedTutorials();
    ReadObject(ProfileInfo::BankKitsJsonObjectName, _profile.kitsDict);
    ReadInitialAcceleration();

    // Units come last, once the crews, tutorials and kits have been dealt with. Without "Rozar",
    // the existing units are actualized instead, provided that IProfileCrews is active.
    if (Has("Rozar")) GetVehiclesFromDict();
    else if (IProfileCrews::IsActive()) IProfileCrews::Current->Profile().UnitsState().Actualize();
}

void ProfileReader::MergeVip() {
    if (Has("VipExpiration")) _profile.SetVipExpirationDate(_prefs.ValueLong("VipExpiration"));
    if (Has("IsPlayerVip")) _profile.SetIsPlayerVIP(_prefs.ValueBool("IsPlayerVip"));
}

void ProfileReader::MergeActivities() {
    if (Has("NovaruOffers")) ReadOffers();
    if (Has("Consumables")) MergeInventory();
    if (Has("WheelOfFortune")) LoadRoulettParamsFromDict();
    // One call serves both keys, so the quests are read once even if both came.
    if (Has("DailyTasks") || Has("Quests")) ReadQuests();
    ReadNotifications();

    // The arrival of the key is the signal; its value is not read here.
    if (Has("NickEntered")) _profile._services.broker->Publish(NickEnteredUpdatedMessage{});
}

/// Prizes, gifts and rewards are packed for the next battle as purchases are.
void ProfileReader::MergeInventory() {
    // This must be a copy made before LoadInventory, since a reference would show the new counts.
    // If an item goes from 2 to 5, PackNewSupplies gets the 2 from here and can find the 5 in the
    // profile.
    const engine::OrderedMap<int, int> countsBefore = _profile.consumableInventory;
    LoadInventory();
    BattleInventory::PackNewSupplies(countsBefore, _profile);
}

// Publishes the squads instead of storing them. Without "Platoons" nothing is sent, even if
// "PlayerPlatoonData" came; without the latter, the invites are an empty Json value.
void ProfileReader::MergeSquads() {
    if (!Has("Platoons")) return;
    const engine::Json invites =
        Has("PlayerPlatoonData") ? _prefs.ValueObjectList("PlayerPlatoonData/platoonsInfo") : engine::Json();
    _profile._services.broker->Publish(SquadsUpdatedMessage{
        _prefs.ValueObjectList("Platoons"), _profile._services.gameData->SquadSettings.isEnabled, invites});
}
