#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class MinimapIcon;
class MinimapTankIcon;
struct EventInfo_U;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// The map from above, with an icon for each unit and turret that the player's side sees. It shows the part of the
/// world between the scene's object "MapCornerBL" and that object's child "MapCornerTR".
class Minimap : public engine::Component {
public:
    /// Null outside a battle scene.
    static inline engine::Ref<Minimap> Instance;

    /// Takes a unit's player id or a turret's id.
    void ShowIcon(int id);
    void ShowTurretIcon(int turretId);
    /// The player's own icon is never hidden.
    void HideIcon(int id, bool removeItem);
    /// Null if that player has no icon.
    MinimapTankIcon* GetItem(int playerId) const;
    void TeamScoreChanged();

    /// Where a point of the world lies, counted from the picture's upper right corner.
    glm::vec2 PlaceOf(const glm::vec3& position) const;
    /// A direction of the world on the picture, in degrees counter-clockwise from its x axis.
    float HeadingOf(const glm::vec3& direction) const;

protected:
    void OnWake() override;
    void OnStart() override;

private:
    bool FindCorners();
    void DrawMap();
    MinimapIcon& TakeIcon(int id, const MinimapIcon& prefab);
    void OnShowEnemy(int playerId);
    void OnHideEnemy(int playerId);
    void OnGone(int id);
    void OnStatTableChangeVisibility(bool isShown);
    void OnChatCommand(const EventInfo_U& command);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<engine::SceneObject> _wrapper, _itemsParent;
    engine::Ref<MinimapTankIcon> _itemTankPrefab;
    engine::Ref<MinimapIcon> _itemPrefab;
    /// Its size in the scene is the room for the picture, which keeps the map's proportions.
    engine::Ref<ui::Sprite> _sprMap;
    engine::OptionalRef<ui::Sprite> _sprMinimapGradient;
    engine::OptionalRef<ui::TextMesh> _ourTeamCount, _enemyTeamCount;
    engine::OptionalRef<engine::SceneObject> _battleCountGO;

    engine::Ref<engine::SceneObject> _realMapCornerBL, _realMapCornerTR;
    glm::vec2 _scaleKoef{1};  // units of the interface in a metre along x and z
    std::map<int, engine::Ref<MinimapIcon>> _items;
};
