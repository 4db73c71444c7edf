#include "platform/Device.h"

#include "engine/graphics/Screen.h"
#include "platform/Build.h"
#include "platform/MachineFacts.h"
#include "platform/Setting.h"

namespace platform {
namespace {

constexpr int ANDROID_API_LEVEL = 33;

void LaySettingsOver(DeviceFacts& facts) {
    const auto lay = [](auto& fact, std::string_view key) { LayOver(fact, "device", key); };
    lay(facts.type, "type");
    lay(facts.name, "name");
    lay(facts.model, "model");
    lay(facts.uniqueId, "uniqueId");
    lay(facts.operatingSystem, "operatingSystem");
    lay(facts.memoryMB, "memoryMB");
    lay(facts.processorType, "processorType");
    lay(facts.processorCount, "processorCount");
    lay(facts.processorFrequency, "processorFrequency");
    lay(facts.graphicsDeviceType, "graphicsDeviceType");
    lay(facts.graphicsDeviceName, "graphicsDeviceName");
    lay(facts.graphicsMemoryMB, "graphicsMemoryMB");
    lay(facts.graphicsShaderLevel, "graphicsShaderLevel");
    lay(facts.screenWidth, "screenWidth");
    lay(facts.screenHeight, "screenHeight");
    lay(facts.locale, "locale");
    lay(facts.formatLocale, "formatLocale");
    lay(facts.simCountry, "simCountry");
    lay(facts.reachability, "reachability");
}

}  // namespace

DeviceFacts& Device() {
    static engine::PerRun<std::optional<DeviceFacts>> device;
    if (*device) return **device;

    DeviceFacts facts = ReadMachineFacts();
    if (engine::Screen::IsThere() && !engine::Screen::Current().graphicsDeviceName.empty())
        facts.graphicsDeviceName = engine::Screen::Current().graphicsDeviceName;
    if (Build().target == Target::Android) facts.operatingSystem += fmt::format(" / API-{}", ANDROID_API_LEVEL);
    LaySettingsOver(facts);
    return device->emplace(std::move(facts));
}

}  // namespace platform
