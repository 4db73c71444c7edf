#include "game/common/scene/LiteralKeys.h"

#include "engine/Engine.h"

namespace Novaru::LiteralKeys {

const std::map<Tag::Key, std::string_view>& Tag::Items() {
    static const std::map<Key, std::string_view> ITEMS{
        {Key::Player, "Player"},
        {Key::Friend, "Friend"},
        {Key::Enemy, "Enemy"},
        {Key::CritZone, "CritZone"},
        {Key::OutOfMapWarningCollider, "outOfMapWarningCol"},
        {Key::OutOfMapCollider, "outOfMapCol"},
        {Key::IgnoreMaterial, "IgnoreMaterial"},
        {Key::IgnoreCameraCollision, "IgnoreCameraCollision"},
    };
    return ITEMS;
}

bool Tag::CompareTag(const engine::SceneObject& object, Key key) { return object.Tag() == Items().at(key); }

const std::map<Layer::Key, std::string_view>& Layer::Items() {
    static const std::map<Key, std::string_view> ITEMS{
        {Key::Default, "Default"},
        {Key::Player, "Player"},
        {Key::Friend, "Friend"},
        {Key::Enemy, "Enemy"},
        {Key::Bonus, "Bonus"},
        {Key::Terrain, "Terrain"},
        {Key::Water, "Water"},
        {Key::ParallelWorld, "ParallelWorld"},
        {Key::TankBumper, "TankBumper"},
        {Key::OutOfMap, "OutOfMap"},
        {Key::IgnoreRaycast, "Ignore Raycast"},
    };
    return ITEMS;
}

}  // namespace Novaru::LiteralKeys
