#include "game/ui/pictures/SpriteFromRes.h"

#include "game/state/project/Project.h"

COMPONENT(SpriteFromRes);

/// The owner itself stays active; otherwise it would not reappear with its page.
void SpriteFromRes::OnDisabled() {
    ResourceSprite::OnDisabled();
    if (_sprFromTex && _sprFromTex.Get() != &Owner()) _sprFromTex->SetActive(false);
}

std::string SpriteFromRes::PathOf(const std::string& name) const {
    return fmt::format("{0}/Textures/{1}/{2}", engine::NameOf(Novaru::ProjectLayer::Project::CurInterface()),
                       ui::Image::Variant(), name);
}
