#pragma once

/// The moments at which a full-screen advertisement may be shown. They combine.
enum class AdsShowingMode { Nowhere = 0, BeforeBattle = 1, AfterBattle = 2, OnQuit = 4, Everywhere = 7 };

constexpr AdsShowingMode operator|(AdsShowingMode a, AdsShowingMode b) { return AdsShowingMode(int(a) | int(b)); }
constexpr bool Overlap(AdsShowingMode a, AdsShowingMode b) { return (int(a) & int(b)) != 0; }
