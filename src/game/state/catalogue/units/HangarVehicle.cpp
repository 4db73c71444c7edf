/*
 * Derives a unit's id and technical name from the name of its scene object, and finds its body
 * among the object's children. Nothing is cached, so each call follows a rename or newly loaded
 * geometry.
 */
#include "game/state/catalogue/units/HangarVehicle.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/text/Strings.h"
#include "game/common/logging/legacy/DT.h"
#include "game/state/project/Project.h"

using Novaru::ProjectLayer::Project;

COMPONENT(HangarVehicle);

int HangarVehicle::IdFromObjectName() const {
    const std::string_view name = Owner().Name();
    // "1_Soldier_Ranger" gives 1. Without a '_', find returns npos and substr takes the whole
    // name, so "12" gives 12.
    if (auto id = engine::ParseInteger(name.substr(0, name.find('_')))) return *id;
    throw std::invalid_argument(fmt::format("the name of the unit's object '{}' does not begin with its id", name));
}

std::string HangarVehicle::TechnicalName() const {
    using enum Project::Game;
    // Other games get an empty name without an error; in these, "1_Soldier_Ranger" gives "Ranger".
    if (std::ranges::none_of(std::array{Marrowgate, Vantorra, Trelmo2}, Project::IsGame)) return {};
    const auto groups = engine::Split(Owner().Name(), '_');
    if (groups.size() == 3) return std::string(groups.back());
    DT::LogError(
        "Wrong template name <{0}>! The name must have 3 groups, "
        "separated by '_' ",
        Owner().Name());
    return {};
}

engine::SceneObject* HangarVehicle::Body() const {
    engine::SceneObject* body = Owner().Child("Body");
    return body ? body : Owner().Child("Mesh");
}

engine::MeshRenderer* HangarVehicle::BodyRenderer() const {
    return Body() ? Body()->Get<engine::MeshRenderer>() : nullptr;
}

engine::MeshPointer HangarVehicle::BodyMesh() const { return BodyRenderer() ? BodyRenderer()->Mesh() : nullptr; }
