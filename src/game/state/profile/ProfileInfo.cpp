/*
 * Changes the player's account and keeps its dependent values in step. Most setters store the new
 * value first and then publish a message through the broker in _services, which must therefore be
 * set before they are called. Experience determines the level, its two thresholds and the price
 * group; the VIP date determines the VIP status, which sets the tank size, which in turn limits
 * the fuel. Purchases go through CanBuy and then ChangeBalance, where both balances are changed
 * and announced.
 */
#include "game/state/profile/ProfileInfo.h"

#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/common/prices/PriceMultiplier.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/catalogue/units/TankModuleInfos.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/FuelTank.h"
#include "game/state/profile/IBattleWallet.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/IHangar.h"
#include "game/state/project/ProjectData.h"

using namespace Novaru::Core::Prices::Common;
using namespace Novaru::Global::Messages;
using Novaru::ProjectLayer::Project;
using Novaru::ProjectLayer::ProjectData;

namespace {

constexpr int HIGHEST_LEVEL = 50;
constexpr int LARGEST_TANK = 20;
constexpr std::string_view WAS_IN_BATTLE_KEY = "WasInBattle";

}  // namespace

// ---- who the player is

void ProfileInfo::SetPlayerName(std::string name) {
    _playerName = std::move(name);
    _services.broker->Publish(NickNameChangedMessage{});
}

void ProfileInfo::SetPlayerPrivilege(int privilege) {
    // A number that matches no privilege falls back to None, so unknown values grant nothing.
    _playerPrivilege = engine::FromNumber<PlayerPrivileges>(privilege).value_or(PlayerPrivileges::None);
}

void ProfileInfo::SetCountryCode(std::string code) {
    if (_countryCode.empty()) _countryCode = std::move(code);
}

std::string ProfileInfo::FlagSprite() const {
    const std::string code = engine::ToLowerAscii(_countryCode);
    // Codes are compared and returned in lower case, so "Unknown" also gives the placeholder flag.
    return code.empty() || code == "unknown" ? std::string(Project::UNKNOWN_FLAG_NAME) : code;
}

void ProfileInfo::SetAppGuid(std::string deviceId) {
    if (deviceId == _appGUID) return;
    _appGUID = deviceId;
    AppGuidUpdated.Raise(deviceId);
}

void ProfileInfo::SetClan(std::optional<NV::Models::Clan> clan) {
    // Leaving a clan counts as a change too: an empty optional differs from a set one and is
    // announced.
    if (clan == _clan) return;
    _clan = std::move(clan);
    _services.broker->Publish(ClanChangedMessage{});
}

void ProfileInfo::SetEULAvalue(bool isAccepted) {
    _isEULAaccepted = isAccepted;
    OnEulaValueChanged.Raise(isAccepted);
}

// ---- progress

void ProfileInfo::SetExperience(int experience) {
    // Kept because CalcLevel overwrites _level; the message goes out only if the level differs,
    // and by then both thresholds are up to date.
    const int oldLevel = _level;
    _experience = experience;
    CalcLevel();
    if (_level != oldLevel) _services.broker->Publish(PlayerLevelChangedMessage{});
    // Runs even if the level stayed the same, because price groups start at experience values, not
    // at levels.
    if (_services.gameData->rules.isPriceMultiplierEnabled) ChoosePriceMultiplierGroup();
}

void ProfileInfo::CalcLevel() {
    // With 0 points the curve gives level 0, which is raised to 1. At level 50 the next threshold
    // is still that of level 51, although the level stops rising.
    _level = std::clamp(LevelForExperience(_experience), 1, HIGHEST_LEVEL);
    _prevExperience = ExperienceForLevel(_level);
    _nextExperience = ExperienceForLevel(_level + 1);
}

// ---- money

void ProfileInfo::ChoosePriceMultiplierGroup() {
    auto& groups = _services.gameData->rules.priceMultipliers;
    // The search below needs ascending order. This sorts the shared rules in place, so
    // CurrentPriceMultiplier can use the index on the same list.
    std::ranges::stable_sort(groups, {}, &PriceMultiplier::minExperience);
    const auto firstAbove = std::ranges::upper_bound(groups, _experience, {}, &PriceMultiplier::minExperience);
    // The group before the first one above the experience is the last one reached. With minimums
    // 0, 1000 and 5000 and 1200 points, the first above is index 2, so the group is 1. Below the
    // first minimum the result is -1.
    if (!groups.empty()) _currentGroupOfPriceMultiplier = int(firstAbove - groups.begin()) - 1;
    // Comes after the new index is stored, so a price that asks for the current multiplier gets
    // the new one.
    for (auto& [id, consumable] : _services.gameData->consumableInfos) consumable.UpdatePrice();
}

