// The members of the server's data that only have to be stored.
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/ProfileReader.h"
#include "game/state/profile/SavedMembers.h"

using SavedProfile::Saved;

namespace {

/// How a field is set if its member has no usable value.
struct Fallback {
    enum class Rule { TakesValue, Stays, IsNotMerged };

    constexpr Fallback(double value) : value(value) {}
    constexpr Fallback(Rule rule) : rule(rule) {}

    Rule rule = Rule::TakesValue;
    double value = 0;
};
using enum Fallback::Rule;

constexpr bool ANNOUNCED = true;

}  // namespace

/// A member that is only stored. Adding one takes a field of ProfileFields.h and a row of these tables; one that the
/// game itself changes and saves also takes a row of SavedMembers.h, whose key stands here as `Saved("...")`.
struct ProfileReader::Member {
    std::string_view key;  // "DailyBattleBonus/day" is the "day" of that object
    std::variant<bool ProfileInfo::*, int ProfileInfo::*, float ProfileInfo::*, double ProfileInfo::*> field;
    Fallback inLoad;           // in a whole profile, where the member may also be missing
    Fallback inMerge;          // in the changes of an answer; a wrong value that changes nothing is logged
    bool isAnnounced = false;  // whether a change is announced to the hangar
};

std::span<const ProfileReader::Member> ProfileReader::MembersBeforeUnits() {
    using P = ProfileInfo;
    static constexpr Member MEMBERS[] = {
        {"IsGoldDiscountLimitReached", &P::_isGoldDiscountLimitReached, false, Stays, ANNOUNCED},
        {"IsSilverDiscountLimitReached", &P::_isSilverDiscountLimitReached, false, Stays, ANNOUNCED},
        {"IsVipDiscountLimitReached", &P::_isVipDiscountLimitReached, false, Stays, ANNOUNCED},
        {Saved("LastSessionVipStatus"), &P::_lastSessionVipStatus, false, IsNotMerged},
        {"VipSilverRate", &P::_vipSilverRate, Stays, IsNotMerged},
        {"VipExpRate", &P::_vipExpRate, Stays, IsNotMerged},
    };
    return MEMBERS;
}

std::span<const ProfileReader::Member> ProfileReader::Members() {
    using P = ProfileInfo;
    static constexpr Member MEMBERS[] = {
        {"LastLevelUpAward", &P::lastLevelUpAward, 1, 1},

        {Saved("Invert"), &P::isInvert, false, IsNotMerged},
        {Saved("SliderControl"), &P::isSliderControl, true, IsNotMerged},
        {Saved("FireOnDoubleTap"), &P::isFireOnDoubleTap, false, IsNotMerged},
        {Saved("HideMyFlag"), &P::isHideMyFlag, false, IsNotMerged},
        {Saved("PushForDailyBonus"), &P::isPushForDailyBonus, true, IsNotMerged},
        {Saved("PushForUpgrade"), &P::isPushForUpgrade, true, IsNotMerged},
        {Saved("PushForFuel"), &P::isPushForFuel, true, IsNotMerged},
        {Saved("CamToTankDistanceCheckbox"), &P::camToTankDistanceCheckbox, true, IsNotMerged},
        {Saved("VoiceDisabled"), &P::isVoiceDisabled, false, IsNotMerged},

        {Saved("LaunchesCount"), &P::launchesCount, 1, IsNotMerged},
        {"NextDayServerTime", &P::nextDayServerTime, 0, 0},
        {"DailyBonusIsObtained", &P::dailyBonusIsObtained, false, false},
        {"DailyBonusIndex", &P::dailyBonusIndex, 0, IsNotMerged},
        {"DailyBattleBonus/day", &P::dailyBonusDay, 0, Stays},
        {"DailyBattleBonus/missed", &P::dailyBonusMissed, 0, Stays},
        {"DailyBattleBonus/isAvailable", &P::isDailyBonusAvailable, false, Stays},
        {"DailyBattleBonus/isAdsAvailable", &P::isDailyAdsBonusAvailable, false, Stays},
        {"GoldKitAwardIsObtained", &P::goldKitAwardIsObtained, true, false},
        {"GoldKitAwardVal", &P::goldKitAwardVal, 0, 0},

        {"IsSocialActivated", &P::isSocialActivated, false, IsNotMerged},
        {Saved("LastMapId"), &P::lastMapId, 0, IsNotMerged},
        {"NickEntered", &P::nickEntered, true, false},
        {"NickRejected", &P::nickRejected, true, false},
        {"DaysInARow", &P::daysInARow, 0, 0},
        {"RatedForBonus", &P::ratedForBonus, false, false},
        {"IsGameRated", &P::isGameRated, false, false},
        {"UnreadMessages", &P::unreadMessages, 0, 0, ANNOUNCED},
    };
    return MEMBERS;
}

engine::Json ProfileReader::ValueToSave(const ProfileInfo& profile, std::string_view key) {
    for (const std::span<const Member> members : {Members(), MembersBeforeUnits()})
        for (const Member& member : members)
            if (member.key == key)
                return std::visit([&](auto field) { return engine::Json(profile.*field); }, member.field);
    throw std::logic_error(fmt::format("the profile has no field for \"{}\"", key));
}

void ProfileReader::LoadMembers(std::span<const Member> members) {
    for (const Member& member : members) {
        const auto load = [&]<class T>(T ProfileInfo::* field) {
            T& value = _profile.*field;
            ReadOrDefault(member.key, value, member.inLoad.rule == Stays ? value : T(member.inLoad.value));
        };
        std::visit(load, member.field);
    }
}

void ProfileReader::MergeMembers(std::span<const Member> members) {
    for (const Member& member : members) {
        const auto merge = [&]<class T>(T ProfileInfo::* field) {
            if (member.inMerge.rule == Stays) ReadIfValid(member.key, _profile.*field);
            else ReadOrDefault(member.key, _profile.*field, T(member.inMerge.value));
        };
        if (member.inMerge.rule != IsNotMerged && _prefs.Contains(member.key)) std::visit(merge, member.field);
    }
}

bool ProfileReader::HasAnnounced(std::span<const Member> members) const {
    return std::ranges::any_of(members, [&](const Member& member) { return member.isAnnounced && Has(member.key); });
}
