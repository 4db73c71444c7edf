#pragma once
#include "engine/Engine.h"

namespace platform {

NAMED_ENUM(DeviceType, int, Unknown, Handheld, Console, Desktop);
/// How the device gets to the internet.
NAMED_ENUM(Reachability, int, NotReachable, Carrier, LocalNetwork);

/// What the game runs on. Memory is counted in megabytes, the processor's speed in megahertz.
struct DeviceFacts {
    bool IsHandheld() const { return type == DeviceType::Handheld; }

    DeviceType type = DeviceType::Desktop;
    std::string name;
    std::string model;
    std::string uniqueId;
    /// With its version; an Android build adds the API level that it is made for,
    /// as "API-33".
    std::string operatingSystem;
    int memoryMB = 0;

    std::string processorType;
    int processorCount = 1;
    int processorFrequency = 2500;

    std::string graphicsDeviceType = "OpenGLCore";
    std::string graphicsDeviceName;
    int graphicsMemoryMB = 0;
    int graphicsShaderLevel = 35;
    int screenWidth = 1920;
    int screenHeight = 1080;

    /// Language and country, as "de-AT"; empty when the system names none.
    std::string locale;
    /// The locale for numbers and money; empty unless the player has chosen a different one for them.
    std::string formatLocale;
    /// Empty without a SIM card.
    std::string simCountry;
    Reachability reachability = Reachability::LocalNetwork;
};

/// This machine's facts with the settings' "device" laid over them; a test may change them.
DeviceFacts& Device();

}  // namespace platform
