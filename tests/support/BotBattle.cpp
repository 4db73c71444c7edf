#include "support/BotBattle.h"

#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/bots/BotDispatcher.h"
#include "game/features/battle/bots/SoldierBotController.h"
#include "game/features/battle/bots/brain/AutoMode.h"
#include "game/features/battle/bots/brain/BotAIState.h"
#include "game/features/battle/bots/creation/BotCreator.h"
#include "game/features/battle/bots/waypoints/WaypointsManager.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/core/BattleClock.h"
#include "game/features/battle/units/damage/UnitInvulnerability.h"
#include "game/features/battle/weapons/FirearmsController.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/project/SceneLoader.h"

using namespace engine;

namespace {
constexpr double STUCK_SECONDS = 3, IDLE_SECONDS = 10, LOOK_SECONDS = .25;
constexpr float COVERED_DISTANCE = 5;
constexpr float ENDLESS = 1e6;
}  // namespace

std::vector<MapId> BotBattle::Maps() {
    std::vector<MapId> maps;
    for (const MapId map : ValuesOf<MapId>())
        if (NameOf(map).starts_with("scnb_") &&
            std::filesystem::exists(Resources::FindFolder() / fmt::format("scenes/{}.scene", NameOf(map))))
            maps.push_back(map);
    return maps;
}

BotBattle::BotBattle(Mode mode, Opponents opponents, std::optional<MapId> map, std::uint64_t seed,
                     const std::function<void(Game&)>& inHangar)
    : Battle(mode, Start::InHangar, opponents, map ? Ground::RealMaps : Ground::TestGround) {
    random.Seed(seed);
    Get<GameData>().rules.maxInactivityTime = ENDLESS;
    Get<GameData>().bots.botLifetime = int(ENDLESS);
    if (inHangar) inHangar(*this);
    SceneLoader::loadScene(std::string(NameOf(map.value_or(MapId::scnb_Marrowgate_1))));
    Until("battle", 60);
    RunFrames();
    BattleController::Instance->Clock().Stop();
}

std::vector<Bots::BotAI*> BotBattle::Brains() {
    std::vector<Bots::BotAI*> brains;
    for (const auto& [playerId, unit] : *BattleController::allVehicles)
        if (unit && unit->IsBot()) brains.push_back(&unit->Part<Bots::BotAI>());
    return brains;
}

Bots::BotAI& BotBattle::AddBot(Kind kind) {
    SoldierBotController& bot = BotDispatcher::Instance->Owner().Get<BotCreator>()->CreateBot(kind, false);
    RunUntil([&] { return bot.Part<FirearmsController>().IsWeaponReady(); }, 5);
    bot.Part<UnitInvulnerability>().TurnOffInvulnerabilty();
    return bot.Part<Bots::BotAI>();
}

void BotBattle::RemoveBot(Bots::BotAI& brain) {
    BotDispatcher::Instance->RemoveBot(brain.SlaveController().PlayerId());
    RunFrames(2);
}

void BotBattle::Put(Bots::BotAI& brain, const glm::vec3& place, const glm::vec3& forward) {
    brain.NavMeshAgent()->Warp(place);
    brain.Owner().SetWorldRotation(LookRotation(forward));
}

void BotBattle::Face(const glm::vec3& point) {
    const glm::vec3 direction = ProjectOnPlane(point - BattleController::MyVehicle()->Position(), {0, 1, 0});
    BattleCamera::Instance->Owner().SetWorldRotation(LookRotation(direction));
}

void BotBattle::SteerMeAs(Kind kind) {
    Me().Owner().Add<Bots::AutoMode>([&](Bots::AutoMode& mode) { mode.kind = kind; });
}

// ---- watching

void BotBattle::Play(double seconds, const std::function<bool()>& until) {
    for (const double end = Time().scaled + seconds; Time().scaled < end && !(until && until());) {
        loop.RunFrameAhead(frameSeconds);
        const bool looks = Time().scaled >= _nextLook;
        if (looks) _nextLook = Time().scaled + LOOK_SECONDS;
        for (Bots::BotAI* brain : Brains()) {
            WatchProgress(*brain);
            if (looks && brain->SlaveController().IsAlive()) WatchPlace(*brain);
        }
    }
}

bool BotBattle::Mark::GetsOn(const glm::vec3& position, bool hasTo, double seconds) {
    const bool isOverdue = time > 0 && Time().scaled - time > seconds;
    if (time > 0 && hasTo && !isOverdue && glm::distance(position, place) < 1) return true;
    *this = {position, Time().scaled};
    return !(hasTo && isOverdue);
}

void BotBattle::WatchProgress(Bots::BotAI& brain) {
    const VehicleController& bot = brain.SlaveController();
    const NavAgent& agent = *brain.NavMeshAgent();
    Watch& watch = _watches[bot.PlayerId()];
    if (!watch.onPath.GetsOn(bot.Position(), agent.HasPath() && !agent.IsStopped(), STUCK_SECONDS))
        Report(brain, "is stuck on his path");
    if (!watch.withoutTarget.GetsOn(bot.Position(), bot.IsAlive() && !brain.Perception().Target(), IDLE_SECONDS))
        Report(brain, "stands without a target");
}

void BotBattle::WatchPlace(Bots::BotAI& brain) {
    const glm::vec3 position = brain.SlaveController().Position();
    _visited.emplace(RoundToInt(position.x), RoundToInt(position.z));
    if (!NavMesh::Sample(position, .6f)) Report(brain, "is off the map");
    const auto touched =
        Get<Physics>().OverlapSphere(position + glm::vec3(0, 1, 0), .15f, ALL_LAYERS, Triggers::Ignore);
    if (std::ranges::any_of(touched, [](const auto& collider) { return collider->IsFixed(); }))
        Report(brain, "stands in a wall");
}

void BotBattle::Report(const Bots::BotAI& brain, std::string_view fault) {
    const glm::vec3 position = brain.SlaveController().Position();
    faults.push_back(fmt::format("{:.0f} s: {} {} at {:.1f},{:.1f},{:.1f} in the state {}", Time().scaled, brain.Name(),
                                 fault, position.x, position.y, position.z, NameOf(brain.GetBotState())));
}

double BotBattle::CoveredShare() const {
    const std::vector<glm::vec3>& waypoints = Bots::WaypointsManager::Instance->ValidPositions();
    const auto isCovered = [&](const glm::vec3& point) {
        return std::ranges::any_of(_visited, [&](const auto& cell) {
            return std::hypot(float(cell.first) - point.x, float(cell.second) - point.z) <= COVERED_DISTANCE;
        });
    };
    return double(std::ranges::count_if(waypoints, isCovered)) / double(waypoints.size());
}

std::vector<std::string> BotBattle::AllErrors() const {
    std::vector<std::string> all = errors;
    std::ranges::copy_if(log, std::back_inserter(all),
                         [](const std::string& line) { return line.contains("[ERROR]"); });
    return all;
}
