/*
 * Stores a control's position and scale as JSON text in the preferences, with one key for the
 * default layout and one for the current layout. Save writes the target's values; Restore parses
 * the text, applies it and reports whether it could. The keys are built from the control's id, so
 * controls with the same id would overwrite each other's layouts.
 */
#include "game/ui/controls/SmartControl.h"

#include "engine/interface/Sprite.h"
#include "engine/physics/Collider.h"

using engine::Json;

COMPONENT(NV::SmartControls::SmartControl, _wrapper, _prefsUniqId, _target, _boundsCollider, _draggableWrapper,
          _objectsToActivate, _spritesToShow, _componentsToDisable);

namespace NV::SmartControls {

namespace {
Json Write(const glm::vec3& vector) { return Json::Object({{"x", vector.x}, {"y", vector.y}, {"z", vector.z}}); }

// The fallback works per component, so an unusable y does not discard x and z.
glm::vec3 Read(const Json& vector, double fallback) {
    return {vector["x"].DoubleOr(fallback), vector["y"].DoubleOr(fallback), vector["z"].DoubleOr(fallback)};
}
}  // namespace

std::optional<TransformClass> TransformClass::FromJson(std::string_view text) {
    auto record = Json::TryParse(text);
    if (!record || !record->Has("localPosition")) return std::nullopt;
    // Position falls back to 0 but scale to 1, because a scale of 0 would collapse the object.
    return TransformClass{Read((*record)["localPosition"], 0), Read((*record)["localScale"], 1)};
}

std::string TransformClass::ToJson() const {
    return Json::Object({{"localPosition", Write(localPosition)}, {"localScale", Write(localScale)}, {"isSet", false}})
        .ToText();
}

engine::SceneObject& TransformClass::GetTransform(engine::SceneObject& object) const {
    object.SetWorldPosition(localPosition);
    object.SetScale(localScale);
    return object;
}

void SmartControl::RestoreCurrentSettings() {
    // The default layout is tried only if no current one can be read. If both fail, the target
    // keeps its position and scale.
    if (!Restore(CurrentKey())) Restore(DefaultKey());
}

void SmartControl::ShowHideDraggableWrapper(bool isShown) {
    if (_draggableWrapper) _draggableWrapper->SetActive(isShown);
}

void SmartControl::Save(const std::string& key) {
    TransformClass layout;
    layout.SetValues(_target->Position(), _target->Scale());
    _preferences->SetString(key, layout.ToJson());
}

bool SmartControl::Restore(const std::string& key) {
    auto layout = TransformClass::FromJson(_preferences->GetString(key));
    // The check comes before both setters, so a text that is no layout changes nothing.
    if (!layout) return false;
    _target->SetPosition(layout->localPosition);
    _target->SetScale(layout->localScale);
    return true;
}

}  // namespace NV::SmartControls
