#pragma once
#include "engine/Engine.h"

namespace ui {
class TextMesh;
}

namespace Novaru::SubCore::Quests {

/// The badge with the number of tasks that need the player's attention.
class QuestsIndicator : public engine::Component {
public:
    void UpdateCountQuests(int count);

private:
    engine::Ref<engine::SceneObject> _badge;
    engine::Ref<ui::TextMesh> _lblCount;
};

}  // namespace Novaru::SubCore::Quests
