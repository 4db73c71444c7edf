/*
 * Grows a pool of sprite objects on demand and shows as many of them as asked. The template sprite
 * is the first entry and the later ones are copies of it. Surplus entries are deactivated, not
 * destroyed, so a larger count later on reuses them.
 */
#include "game/ui/alignment/InteractiveSpriteGroup.h"

#include "engine/interface/Batch.h"

COMPONENT(Novaru::Core::UI::Toolkit::InteractiveSpriteGroup, _initOnAwake, _sprite, _container, _uniAligner,
          _paddingBefore, _paddingAfter);

namespace Novaru::Core::UI::Toolkit {

void InteractiveSpriteGroup::OnStart() {
    if (_initOnAwake) Init();
}

void InteractiveSpriteGroup::Init() {
    // The check lets OnStart and each update call this freely: the template is taken only once.
    if (_currentStarsGO.empty()) Take(_sprite->Owner());
}

void InteractiveSpriteGroup::UpdateVisibleSpritesCount(int count) {
    ui::Batch batch;
    Init();
    while (std::ssize(_currentStarsGO) < count) Take(_sprite->Owner().CopyTo(*_container));
    // With 5 entries and a count of 3, indexes 0 to 2 are shown and 3 and 4 are hidden.
    for (int index = 0; const auto& star : _currentStarsGO) star->SetActive(index++ < count);
    if (_uniAligner) _uniAligner->Align();
}

void InteractiveSpriteGroup::Take(engine::SceneObject& star) {
    _currentStarsGO.emplace_back(&star);
    if (_uniAligner) _uniAligner->AddItem(&star, _paddingBefore, _paddingAfter);
}

}  // namespace Novaru::Core::UI::Toolkit
