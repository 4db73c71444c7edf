/*
 * Switches a button between two looks by turning objects on or off and setting the alpha of
 * others. SetActivated applies a value only if it differs from the stored one and the button has
 * woken. OnWake applies the stored value in any case, so the objects match it from then on.
 */
#include "game/ui/buttons/ActivatedUpDownButton.h"

#include "engine/interface/Element.h"
#include "game/common/scene/MiscTools.h"

COMPONENT(ActivatedUpDownButton, _activatedGO, _activatedObjects, _disactivatedGO, _disactivatedObjects,
          _objectsToChangeAlpha, _objectsToHide, _activeAlpha, _inactiveAlpha, _alwaysActiveUIItem, _isActivated);

static void SetAlpha(const std::vector<engine::Ref<engine::SceneObject>>& objects, float alpha) {
    for (const auto& object : objects) {
        if (!object) continue;
        for (ui::Element* element : object->GetAll<ui::Element>()) element->SetAlpha(alpha);
    }
}

void ActivatedUpDownButton::OnWake() {
    _isInited = true;
    UseActivation(true);
}

void ActivatedUpDownButton::SetActivated(bool activated) {
    if (std::exchange(_isActivated, activated) != activated && _isInited) UseActivation();
}

void ActivatedUpDownButton::UseActivation(bool) {
    if (auto* item = Item()) item->SetEnabled(_alwaysActiveUIItem || _isActivated);
    // The pressed look is cleared on every switch, so it cannot linger on a button that is
    // disabled while held down.
    if (_downState) _downState->SetActive(false);
    if (_activatedGO) _activatedGO->SetActive(_isActivated);
    if (_disactivatedGO) _disactivatedGO->SetActive(!_isActivated);
    MiscTools::SetObjectsActivity(_activatedObjects, _isActivated);
    MiscTools::SetObjectsActivity(_disactivatedObjects, !_isActivated);
    SetAlpha(_objectsToChangeAlpha, _isActivated ? _activeAlpha : _inactiveAlpha);
    // These objects stay active and only become transparent, whereas the list above is merely
    // dimmed.
    SetAlpha(_objectsToHide, _isActivated ? _activeAlpha : 0);
}
