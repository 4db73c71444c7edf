#pragma once
#include "engine/interface/controls/UpDownButton.h"
#include "engine/interface/look/Color.h"

/// Gives sprites and labels other colours while its item is pressed.
class Trelmo2UpDownButton : public ui::ItemControl {
protected:
    void OnStart() override { Recolor(); }
    void OnDown() override { Recolor(); }
    void OnUp() override { Recolor(); }

private:
    void Recolor();

    std::vector<engine::Ref<engine::SceneObject>> _objectsToChangeColor;
    ui::Color _upStateSpriteColor, _downStateSpriteColor, _upStateLabelColor, _downStateLabelColor;
};
