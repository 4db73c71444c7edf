#pragma once
#include <cstdint>

namespace Novaru::Core::Crews::Views {

/// A crew's status for the player and the installed unit.
enum class CrewFlags : std::int32_t {
    None = 0,
    Selected = 1,
    Hidden = 32,
    Special = 64,
    ComingSoon = 128,
    NotAvailableByLevel = 256,
    ForInstalledUnit = 512,
    Purchased = 1024,  // and still in service
    Installed = 2048,
    Temporary = 4096,
    UpgradedMaximally = 8192,
    ForVip = 16384,
    WaitingDiscountEnd = 32768,
    WaitingNextLevel = 65536,
    WaitingServiceTimeEnd = 131072,
    Waitings = WaitingDiscountEnd | WaitingNextLevel | WaitingServiceTimeEnd,
    NotForShop = Hidden | Special,
    HiddenIfNotPurchased = NotForShop | ComingSoon,
};

constexpr CrewFlags operator|(CrewFlags first, CrewFlags second) { return CrewFlags(int(first) | int(second)); }
constexpr CrewFlags operator&(CrewFlags first, CrewFlags second) { return CrewFlags(int(first) & int(second)); }

inline namespace CrewFlagsEx {

constexpr bool HasAny(CrewFlags flags, CrewFlags comparableFlags) {
    return (flags & comparableFlags) != CrewFlags::None;
}
constexpr void Add(CrewFlags& flags, CrewFlags addFlags, bool condition = true) {
    if (condition) flags = flags | addFlags;
}
/// The predicate is evaluated only if `conditionFlags` contains all of `addFlags`.
constexpr void Add(CrewFlags& flags, CrewFlags addFlags, CrewFlags conditionFlags, auto predicate) {
    Add(flags, addFlags, (conditionFlags & addFlags) == addFlags && predicate());
}
constexpr void Remove(CrewFlags& flags, CrewFlags removed) { flags = CrewFlags(int(flags) & ~int(removed)); }

}  // namespace CrewFlagsEx

}  // namespace Novaru::Core::Crews::Views
