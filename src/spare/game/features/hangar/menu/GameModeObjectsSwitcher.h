#pragma once
#include "engine/interface/Sprite.h"
#include "game/common/exchange/Services.h"
#include "game/state/project/GameMode.h"

namespace Novaru::ProjectLayer {
class ProjectData;
}

/// Shows objects and fades sprites by the game mode that the player has chosen.
class GameModeObjectsSwitcher : public engine::Component {
public:
    /// Objects that are shown only in one mode.
    struct ModeObjects {
        Novaru::Core::Enums::GameMode gameMode{};
        std::vector<engine::Ref<engine::SceneObject>> objects;
    };
    /// The alpha that sprites get when a mode is chosen.
    struct ModeAlpha {
        Novaru::Core::Enums::GameMode gameMode{};
        std::vector<engine::Ref<ui::Sprite>> sprites;
        float alpha = 1;
    };

protected:
    void OnStart() override;

private:
    void Switch();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    std::vector<ModeAlpha> _alphaObjects;
    std::vector<ModeObjects> _objects;
};
