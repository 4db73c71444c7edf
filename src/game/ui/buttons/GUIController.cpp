/*
 * Passes a click on to the listeners registered under the clicked object's name, and offers static
 * helpers for scrolling and for finding objects. Each of the two click methods has its own map,
 * and Route does the lookup for both, so a listener in one map does not hear clicks sent through
 * the other. The first controller to wake becomes Instance; one that wakes while it exists
 * destroys itself.
 */
#include "game/ui/buttons/GUIController.h"

#include "engine/interface/Interface.h"
#include "game/common/logging/legacy/DT.h"

COMPONENT(GUIController, ButtonClick, ButtonClickUIItem);

static constexpr float JUMP = 2, ARRIVED = -1, NEAR_ENOUGH = .01f, SCROLL_SECONDS = .3f;

/// Calls the listeners for this name. The name is a copy, since a listener may rename the button.
static void Route(auto& clicks, std::string name, auto... more) {
    // Looks the name up with find, since indexing would add an empty event for each unknown name.
    // An entry can also outlive its listeners, hence the second check.
    const auto entry = clicks.find(name);
    if (entry != clicks.end() && entry->second.HasListeners()) entry->second.Raise(name, more...);
    else DT::LogWarning("Nobody listens to the click on {0}", name);
}

void GUIController::OnWake() {
    if (Instance) return Destroy();
    Instance = this;
}

void GUIController::OnStart() { halfScreenWidth = ui::Interface::NATIVE_SIZE.x * .5f; }

void GUIController::RemoveButtonClickListener(const std::string& name, const Handler& handler) {
    if (auto entry = _buttonClicks.find(name); entry != _buttonClicks.end()) entry->second.Remove(handler);
}

void GUIController::ListenButtonClickUIItem(const std::string& name, const ItemHandler& handler) {
    _buttonClicksUIItem[name].Add(handler);
}

void GUIController::ButtonClick(ui::TouchItem::Sender item) { Route(_buttonClicks, item->Name()); }

void GUIController::ButtonClickUIItem(ui::TouchItem::Sender item) { Route(_buttonClicksUIItem, item->Name(), item); }

float GUIController::ScrollPanel(ui::ScrollArea& area, float value) {
    // A negative value passes straight through, so a caller can keep feeding the result back after
    // arrival.
    if (value < 0) return value;
    bool isJump = value >= JUMP;
    // For example, 2.3 jumps to .3, while .3 glides there; 1.5 is cut to 1. The result no longer
    // carries the added 2, so a jump is requested only once.
    float target = std::min(isJump ? value - JUMP : value, 1.f);
    area.GlideTo(target, isJump ? 0 : SCROLL_SECONDS);
    return std::abs(area.Value() - target) < NEAR_ENOUGH ? ARRIVED : target;
}

engine::SceneObject* GUIController::CheckReferentObject(const engine::SceneObject& parent, std::string_view path,
                                                        engine::Ref<engine::SceneObject> current) {
    return current ? current.Get() : Find(parent, path, true);
}

GUIController::Objects GUIController::CheckReferentObject(const engine::SceneObject& parent,
                                                          std::span<const std::string_view> paths,
                                                          const Objects& current) {
    // A list with entries is returned as it is, without checking them. Otherwise missing paths are
    // skipped, so the result can be shorter than the paths and its indexes need not match theirs.
    if (!current.empty()) return current;
    Objects found;
    for (std::string_view path : paths)
        if (auto* child = Find(parent, path, true)) found.emplace_back(child);
    return found;
}

engine::SceneObject* GUIController::Find(const engine::SceneObject& parent, std::string_view path, bool verbose) {
    engine::SceneObject* child = parent.Below(path);
    if (!child && verbose) DT::LogError("\"{0}\" not found!", path);
    return child;
}

void GUIController::LogMissingComponent(std::string_view type, std::string_view path) {
    DT::LogError("Cannot find component \"{0}\" in \"{1}\"!", type, path);
}