int ProfileInfo::CurrentPriceMultiplier() const {
    const GameRules& rules = _services.gameData->rules;
    const auto& groups = rules.priceMultipliers;
    const int index = rules.isPriceMultiplierEnabled ? _currentGroupOfPriceMultiplier : -1;
    // Prices stay unmultiplied when the feature is off, when the experience is below the first
    // group and when the list no longer reaches the stored index.
    return index >= 0 && index < std::ssize(groups) ? groups[index].multiplier : 1;
}

int ProfileInfo::GoldForFullFuelTank() const {
    return engine::ToInt(double(goldForFullFuelTank) * CurrentPriceMultiplier());
}

Price ProfileInfo::SocialActivationReward() const {
    return _services.gameData->rules.socialActivationReward.value_or(Price());
}

bool ProfileInfo::CanBuy(const Price& price) const {
    if (price.currency == PriceCurrency::Silver) return _silver >= price.value;
    if (price.currency != PriceCurrency::Gold) return false;
    // Either amount is enough by itself. They are not added, because the battle's gold already
    // includes the profile's.
    return _gold >= price.value ||
           (IBattleWallet::Current && IBattleWallet::Current->CurrentClientGold() >= price.value);
}

bool ProfileInfo::WriteoffBalance(const Price& price) {
    if (!CanBuy(price)) return false;
    // Widened before the negation, so that no int value can overflow.
    ChangeBalance(price.currency, -std::int64_t(price.value));
    return true;
}

void ProfileInfo::ReplenishBalance(const Price& price) { ChangeBalance(price.currency, price.value); }

// Shared by payments and credits, which differ only in the sign of the amount. The sum is formed
// in 64 bits before it is narrowed. A currency other than gold or silver changes neither balance,
// but the message is still published.
void ProfileInfo::ChangeBalance(PriceCurrency currency, std::int64_t amount) {
    if (currency == PriceCurrency::Gold) _gold = engine::ToInt(double(_gold + amount));
    if (currency == PriceCurrency::Silver) _silver = engine::ToInt(double(_silver + amount));
    _services.broker->Publish(ProfileMoneyChangeMessage{_gold, _silver});
}

// ---- fuel and VIP

void ProfileInfo::SetFuel(double fuel) {
    // The tank size must be set before the fuel: _maxFuel starts at 0, and until it is raised any
    // amount is cut to 0.
    _fuel = engine::Clamp(float(fuel), 0, float(_maxFuel));
    _services.broker->Publish(FuelUpdatedMessage{engine::ToInt(_fuel)});
}

void ProfileInfo::RefuelByTime(double seconds) {
    const int secondsPerCan = _services.gameData->refuellingTime;
    // With 60 seconds per can, 90 seconds add 1.5 cans. A rate of 0 or less is not divided by; the
    // fuel is then set to its present value, which still publishes the message.
    SetFuel(seconds > 0 && secondsPerCan > 0 ? _fuel + seconds / secondsPerCan : _fuel);
}

void ProfileInfo::SetMaxFuel(int maxFuel) {
    _maxFuel = std::clamp(maxFuel, 1, LARGEST_TANK);
    // Fuel that no longer fits is lost: 12 cans become 10 when the tank shrinks to 10.
    _fuel = engine::Clamp(_fuel, 0, _maxFuel);
    _services.broker->Publish(MaxFuelUpdatedMessage{_maxFuel});
}

void ProfileInfo::SetIsPlayerVIP(bool isVip) {
    // The new status is stored before the comparison with the old one, and SizeFor below relies on
    // that, since it reads the status from this profile.
    if (std::exchange(_isPlayerVip, isVip) == isVip) return;
    _services.broker->Publish(VipStatusUpdatedMessage{isVip});
    SetMaxFuel(FuelTank::SizeFor(*this));
}

void ProfileInfo::SetVipExpirationDate(std::int64_t date) {
    SetVipExpirationDate(date, ProjectData::CorrectedCurrentTimeStamp());
}

