/*
 * Loads the guide's portrait for the running game and keeps a tutorial arrow at its button:
 * PointAt stores the target and the offset, from which OnLateFrame then places the arrow.
 */
#include "game/features/hangar/tutorial/TutorialParts.h"

#include "engine/interface/Anchor.h"
#include "engine/interface/Sprite.h"
#include "game/state/project/GameIdentity.h"
#include "game/ui/pictures/SpriteFromRes.h"

COMPONENT(TutorialHolder, _wrapper, _anchors);
COMPONENT(TutorialSprite, _sprite);
COMPONENT(TutorialArrow, _pointer);

void TutorialSprite::Initialize() {
    auto* spriteFromRes = Owner().Get<SpriteFromRes>();
    if (!spriteFromRes) return;
    // The flags are cleared first, so that a game's flagged variants get the same portrait.
    switch (GameIdentity::ClearGameFlags(GameIdentity::CurrentGame())) {
        case GameIdentity::Game::Trelmo2: return spriteFromRes->SetTexture("tutorCharacter", 304, 302);
        case GameIdentity::Game::Marrowgate: return spriteFromRes->SetTexture("tutorCharacter", 300, 351);
        default: return spriteFromRes->SetTextureDimensions(0, 0);
    }
}

void TutorialArrow::PointAt(engine::SceneObject& button, const glm::vec2& offset) {
    _button = &button;
    _offset = offset;
}

void TutorialArrow::OnLateFrame() {
    _pointer->SetActive(_button && _button->IsActiveInScene());
    if (!_pointer->IsActive()) return;
    // Only x and y follow the button; the arrow keeps its own depth.
    Owner().SetWorldPosition({glm::vec2(_button->WorldPosition()) + _offset, Owner().WorldPosition().z});
}
