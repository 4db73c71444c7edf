#include "Aim.h"
#include "Allocations.h"
#include "backend/rooms/RoomServer.h"
#include "engine/input/Input.h"
#include "game/features/battle/units/soldier/SoldierClone.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "support/Battle.h"

namespace {
constexpr double FRAME = 1.0 / 60;
constexpr int FRAMES_PER_UPDATE = 3, COPY_COUNT = 9;
constexpr float CIRCLE_RADIUS = 6, RUN_SPEED = 5.7f;

/// The player runs to and fro, and nine bots of the host run in circles. Their updates are handed to the copies
/// directly, so that the figure holds no work of the host or the server.
class RunningSoldiers {
public:
    RunningSoldiers() {
        Guest& host = _battle.AddHost();
        _host = &host;
        _battle.Enter();
        _battle.Get<GameData>().rules.maxInactivityTime = 1e6;
        _battle.Me().Owner().SetWorldPosition({50, 0, -30});
        for (int id = IBotRoster::FIRST_BOT_ID; id < IBotRoster::FIRST_BOT_ID + COPY_COUNT; ++id) {
            TankData bot = Battle::Describe(host);
            bot.playerId = id;
            host.client.CurrentRoom()->SetCustomProperties({{fmt::format("btex{}", id), true}});
            const int view = host.Instantiate(Battle::SOLDIER, {}, {realtime::Custom{bot}}, true);
            host.Call(view, "Run", {id, true});
            _battle.RunUntil([&] { return BattleController::FindVehicle(id) != nullptr; });
            _copies.push_back(&BattleController::FindVehicle(id)->Part<SoldierClone>());
        }
    }

    void RunFrame() {
        const bool isForwards = _frame / 120 % 2 == 0;
        engine::Input::Current().ReportKey(engine::Key::W, isForwards);
        engine::Input::Current().ReportKey(engine::Key::S, !isForwards);
        if (_frame++ % FRAMES_PER_UPDATE == 0) StreamToCopies();
        _battle.loop.RunFrameAhead(FRAME);
    }

    /// How many of so many frames allocate anything. The server, which shares this thread, lies still meanwhile, so
    /// that they are those of the player's client up to its socket.
    int CountAllocatingFrames(int frames) {
        SetServerSilent(true);
        for (int frame = 0; frame < 10; ++frame) RunFrame();
        int count = 0;
        for (int frame = 0; frame < frames; ++frame) {
            const std::int64_t before = AllocationCount();
            RunFrame();
            count += AllocationCount() > before;
        }
        SetServerSilent(false);
        return count;
    }

private:
    void SetServerSilent(bool isSilent) {
        _host->Faults().isSilent = isSilent;
        _battle.server.Rooms().FaultsOf(_battle.Client().LocalPlayer().UserId()).isSilent = isSilent;
    }

    void StreamToCopies() {
        const double now = _battle.Client().Time();
        for (std::size_t i = 0; i < _copies.size(); ++i) {
            const float angle = float(_frame * FRAME) * RUN_SPEED / CIRCLE_RADIUS + float(i) * .7f;
            const glm::quat rotation = engine::FromEuler({0, glm::degrees(angle), 0});
            const glm::vec3 place = glm::vec3(-50, 0, -30) + rotation * glm::vec3(-CIRCLE_RADIUS, 0, 0);
            const glm::vec3 sight = place + rotation * glm::vec3(0, 1.3f, 50);
            const std::array<realtime::Value, 6> values{place, rotation, glm::vec2(0, 1), glm::vec2(0), sight, sight};
            realtime::StreamReader reader(values);
            _copies[i]->OnReadStream(reader, {.sentServerTime = now});
        }
    }

    Battle _battle{Battle::Mode::Deathmatch, Battle::Start::InHangar};
    Guest* _host = nullptr;
    std::vector<SoldierClone*> _copies;
    int _frame = 0;
};
}  // namespace

static void FrameOfTenRunningSoldiers(benchmark::State& state) {
    // The clock's next second or an arrow that appears may allocate; what recurs several times a second must not.
    constexpr int FRAMES = 300, MOST_ALLOCATING = FRAMES / 10;
    RunningSoldiers soldiers;
    for (int frame = 0; frame < 300; ++frame) soldiers.RunFrame();
    if (const int count = soldiers.CountAllocatingFrames(FRAMES); count > MOST_ALLOCATING)
        state.SkipWithError(fmt::format("{} of {} frames allocate", count, FRAMES).c_str());
    for (auto _ : state) soldiers.RunFrame();
}
// More frames than these would outlast the battle.
BENCHMARK(FrameOfTenRunningSoldiers)->Iterations(5000);
static const bool HAS_AIM = (Aim::Under("FrameOfTenRunningSoldiers", .25), true);
