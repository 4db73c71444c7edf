#pragma once
#include "engine/interface/Sprite.h"
#include "game/ui/alignment/UniAligner.h"

namespace Novaru::Core::UI::Toolkit {

/// A row of N copies of one sprite, such as a rating's stars.
class InteractiveSpriteGroup : public engine::Component {
public:
    void Init();
    void UpdateVisibleSpritesCount(int count);

protected:
    void OnStart() override;

private:
    void Take(engine::SceneObject& star);

    bool _initOnAwake = false;
    engine::Ref<ui::Sprite> _sprite;
    engine::Ref<engine::SceneObject> _container;
    engine::OptionalRef<UniAligner> _uniAligner;
    float _paddingBefore = 0, _paddingAfter = 0;
    std::vector<engine::Ref<engine::SceneObject>> _currentStarsGO;
};

}  // namespace Novaru::Core::UI::Toolkit
