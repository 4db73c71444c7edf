#pragma once
#include "engine/Engine.h"

/// Queries about the device and its installed applications, and the settings that the game derives from them.
class DeviceQueries {
public:
    /// The Android API level; 0, and logged, when the system's description has none.
    static int GetSDKLevel();
    /// Language and country, as "de-AT"; "Error" when the system names none.
    static std::string GetLocale();
    static bool IsAndroidGingerBread();
    static bool IsVeryWeakDevice();
    static bool IsPackageIntalled(std::string_view packageName);

    /// Picks the high-resolution atlas if the screen is at least this wide and memory allows, else the standard one.
    static void ChooseGuiAtlas(int minScreenWidth);
    /// Chooses the interface atlas once per run; later calls change nothing.
    static void SetGuiAtlasAccordingRamAndRes();
    static void SetLowQualityForWeakDeviceOnFirstRun();
    static void MarkUserChangedQuality();

protected:
    /// Takes the game off the list of recent tasks even where quitting alone does not. Never fails.
    static void CloseActivity();
};
