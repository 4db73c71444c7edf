#include "platform/MachineFacts.h"

#include <charconv>
#include <fstream>
#include <thread>

#include "engine/crypto/Digest.h"

namespace fs = std::filesystem;

namespace platform {
namespace {

constexpr std::size_t UNIQUE_ID_LENGTH = 32;

/// What follows the key in the first line that begins with it, without separators and quotes.
std::string ReadValue(const fs::path& file, std::string_view key = {}) {
    std::ifstream stream(file);
    for (std::string line; std::getline(stream, line);) {
        if (!line.starts_with(key)) continue;
        line.erase(0, line.find_first_not_of(" \t:=\"", key.size()));
        line.erase(line.find_last_not_of(" \"") + 1);
        return line;
    }
    return {};
}

/// 0 when the text does not begin with one.
std::int64_t LeadingNumber(std::string_view text) {
    std::int64_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

std::vector<fs::path> SortedEntries(const fs::path& folder) {
    std::error_code absent;
    std::vector<fs::path> entries(fs::directory_iterator(folder, absent), {});
    std::ranges::sort(entries);
    return entries;
}

void ReadProcessor(const fs::path& root, DeviceFacts& facts) {
    facts.processorType = ReadValue(root / "proc/cpuinfo", "model name");
    facts.processorCount = std::max(1, int(std::thread::hardware_concurrency()));
    // Only the top speed says how strong a processor is: the present one sinks while it idles.
    auto kilohertz = LeadingNumber(ReadValue(root / "sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq"));
    if (kilohertz > 0) facts.processorFrequency = int(kilohertz / 1000);
}

void ReadGraphics(const fs::path& root, DeviceFacts& facts) {
    for (const fs::path& entry : SortedEntries(root / "sys/class/drm")) {
        if (facts.graphicsDeviceName.empty()) {
            facts.graphicsDeviceName = ReadValue(entry / "device/uevent", "DRIVER");
            facts.graphicsMemoryMB = int(LeadingNumber(ReadValue(entry / "device/mem_info_vram_total")) >> 20);
        }
        std::string mode = ReadValue(entry / "modes");
        std::size_t times = mode.find('x');
        if (times == mode.npos) continue;
        facts.screenWidth = int(LeadingNumber(mode));
        facts.screenHeight = int(LeadingNumber(mode.substr(times + 1)));
        return;
    }
}

/// From the first of the variables that is set. "de_AT.UTF-8" becomes "de-AT".
std::string ReadLocale(std::initializer_list<const char*> variables) {
    for (const char* variable : variables) {
        const char* value = std::getenv(variable);
        if (!value || !*value) continue;
        std::string locale(value, std::strcspn(value, ".@"));
        std::ranges::replace(locale, '_', '-');
        return locale == "C" || locale == "POSIX" ? "" : locale;
    }
    return {};
}

/// The machine's own id is a secret of the system, so only a digest that is the game's own is shown.
std::string ReadUniqueId(const fs::path& root) {
    std::string machineId = ReadValue(root / "etc/machine-id");
    return machineId.empty() ? "" : engine::Sha512Hex("Marrowgate device " + machineId).substr(0, UNIQUE_ID_LENGTH);
}

}  // namespace

DeviceFacts ReadMachineFacts(const fs::path& root) {
    DeviceFacts facts;
    facts.name = ReadValue(root / "proc/sys/kernel/hostname");
    facts.model = ReadValue(root / "sys/class/dmi/id/product_name");
    if (facts.model.empty()) facts.model = "PC";
    facts.uniqueId = ReadUniqueId(root);
    facts.operatingSystem = fmt::format("Linux {} {}", ReadValue(root / "proc/sys/kernel/osrelease"),
                                        ReadValue(root / "etc/os-release", "PRETTY_NAME"));
    facts.memoryMB = int(LeadingNumber(ReadValue(root / "proc/meminfo", "MemTotal")) / 1024);
    facts.locale = ReadLocale({"LC_ALL", "LC_MESSAGES", "LANG"});
    facts.formatLocale = ReadLocale({"LC_MONETARY", "LC_NUMERIC"});
    ReadProcessor(root, facts);
    ReadGraphics(root, facts);
    return facts;
}

}  // namespace platform
