#include "engine/interface/Sprite.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/state/project/GameMode.h"
#include "game/state/project/ProjectData.h"

using namespace Novaru::Global::Messages;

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
    void OnStart() override {
        _messageBrokerGlobal->Receive<GameModeChangedMessage>().Subscribe(
            engine::On<&GameModeObjectsSwitcher::Switch>(this));
        Switch();
    }

private:
    void Switch() {
        for (const ModeObjects& entry : _objects)
            for (const auto& object : entry.objects) object->SetActive(_projectData->IsMode(entry.gameMode));

        for (const ModeAlpha& entry : _alphaObjects) {
            if (!_projectData->IsMode(entry.gameMode)) continue;
            for (const auto& sprite : entry.sprites) sprite->SetAlpha(entry.alpha);
        }
    }

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::ProjectLayer::ProjectData> _projectData;
    std::vector<ModeAlpha> _alphaObjects;
    std::vector<ModeObjects> _objects;
};

RECORD(GameModeObjectsSwitcher::ModeObjects, gameMode, objects);
RECORD(GameModeObjectsSwitcher::ModeAlpha, gameMode, sprites, alpha);
COMPONENT(GameModeObjectsSwitcher, _alphaObjects, _objects);
