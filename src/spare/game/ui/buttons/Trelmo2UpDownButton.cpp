/*
 * Recolours a list of objects to match the pressed state of an item. Start, press and release all
 * run the same Recolor, which asks the item for its state and does not depend on which event came.
 */
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/UpDownButton.h"
#include "engine/interface/look/Color.h"

/// Gives sprites and labels other colours while its item is pressed.
class Trelmo2UpDownButton : public ui::ItemControl {
protected:
    void OnStart() override { Recolor(); }
    void OnDown() override { Recolor(); }
    void OnUp() override { Recolor(); }

private:
    void Recolor() {
        // Without an item, the colours of the up state apply.
        bool isDown = Item() && Item()->IsPressed();
        for (const auto& object : _objectsToChangeColor) {
            if (!object) continue;
            if (auto* sprite = object->Get<ui::Sprite>())
                sprite->SetColor(isDown ? _downStateSpriteColor : _upStateSpriteColor);
            // This is no alternative to the sprite check: an object that carries both gets both
            // colours.
            if (auto* label = object->Get<ui::TextMesh>())
                label->SetColor(isDown ? _downStateLabelColor : _upStateLabelColor);
        }
    }

    std::vector<engine::Ref<engine::SceneObject>> _objectsToChangeColor;
    ui::Color _upStateSpriteColor, _downStateSpriteColor, _upStateLabelColor, _downStateLabelColor;
};

COMPONENT(Trelmo2UpDownButton, _objectsToChangeColor, _upStateSpriteColor, _downStateSpriteColor, _upStateLabelColor,
          _downStateLabelColor);
