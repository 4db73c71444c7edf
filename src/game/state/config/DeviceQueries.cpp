/*
 * Reads the device's description and the running Android activity, and derives the interface atlas
 * and the first graphics level from them. Preferences that must outlast the run are saved at once,
 * while the choice of atlas is guarded by a flag that lasts for one run. Calls into the activity
 * may throw; the exceptions are caught here and become a log entry or a plain false.
 */
#include "game/state/config/DeviceQueries.h"

#include "engine/graphics/Quality.h"
#include "engine/interface/look/Image.h"
#include "engine/text/Strings.h"
#include "game/common/logging/Log.h"
#include "game/state/project/quality/QualityLevels.h"
#include "platform/Activity.h"
#include "platform/Device.h"

using Novaru::Core::Analysis::Log;
using platform::Activity;
using platform::Device;

namespace {

constexpr int WEAK_DEVICE_MAX_MEMORY_MB = 3072;
constexpr int WEAK_DEVICE_MAX_FREQUENCY = 1500;
constexpr int SHARP_ATLAS_MIN_MEMORY_MB = 700;
constexpr int SHARP_ATLAS_MIN_SCREEN_WIDTH = 600;

/// Tries the ways to end an activity from the most thorough one down.
void FinishActivity() {
    constexpr std::array METHODS{"finishAndRemoveTask", "finishAffinity", "finish"};
    for (std::string_view method : METHODS) {
        try {
            Activity::Current().Call(method);
            // The first method that does not throw ends the loop, so a weaker one runs only after
            // all stronger ones have failed.
            return engine::LogInfo("GameData.QuitGame: {} called", method);
        } catch (const std::exception& failure) {
            // Only the last failure is an error, since after an earlier one there is still another
            // method to try.
            if (method == METHODS.back()) engine::LogError("All Android quit methods failed: {}", failure.what());
            else engine::LogWarning("{} failed: {}", method, failure.what());
        }
    }
}

}  // namespace

int DeviceQueries::GetSDKLevel() {
    constexpr std::string_view MARK = "API-";
    const std::string& system = Device().operatingSystem;
    const std::size_t at = system.find(MARK);
    // From "API-30" this takes "30". If the text ends too early, substr returns fewer characters,
    // and the size check below rejects them.
    const std::string digits = at == system.npos ? "" : system.substr(at + MARK.size(), 2);
    if (auto level = engine::ParseInteger(digits); level && digits.size() == 2) return *level;
    Log::Error(fmt::format("Не смогли определить Android API Level. apiLevelString = {0}", digits), true);
    return 0;
}

std::string DeviceQueries::GetLocale() { return Device().locale.empty() ? "Error" : Device().locale; }

bool DeviceQueries::IsAndroidGingerBread() {
    constexpr std::string_view VERSION = "2.3.";
    const std::string& system = Device().operatingSystem;
    // Without "Android" the inner find returns npos, and a search from there finds nothing. A
    // digit must follow the mark: "Android OS 2.3.6" matches, while "2.3.x" only moves the search
    // on to the next occurrence.
    for (auto at = system.find(VERSION, system.find("Android")); at != system.npos; at = system.find(VERSION, at + 1))
        if (std::isdigit(static_cast<unsigned char>(system[at + VERSION.size()]))) return true;
    return false;
}

bool DeviceQueries::IsVeryWeakDevice() {
    // One limit is enough, and both are inclusive: 4096 MB with a frequency of 1500 is weak, 3073
    // MB with 1501 is not.
    return Device().memoryMB <= WEAK_DEVICE_MAX_MEMORY_MB || Device().processorFrequency <= WEAK_DEVICE_MAX_FREQUENCY;
}

bool DeviceQueries::IsPackageIntalled(std::string_view packageName) {
    try {
        return Activity::Current().CanLaunch(packageName);
    } catch (const std::exception&) {
        // A query that fails counts as not installed; the caller cannot tell the two apart.
        return false;
    }
}

void DeviceQueries::ChooseGuiAtlas(int minScreenWidth) {
    const bool isSharp = Device().screenWidth >= minScreenWidth && Device().memoryMB >= SHARP_ATLAS_MIN_MEMORY_MB;
    ui::Image::SetVariant(isSharp ? "2x" : "1x");
    engine::LogInfo("Interface atlas: {}", ui::Image::Variant());
}

void DeviceQueries::SetGuiAtlasAccordingRamAndRes() {
    static engine::PerRun<bool> isChosen;
    if (!std::exchange(*isChosen, true)) ChooseGuiAtlas(SHARP_ATLAS_MIN_SCREEN_WIDTH);
}

void DeviceQueries::SetLowQualityForWeakDeviceOnFirstRun() {
    auto& preferences = engine::Preferences::Current();
    // A level that is already stored is never overwritten, whoever stored it. A stronger device
    // stores nothing here, so it is checked again on the next run.
    if (preferences.HasKey(QualityLevels::GRAPHICS_LEVEL_KEY) || !IsVeryWeakDevice()) return;
    engine::LogInfo("[GameData] Weak device detected. Setting quality to Low.");
    engine::Quality::Current().SetLevel(0);
    preferences.SetInt(QualityLevels::GRAPHICS_LEVEL_KEY, 0);
    preferences.Save();
}

void DeviceQueries::MarkUserChangedQuality() {
    engine::Preferences::Current().SetInt(QualityLevels::USER_CHANGED_QUALITY_KEY, 1);
    engine::Preferences::Current().Save();
}

void DeviceQueries::CloseActivity() {
    FinishActivity();
    try {
        Activity::Current().Call("closeAllPanels");
    } catch (const std::exception& failure) {
        // The activity may already be finishing at this point, so a failure is only worth a
        // warning.
        engine::LogWarning("closeAllPanels failed: {}", failure.what());
    }
}
