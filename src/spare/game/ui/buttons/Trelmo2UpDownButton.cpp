#include "game/ui/buttons/Trelmo2UpDownButton.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"

COMPONENT(Trelmo2UpDownButton, _objectsToChangeColor, _upStateSpriteColor, _downStateSpriteColor, _upStateLabelColor,
          _downStateLabelColor);

void Trelmo2UpDownButton::Recolor() {
    bool isDown = Item() && Item()->IsPressed();
    for (const auto& object : _objectsToChangeColor) {
        if (!object) continue;
        if (auto* sprite = object->Get<ui::Sprite>())
            sprite->SetColor(isDown ? _downStateSpriteColor : _upStateSpriteColor);
        if (auto* label = object->Get<ui::TextMesh>())
            label->SetColor(isDown ? _downStateLabelColor : _upStateLabelColor);
    }
}
