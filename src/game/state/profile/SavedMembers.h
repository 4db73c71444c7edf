#pragma once
#include <algorithm>
#include <stdexcept>
#include <string_view>

/// The values that a player's game saves in his profile. The client writes these, and the server accepts no others.
namespace SavedProfile {

enum class Kind { Flag, Integer, Count, Text, Object };

struct Member {
    std::string_view key;
    Kind kind;
    /// As JSON. The server stores no longer value, since all who play pay for large profiles.
    std::size_t mostBytes = 16;
};

inline constexpr Member MEMBERS[] = {
    {"CompletedTutorials", Kind::Object, 1 << 10},  // a veteran's take about a third of each
    {"InitialAcceleration", Kind::Object, 256},
    {"OverallBattleStatisticsJson", Kind::Text, 4 << 10},
    {"LaunchesCount", Kind::Count},
    {"TutorialIndex", Kind::Integer},
    {"Achievements", Kind::Object, 4 << 10},
    {"Invert", Kind::Flag},
    {"SliderControl", Kind::Flag},
    {"FireOnDoubleTap", Kind::Flag},
    {"HideMyFlag", Kind::Flag},
    {"PushForDailyBonus", Kind::Flag},
    {"PushForUpgrade", Kind::Flag},
    {"PushForFuel", Kind::Flag},
    {"VoiceDisabled", Kind::Flag},
    {"CamToTankDistanceCheckbox", Kind::Flag},
    {"AvatarOption", Kind::Integer},
    {"ControlOption", Kind::Integer},
    {"LanguageIndex", Kind::Integer},
    {"GameMode", Kind::Integer},
    {"LastMapId", Kind::Integer},
    {"LastSessionVipStatus", Kind::Flag},
    {"DidTapjoyEngagementSend", Kind::Flag},
};

/// Returns the key. One without a row above does not compile, and so is never lost without a word.
consteval const char* Saved(const char* key) {
    if (std::ranges::count(MEMBERS, std::string_view(key), &Member::key) != 1) throw std::logic_error(key);
    return key;
}

}  // namespace SavedProfile
