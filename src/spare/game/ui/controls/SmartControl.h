#pragma once
#include "engine/Engine.h"

namespace engine {
class Collider;
}
namespace ui {
class Sprite;
}

namespace NV::SmartControls {

/// Whether a control is used in play, or is being moved in the layout editor.
enum class Mode : std::int32_t { Runtime, Maintenance };

/// A control that behaves differently in the layout editor.
class IMaintenanceControl {
public:
    virtual ~IMaintenanceControl() = default;
    virtual void SetMaintenanceMode(Mode mode) = 0;
};

/// A control whose layout is stored under a key of its own.
class ISmartControl {
public:
    virtual ~ISmartControl() = default;
    virtual const std::string& PrefsUniqId() const = 0;
    virtual engine::SceneObject& Target() const = 0;
    virtual void SaveDefaultSettings() = 0;
};

/// A control's layout as the preferences keep it.
struct TransformClass {
    /// Parses a stored layout; returns nothing if the text is not one.
    static std::optional<TransformClass> FromJson(std::string_view text);
    std::string ToJson() const;
    void SetValues(const glm::vec3& position, const glm::vec3& scale) { *this = {position, scale}; }
    /// Applies the layout to the object, treating the position as a world position.
    engine::SceneObject& GetTransform(engine::SceneObject& object) const;

    glm::vec3 localPosition{0}, localScale{1};
};

/// An on-screen control that the player may move and resize: keeps its default layout and the player's.
class SmartControl : public engine::Component, public ISmartControl {
public:
    const std::string& PrefsUniqId() const override { return _prefsUniqId; }
    engine::SceneObject& Target() const override { return *_target; }
    const engine::Ref<engine::SceneObject>& DraggableWrapper() const { return _draggableWrapper; }
    const engine::Ref<engine::Collider>& BoundsCollider() const { return _boundsCollider; }

    void SaveDefaultSettings() override { Save(DefaultKey()); }
    virtual void SaveCurrentSettings() { Save(CurrentKey()); }
    /// Applies the stored default layout; without one, the control stays where it is.
    virtual void RestoreDefaultSettings() { Restore(DefaultKey()); }
    virtual void RestoreCurrentSettings();
    void ShowHideDraggableWrapper(bool isShown);

    // Hooks for the derived controls:
    virtual void RestoreCurrentSettingsOrDefault() {}
    virtual void SetupToShowHideControl(bool) {}

protected:
    engine::OptionalRef<engine::SceneObject> _wrapper;
    std::vector<engine::Ref<engine::SceneObject>> _objectsToActivate;
    std::vector<engine::Ref<ui::Sprite>> _spritesToShow;
    std::vector<engine::Ref<engine::Component>> _componentsToDisable;

private:
    std::string DefaultKey() const { return "Default" + _prefsUniqId; }
    std::string CurrentKey() const { return "Current" + _prefsUniqId; }
    void Save(const std::string& key);
    bool Restore(const std::string& key);

    engine::Inject<engine::Preferences> _preferences;
    std::string _prefsUniqId = "control";
    engine::Ref<engine::SceneObject> _target;
    engine::OptionalRef<engine::Collider> _boundsCollider;
    engine::OptionalRef<engine::SceneObject> _draggableWrapper;
};

}  // namespace NV::SmartControls
