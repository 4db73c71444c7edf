// How the changes that come with an answer are merged.
#include "game/common/data/JsonConversion.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/SquadParameters.h"
#include "game/state/profile/IProfileCrews.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/ProfileReader.h"

using namespace Novaru::Global::Messages;
using Novaru::Core::Crews::IProfileCrews;

namespace {

/// A change to any of these is announced to the hangar.
constexpr std::string_view ANNOUNCED_KEYS[] = {"Gold",
                                               "Silver",
                                               "IsGoldDiscountLimitReached",
                                               "IsSilverDiscountLimitReached",
                                               "IsVipDiscountLimitReached",
                                               "NickName",
                                               "Email",
                                               "Experience",
                                               "DidTapjoyEngagementSend",
                                               "Fuel",
                                               "MaxFuel",
                                               "LastVisit",
                                               "CompletedTutorials",
                                               "Kits",
                                               "VipExpiration",
                                               "IsPlayerVip",
                                               "NovaruOffers",
                                               "DailyTasks",
                                               "Quests",
                                               "UnreadMessages",
                                               "Notifications"};
/// These are announced to the shops, too.
constexpr std::string_view UNIT_KEYS[] = {"Rozar", "CurrentTank", "DoubleExpTanks"};

}  // namespace

template <class T> void ProfileReader::Take(std::string_view key, T& field, std::type_identity_t<T> fallback) const {
    if (!Has(key)) return;
    if constexpr (std::same_as<T, bool>) field = _prefs.ValueBool(key, fallback);
    else if constexpr (std::same_as<T, int>) field = _prefs.ValueInt(key, fallback);
    else field = _prefs.ValueDouble(key, fallback);
}

template <class T> bool ProfileReader::TakeOrKeep(std::string_view key, T& field) const {
    const engine::Json* member = _data.Find(key);
    if (member && (member->IsNull() || !ConvertJson(*member, field))) LogWrongValue<T>(key, *member);
    return member != nullptr;
}

void ProfileReader::Merge() {
    MergeAccount();
    MergeFuel();
    MergeInviteFuel();
    MergeUnits();
    MergeVip();
    MergeActivities();
    MergeBonuses();

    const auto has = std::bind_front(&ProfileReader::Has, this);
    const bool haveUnitsChanged = std::ranges::any_of(UNIT_KEYS, has);
    if (haveUnitsChanged || std::ranges::any_of(ANNOUNCED_KEYS, has)) _profile.NotifyAboutChanges(haveUnitsChanged);

    TakeObject("Ads", _profile.adsDict);
    ReadFlashSale();
    MergeSquads();
    SetGameMode();
}

void ProfileReader::MergeAccount() {
    TakeOrKeep("Gold", _profile._gold);
    TakeOrKeep("Silver", _profile._silver);
    TakeOrKeep("IsGoldDiscountLimitReached", _profile._isGoldDiscountLimitReached);
    TakeOrKeep("IsSilverDiscountLimitReached", _profile._isSilverDiscountLimitReached);
    TakeOrKeep("IsVipDiscountLimitReached", _profile._isVipDiscountLimitReached);
    if (Has("NickName")) _profile.SetPlayerName(_prefs.ValueString("NickName", _profile.PlayerName()));
    _profile.SetPlayerEmail(_prefs.ValueString("Email", _profile.PlayerEmail()));
    if (int experience = _profile.Experience(); TakeOrKeep("Experience", experience))
        _profile.SetExperience(experience);
    TakeOrKeep("DidTapjoyEngagementSend", _profile.didTapjoyEngagementSend);
}

void ProfileReader::MergeFuel() {
    if (TakeOrKeep("Fuel", _profile._fuel))
        _profile._services.broker->Publish(FuelUpdatedMessage{engine::ToInt(_profile._fuel)});
    TakeOrKeep("MaxFuel", _profile._maxFuel);

    if (TakeOrKeep("LastVisit", _profile.lastVisit.seconds))
        _profile._services.broker->Publish(LastVisitUpdatedMessage{});
}

void ProfileReader::MergeInviteFuel() {
    const bool wasAvailable = _profile.isFuelForInviteAvailable;
    Take("IsFuelForInviteAvailable", _profile.isFuelForInviteAvailable, true);
    if (_profile.isFuelForInviteAvailable == wasAvailable || !SocialSettings::OnLastInviteChanged->HasListeners())
        return;
    SocialSettings::OnLastInviteChanged->Raise();
    if (wasAvailable) _profile._services.broker->Publish(FriendInviteSuccessMessage{});
}

void ProfileReader::MergeUnits() {
    TakeOrKeep("CurrentTank", _profile._currentVehicle);
    if (!Has("Crews") && IProfileCrews::IsActive()) IProfileCrews::Current->Profile().CrewsState().Actualize();
    ReadCrews();

    if (Has("DoubleExpTanks")) GetDoubleExpVehiclesList();
    if (Has("CompletedTutorials")) GetAccomplishedTutorials();
    TakeObject(ProfileInfo::BankKitsJsonObjectName, _profile.kitsDict);
    ReadInitialAcceleration();

    if (Has("Rozar")) GetVehiclesFromDict();
    else if (IProfileCrews::IsActive()) IProfileCrews::Current->Profile().UnitsState().Actualize();
}

void ProfileReader::MergeVip() {
    if (Has("VipExpiration")) _profile.SetVipExpirationDate(_prefs.ValueInt("VipExpiration"));
    if (Has("IsPlayerVip")) _profile.SetIsPlayerVIP(_prefs.ValueBool("IsPlayerVip"));
}

void ProfileReader::MergeActivities() {
    if (Has("NovaruOffers")) ReadOffers();
    if (Has("Consumables")) LoadInventory();
    if (Has("WheelOfFortune")) LoadRoulettParamsFromDict();
    if (Has("DailyTasks") || Has("Quests")) ReadQuests();
    Take("UnreadMessages", _profile.unreadMessages);
    TakeNotifications();

    Take("NickEntered", _profile.nickEntered);
    if (Has("NickEntered")) _profile._services.broker->Publish(NickEnteredUpdatedMessage{});
    Take("NickRejected", _profile.nickRejected);
}

void ProfileReader::MergeBonuses() {
    Take("DaysInARow", _profile.daysInARow);
    Take("RatedForBonus", _profile.ratedForBonus);
    Take("IsGameRated", _profile.isGameRated);
    Take("NextDayServerTime", _profile.nextDayServerTime);
    Take("DailyBonusIsObtained", _profile.dailyBonusIsObtained);
    ReadDailyBattleBonus();
    Take("GoldKitAwardIsObtained", _profile.goldKitAwardIsObtained);
    Take("GoldKitAwardVal", _profile.goldKitAwardVal);
    Take("LastLevelUpAward", _profile.lastLevelUpAward, 1);
}

void ProfileReader::MergeSquads() {
    if (!Has("Platoons")) return;
    const engine::Json invites =
        Has("PlayerPlatoonData") ? _prefs.ValueObjectList("PlayerPlatoonData/platoonsInfo") : engine::Json();
    _profile._services.broker->Publish(SquadsUpdatedMessage{
        _prefs.ValueObjectList("Platoons"), _profile._services.gameData->SquadSettings.isEnabled, invites});
}
