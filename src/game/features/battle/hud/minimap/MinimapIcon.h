#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

class BaseTurret;
class ChatBubble;
class Minimap;
class VehicleController;
struct BattleChatPanelItemData;
namespace ui {
class Sprite;
}

/// A turret on the minimap, and the base of a unit's icon. Friends are round and enemies diamonds.
class MinimapIcon : public engine::Component {
public:
    void Setup(const BaseTurret& turret);

protected:
    void OnLateFrame() override;
    void Track(engine::SceneObject& target, bool isFriend);

    engine::Ref<ui::Sprite> _image;           // moves and turns
    engine::Ref<engine::SceneObject> _radar;  // the arrow of the own unit's icon, which points along x
    engine::OptionalRef<ChatBubble> _chatMessageWrapper;

private:
    engine::OptionalRef<ui::Sprite> _outline;
    ui::Color _friendColor, _enemyColor;
    engine::Ref<engine::SceneObject> _targetTransform;
};

/// A unit on the minimap. The own unit's icon turns with its aim.
class MinimapTankIcon : public MinimapIcon {
public:
    void Setup(VehicleController& unit);
    bool HasChatBubble() const { return bool(_chatMessageWrapper); }
    void SetupChatMessage(const BattleChatPanelItemData& message);

protected:
    void OnLateFrame() override;

private:
    engine::Ref<VehicleController> _player;
};
