#pragma once
#include "engine/Engine.h"

class ChatBubble;
class VehicleController;
struct BattleChatPanelItemData;
namespace ui {
class Sprite;
}

/// One unit on the radar: green for a friend and red for anybody else.
class RadarPoint : public engine::Component {
public:
    VehicleController* Target() const;
    /// Without a unit the point switches itself off.
    void SetTarget(VehicleController* unit);
    /// The main enemy's point is larger.
    bool IsMain() const { return _isMain; }
    void SetIsMain(bool isMain);

    void Colorize();
    /// Places it, and hides it beyond the radar's range.
    void Redraw();
    /// Places it, and keeps it on the rim beyond the radar's range.
    void RedrawForALD();
    bool HasChatBubble() const { return bool(_chatMessageWrapper); }
    void SetupChatMessage(const BattleChatPanelItemData& message);

protected:
    void OnWake() override;
    void OnFrame() override { Redraw(); }

private:
    std::optional<glm::vec3> Place() const;

    engine::Ref<ui::Sprite> _mainPoint;
    std::vector<engine::Ref<engine::SceneObject>> _additionalSpritesToScale;
    engine::OptionalRef<ChatBubble> _chatMessageWrapper;

    engine::Ref<VehicleController> _target;
    glm::vec3 _regularScale{1};
    float _maxPointDistance = 0;
    bool _isMain = false;
};
