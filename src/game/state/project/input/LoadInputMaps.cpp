/*
 * Moves key maps and input behaviours between the current scene's objects and XML text in the
 * preferences. Restore looks for a marker entry: if it is there, the stored text is imported,
 * otherwise the default keys are loaded and stored along with the marker. Loading and saving build
 * their keys with the same helpers, so stored text is found again only while ids, categories and
 * layouts stay the same.
 */
#include "game/state/project/input/LoadInputMaps.h"

#include "engine/input/InputMap.h"

using namespace engine;

COMPONENT(LoadInputMaps);

namespace {
constexpr auto PREFS_BASE_KEY = "Marrowgate", PLAYER_NAME = "Player0";
constexpr auto REFRESH_KEY = "KeyloomSetted12_3_122017";  // present once maps have been stored

std::string GetBasePrefsKey() { return fmt::format("{}|playerName={}", PREFS_BASE_KEY, PLAYER_NAME); }

std::string GetInputBehaviorPrefsKey(const InputBehavior& behavior) {
    return fmt::format("{}|dataType=InputBehavior|id={}", GetBasePrefsKey(), behavior.id);
}

// Category and layout alone tell maps apart here, so two maps that share both also share one
// entry. Changing this text cuts players off from what they have stored.
std::string GetControllerMapPrefsKey(const InputMap& map) {
    return fmt::format(
        "{0}|dataType=ControllerMap|controllerMapType={1}|categoryId={2}|layoutId={3}"
        "|hardwareIdentifier={1}",
        GetBasePrefsKey(), NameOf(ControllerType::Keyboard), map.categoryId, map.layoutId);
}

// Empty text counts as nothing stored, and the target then stays as it is, without a warning.
void Import(auto& target, const std::string& key) {
    const std::string xml = Preferences::Current().GetString(key);
    if (!xml.empty() && !target.ImportXml(xml)) LogWarning("The stored controls {} are damaged", key);
}
}  // namespace

std::vector<InputMap*> LoadInputMaps::UserAssignableMaps() {
    std::vector<InputMap*> maps = Scenes::Current().FindAll<InputMap>();
    std::erase_if(maps, [](const InputMap* map) { return !map->isUserAssignable; });
    return maps;
}

void LoadInputMaps::Restore() {
    if (Preferences::Current().HasKey(REFRESH_KEY)) return LoadAllMaps();
    LoadDefaultMaps();
    SaveAllMaps();
}

void LoadInputMaps::LoadAllMaps() {
    for (InputBehavior* behavior : Scenes::Current().FindAll<InputBehavior>())
        Import(*behavior, GetInputBehaviorPrefsKey(*behavior));
    for (InputMap* map : UserAssignableMaps()) Import(*map, GetControllerMapPrefsKey(*map));
}

void LoadInputMaps::SaveAllMaps() {
    Preferences& preferences = Preferences::Current();
    for (const InputBehavior* behavior : Scenes::Current().FindAll<InputBehavior>())
        preferences.SetString(GetInputBehaviorPrefsKey(*behavior), behavior->ToXml());
    for (const InputMap* map : UserAssignableMaps())
        preferences.SetString(GetControllerMapPrefsKey(*map), map->ToXml());
    // Restore checks only that this entry exists, so the number has no meaning of its own.
    preferences.SetInt(REFRESH_KEY, 1);
    preferences.Save();
}

void LoadInputMaps::LoadDefaultMaps() {
    for (InputMap* map : UserAssignableMaps()) map->LoadDefaults();
}