void ProfileInfo::SetVipExpirationDate(std::int64_t date, UnixTimeStamp now) {
    _vipExpirationDate = date;
    const double second = std::trunc(now.seconds);
    const bool isTimeKnown = second > Project::TIME_BUGFIX_1970_SECONDS;
    // The expiry second itself is no longer VIP: for a date of 2000000000, a known time of
    // 1999999999 counts and 2000000000 does not.
    SetIsPlayerVIP(isTimeKnown && second < double(date));
}

// ---- units

bool ProfileInfo::IsNewbie() const {
    return BattleStatistics::BattlesCount() < GameManager::NEWBIE_BATTLES_AMOUNT &&
           _currentVehicle == GameManager::NEWBIE_VEHICLE_ID;
}

bool ProfileInfo::WasInBattle() {
    const auto& preferences = engine::Preferences::Current();
    // Without a stored answer, the battle count supplies one, which is saved at once. Later calls
    // read the saved value, even if the count has changed since.
    if (!preferences.HasKey(WAS_IN_BATTLE_KEY)) SetWasInBattle(BattleStatistics::BattlesCount() > 0);
    return preferences.GetInt(WAS_IN_BATTLE_KEY) != 0;
}

void ProfileInfo::SetWasInBattle(bool wasInBattle) {
    engine::Preferences::Current().SetInt(WAS_IN_BATTLE_KEY, wasInBattle);
}

void ProfileInfo::RepairModuleDeliveryTimes() {
    if (!TankModuleInfos::Instance) return;
    const std::vector<float>& minutes = TankModuleInfos::Instance->inventionTime;
    if (minutes.empty()) return;

    const GameTimeStamp now = GameData::CurrentTimeStamp();
    for (const auto& [id, upgrades] : vehicleUpgrades) {
        // The absolute difference also catches times that lie too far in the past.
        if (std::abs(upgrades->moduleReadyTime - now) <= MAX_TIME_INTERVAL) continue;
        // The awaited module is being delivered for the level after its present one. The sum is
        // 64-bit, so even the largest int level can be raised by one.
        const std::int64_t nextLevel = std::int64_t(upgrades->GetModuleLevel(upgrades->awaitedModule)) + 1;
        // Levels beyond the table use its last entry: with 5 entries, level 7 reads index 4.
        const float delivery = minutes[engine::Clamp(nextLevel, 0, std::ssize(minutes) - 1)];
        upgrades->moduleReadyTime = now + delivery * Clock::MINUTE_SECONDS;
    }
}

engine::Json ProfileInfo::UserTanksDict() const {
    engine::Json units = engine::Json::Object();
    for (const auto& [id, upgrades] : vehicleUpgrades) units.Set(std::to_string(id), upgrades->ToDictionary());
    return units;
}

// ---- the tutorial

bool ProfileInfo::IsTutorialAccomplished(Tutorials step) const {
    return accomplishedTutorials.contains(step) && accomplishedTutorials.at(step);
}

int ProfileInfo::TutorialIndex() const {
    constexpr auto STEPS = engine::ValuesOf<Tutorials>();
    // A gap counts, whatever was done after it: if only enterName is done, the result is 0. When
    // all six steps are done it is 6, one past the last step.
    const auto firstOpen = std::ranges::find_if(STEPS, [&](Tutorials step) { return !IsTutorialAccomplished(step); });
    return int(firstOpen - STEPS.begin());
}

// Judges by level and owned units instead of the recorded steps. At level 3 the first three steps
// count as done, but vehicleUpgrade and buyCamouflage need level 4; buyVehicle needs a second
// unit.
bool ProfileInfo::GetTutorDefaultValue(Tutorials step) const {
    switch (step) {
        case Tutorials::battleTutorial:
        case Tutorials::enterName: return _level > 1;
        case Tutorials::goToBattle: return _level > 2;
        case Tutorials::vehicleUpgrade:
        case Tutorials::buyCamouflage: return _level > 3;
        case Tutorials::buyVehicle: return vehicleUpgrades.size() > 1;
    }
    // Reached only by a value outside the enum, since each named step returns above.
    return false;
}

// ---- the rest

bool ProfileInfo::IsVoiceDisablingAvailable() {
    return Localizer::Instance->Language() == Localizer::LocalizationLanguage::Russian;
}

void ProfileInfo::AfterErrorInforming() {
    // Without a hangar to leave, the game itself is quit.
    if (!IHangar::Current) return GameData::QuitGame();
    IHangar::Current->QuitWithoutAsking();
}
