#include "platform/Device.h"

#include <fstream>

#include "platform/Build.h"
#include "platform/MachineFacts.h"
#include "support/Stage.h"

using namespace platform;

namespace {

void Write(const engine::Path& file, std::string_view text) {
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << text;
}

}  // namespace

TEST(Device, ReadsWhatLinuxTells) {
    TempFolder root;
    Write(root.path / "proc/meminfo", "MemFree: 5 kB\nMemTotal:       16777216 kB\n");
    Write(root.path / "proc/cpuinfo", "model\t\t: 85\nmodel name\t: Quick Chip 9\n");
    Write(root.path / "sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq", "4200000\n");
    Write(root.path / "sys/class/drm/card0-DP-1/modes", "");
    Write(root.path / "sys/class/drm/card0-DP-2/modes", "2560x1440\n1920x1080\n");
    Write(root.path / "etc/machine-id", "0123456789abcdef\n");
    setenv("LC_ALL", "de_AT.UTF-8", true);

    const DeviceFacts facts = ReadMachineFacts(root.path);
    EXPECT_EQ(facts.memoryMB, 16384);
    EXPECT_EQ(facts.processorType, "Quick Chip 9");
    EXPECT_EQ(facts.processorFrequency, 4200);
    EXPECT_EQ(std::pair(facts.screenWidth, facts.screenHeight), std::pair(2560, 1440));
    EXPECT_EQ(facts.locale, "de-AT");
    EXPECT_EQ(facts.uniqueId.size(), 32);
    EXPECT_FALSE(facts.uniqueId.contains("0123456789abcdef"));
}

TEST(Device, IsAnOrdinaryDesktopWhereLinuxTellsNothing) {
    TempFolder root;
    setenv("LC_ALL", "C.UTF-8", true);
    const DeviceFacts facts = ReadMachineFacts(root.path);
    EXPECT_EQ(facts.processorFrequency, 2500);
    EXPECT_FALSE(facts.IsHandheld());
    EXPECT_EQ(facts.locale, "");
}

TEST(Device, SettingsLayAPhoneOverTheMachine) {
    Stage stage;
    stage.settings.LayOver(engine::Json::Parse(
        R"({"device": {"type": "Handheld", "memoryMB": 2048, "reachability": "Carrier", "screenWidth": "wide"}})"));
    EXPECT_TRUE(Device().IsHandheld());
    EXPECT_EQ(Device().memoryMB, 2048);
    EXPECT_EQ(Device().reachability, Reachability::Carrier);
    EXPECT_EQ(Device().screenWidth, ReadMachineFacts().screenWidth);
    EXPECT_EQ(stage.Logged("device.screenWidth"), 1);
    EXPECT_EQ(Build().target, Target::Android);
    EXPECT_TRUE(Device().operatingSystem.ends_with("API-33"));
}
