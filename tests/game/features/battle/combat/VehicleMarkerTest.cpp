/*
 * Checks how a marker swaps the material of a unit's first renderer: a blinking rim light for
 * invulnerability, an outline for a marked unit, and the former material afterwards. The tests
 * compare material pointers, so a restored look must be the very same material and not an equal
 * one.
 */
#include "game/features/battle/units/looks/VehicleMarker.h"

#include "engine/graphics/MeshRenderer.h"
#include "support/Fight.h"

using namespace engine;

namespace {

MeshRenderer& FirstRenderer(const VehicleController& unit) { return *unit.Body()->GetAllBelow<MeshRenderer>().at(0); }

TEST(VehicleMarker, TheRimLightWaitsForTheSetUpBlinksAndGoes) {
    Fight fight;
    Guest& ann = fight.AddPlayer();
    const MeshRenderer& renderer = FirstRenderer(Fight::UnitOf(ann));
    const MaterialPointer normal = renderer.Material();
    ann.Call(Fight::ViewOf(ann), "ToggleInvulnerability", {true});
    // At 0.2 the marker has not set itself up, so the call made before that must be kept; at 0.6
    // in all it shows.
    fight.Run(0.2);
    EXPECT_EQ(renderer.Material(), normal);
    fight.Run(0.4);
    ASSERT_EQ(renderer.Material()->Shader(), Shader::RimLight);

    // A sorted set, so its first and last entries are the darkest and brightest red of the 15
    // frames; a steady light would fail one of the bounds.
    std::set<float> reds;
    for (int frame = 0; frame < 15; ++frame, fight.RunFrames())
        reds.insert(renderer.Material()->FindColor(Material::RIM_COLOR)->r);
    EXPECT_LT(*reds.begin(), 0.65f);
    EXPECT_GT(*reds.rbegin(), 0.95f);

    ann.Call(Fight::ViewOf(ann), "ToggleInvulnerability", {false});
    fight.Run(0.2);
    EXPECT_EQ(renderer.Material(), normal);
}

TEST(VehicleMarker, TheOutlineThinsInTheZoom) {
    Fight fight;
    const VehicleController& unit = Fight::UnitOf(fight.AddPlayer());
    fight.Run(0.6);
    unit.Part<VehicleMarker>().SetMarkedStatus(true);
    // The pointer is kept, so the zoom has to change the width on this same material.
    const MaterialPointer marked = FirstRenderer(unit).Material();
    EXPECT_EQ(marked->Shader(), Shader::Outline);
    EXPECT_EQ(marked->Number(Material::OUTLINE_WIDTH), 0.04f);
    Dispatcher::Send(EventId::ZoomStateChanged, EventInfo_B(true));
    EXPECT_EQ(marked->Number(Material::OUTLINE_WIDTH), 0.01f);
    unit.Part<VehicleMarker>().SetMarkedStatus(false);
    EXPECT_NE(FirstRenderer(unit).Material(), marked);
}

TEST(VehicleMarker, WithoutAUnitItRemovesItself) {
    Game game;
    const SceneObject& object = game.Load("crate: VehicleMarker");
    game.Run(0.6);
    EXPECT_FALSE(object.Get<VehicleMarker>());
    EXPECT_EQ(game.Logged("There is no VehicleController"), 1);
}

}  // namespace
