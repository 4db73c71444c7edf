#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"

/// Gives access to the label and the sprite of a button.
class UpDownBtnContent : public engine::Component {
public:
    engine::OptionalRef<ui::TextMesh> txtLbl;
    engine::OptionalRef<ui::Sprite> spr;
};

COMPONENT(UpDownBtnContent, txtLbl, spr);
