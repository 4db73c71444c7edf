// What each map costs: its loading, and its worst view in a battle.
#include "Aim.h"
#include "engine/graphics/World.h"
#include "engine/window/Window.h"
#include "game/features/battle/bots/waypoints/WaypointsManager.h"
#include "game/state/project/MapId.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/quality/QualityManager.h"
#include "support/BotBattle.h"

using namespace engine;

namespace {
constexpr int LOWEST = 0, MEDIUM = 2;
constexpr int BOTS = 9;
constexpr int WARMING_FRAMES = 8;  // in which the shaders are compiled

/// From the request for the scene until its waypoints are there, which wait for the navigation mesh.
void Loading(benchmark::State& state, MapId map) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar, Battle::Opponents::None, Battle::Ground::RealMaps);
    // The measured load starts from an empty scene instead of the hangar.
    battle.scenes.Load("EmptyScene");
    battle.RunFrames();
    // AddAll asks for a single iteration. The empty scene is loaded just once, so a second round
    // would start with the map already there.
    for (auto _ : state) {
        battle.scenes.Load(NameOf(map));
        battle.RunUntil(Bots::WaypointsManager::Inited);
        benchmark::DoNotOptimize(World::Current().Views());
    }
}

// A place to stand, a direction of length 1 and the number of triangles seen that way.
struct Outlook {
    glm::vec3 place{0}, direction{0};
    std::size_t triangles = 0;
};

// Moves the player and lets two frames pass, so that the views read afterwards belong to the new
// outlook.
void LookFrom(BotBattle& battle, const Outlook& outlook) {
    battle.Me().Owner().SetWorldPosition(outlook.place);
    BotBattle::Face(outlook.place + outlook.direction);
    battle.RunFrames(2);
}

/// Of some places all over the map, and eight directions, that with the most triangles in view.
Outlook WorstOutlook(BotBattle& battle) {
    constexpr std::size_t PLACES = 24;
    const std::vector<glm::vec3> ground = Bots::WaypointsManager::Instance->ValidPositions();
    Outlook worst;
    for (std::size_t index = 0; index < ground.size(); index += ground.size() / PLACES)
        for (int degrees = 0; degrees < 360; degrees += 45) {
            // Turns the forward axis about the vertical one, in steps of 45 degrees: 0, 45 and so
            // on up to 315.
            Outlook outlook{ground[index], FromEuler({0, degrees, 0}) * glm::vec3(0, 0, 1)};
            LookFrom(battle, outlook);
            // Three indices make a triangle. A mesh counts once for each piece that uses it, in
            // each view, so one drawn in two views counts twice.
            for (const View& view : World::Current().Views())
                for (const Piece& piece : view.solid) outlook.triangles += piece.mesh->indices.size() / 3;
            // On a tie the earlier outlook stays, as only a greater number replaces it.
            if (outlook.triangles > worst.triangles) worst = outlook;
        }
    return worst;
}

/// Ten soldiers and the HUD, drawn in software at 1280 by 720, while the view turns a little.
void WorstView(benchmark::State& state, MapId map, int quality) {
    BotBattle battle(Battle::Mode::Deathmatch, Battle::Opponents::None, map);
    Screen::Current().SetSize({1280, 720});
    SettingsValues::SetGraphicsLevel(quality);
    QualityManager::SetQualityLevel(quality);
    // Searched before the bots are added, so the choice and the number in the label depend on the
    // map and not on where bots happen to stand.
    const Outlook worst = WorstOutlook(battle);
    for (int bot = 0; bot < BOTS; ++bot) battle.AddBot(BotBattle::Kind::Target).SetEnabled(false);
    // The distance grows before each use: the first bot is put near a point 3 ahead of the player,
    // the ninth near one 11 ahead. They all face the player.
    for (float ahead = 2; auto* bot : BotBattle::Brains())
        BotBattle::Put(
            *bot, Bots::WaypointsManager::Instance->GetRandomClosePosition(worst.place + worst.direction * ++ahead, 4),
            -worst.direction);
    // The search has left the player at the last outlook it tried, so the worst one is taken up
    // again.
    LookFrom(battle, worst);
    battle.Run(1);

    // Opened only now, so that the many frames of the search are not drawn.
    auto& window = battle.services.Create<window::Window>();
    window.Open("", false);
    int frame = 0;
    const auto draw = [&] {
        // The yaw goes through 1 to 7 degrees and back to 0, so successive frames never show quite
        // the same view.
        BotBattle::Face(worst.place + FromEuler({0, ++frame % 8, 0}) * worst.direction);
        battle.loop.RunFrame(1. / 60);
        window.DrawAndWait();
    };
    while (frame < WARMING_FRAMES) draw();
    for (auto _ : state) draw();
    state.SetLabel(fmt::format("{} triangles from {:.0f},{:.0f}", worst.triangles, worst.place.x, worst.place.z));
}

bool AddAll() {
    // The benchmark and its aim must bear the same name, which is made here at run time for each
    // map.
    const auto add = [](const std::string& name, double aim, int rounds, auto function, auto... arguments) {
        benchmark::RegisterBenchmark(name.c_str(), function, arguments...)->Iterations(rounds);
        Aim::Under(name, aim);
    };
    for (const MapId map : BotBattle::Maps()) {
        add(fmt::format("Maps/{}/Loading", NameOf(map)), 1000, 1, Loading, map);
        add(fmt::format("Maps/{}/WorstViewAtLowest", NameOf(map)), 12, 30, WorstView, map, LOWEST);
        add(fmt::format("Maps/{}/WorstViewAtMedium", NameOf(map)), 18, 30, WorstView, map, MEDIUM);
    }
    return true;
}

// Initialized for its side effect, which registers the benchmarks at the start of the program.
const bool ARE_ADDED = AddAll();
}  // namespace
