#include "support/Battle.h"

#include "game/features/events/PhotonEventAdapter.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/state/catalogue/items/IShopSelection.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/MainVehicle.h"
#include "game/state/project/ProjectData.h"
#include "game/state/project/SceneLoader.h"

namespace {
constexpr auto MAP = MapId::scnb_Marrowgate_1;
constexpr double DELIVERY_SECONDS = 0.2;

struct EventEar : engine::Service {
    void Hear(EventId, const EventInfo* payload) { heard.push_back(payload ? payload->ToString() : ""); }
    std::vector<std::string> heard;
};
}  // namespace

Battle::Battle(Mode mode, Start start, Opponents opponents, Ground ground) {
    if (ground == Ground::TestGround)
        resources.LayOver(engine::Resources::FindFolder().parent_path() / "tests/data/ground");
    Veteran().Play("menu");
    Get<GameData>().bots.isBotsEnabled = opponents == Opponents::Bots;
    Get<Novaru::ProjectLayer::ProjectData>().SetMode(mode);
    GameManager::SetMainVehicle(*IShopSelection::CurrentVehicle, false);
    if (start == Start::InBattle) Enter();
}

Battle::~Battle() = default;

Battle& Battle::Depart() {
    SceneLoader::loadScene(std::string(engine::NameOf(MAP)));
    RunUntil([] { return bool(BattleController::Instance); });
    return *this;
}

Battle& Battle::Enter() {
    Depart().Until("battle", 30);
    return *this;
}

VehicleController& Battle::Me() { return *engine::Ref<VehicleController>(BattleController::MyVehicle()); }

Guest& Battle::AddGuest(const std::string& name) { return *_guests.emplace_back(std::make_unique<Guest>(*this, name)); }

Guest& Battle::AddHost(const std::string& name) {
    auto& matchMaker = Get<Matchmaking::MatchMaker>();
    auto options =
        matchMaker.GetDefaultRoomOptions(MAP, matchMaker.GetMatchmakingGroup(MainVehicle::Chosen->vehicleGroup));
    options.isVisible = true;
    Guest& host = AddGuest(name).Create(name, options);
    host.client.CurrentRoom()->SetCustomProperties({{"ct", host.client.Time()}});
    return host;
}

Guest& Battle::AddPlayer(const std::string& name, int teamId, glm::vec3 position) {
    Guest& guest = AddGuest(name).Join(Client().CurrentRoom()->Name());
    Spawn(guest, Describe(guest, teamId), position);
    RunUntil([&] { return BattleController::FindVehicle(guest.ActorNumber()) != nullptr; }, 5);
    return guest;
}

int Battle::Spawn(Guest& guest, TankData unit, glm::vec3 position) {
    guest.client.LocalPlayer().SetCustomProperties({{"ex", true}});
    return guest.Instantiate(SOLDIER, position, {realtime::Custom{std::move(unit)}});
}

TankData Battle::Describe(const Guest& guest, int teamId) {
    TankData unit;
    unit.UpdateTankData(MainVehicle::Chosen->mainVehicleParameters, MainVehicle::Chosen->vehicleUpgrades);
    unit.playerId = guest.ActorNumber();
    unit.profileId = int(guest.playerId);
    unit.playerName = guest.client.LocalPlayer().NickName();
    unit.teamId = teamId;
    unit.takenDamageRatio = 1;
    return unit;
}

VehicleController& Battle::UnitOf(const Guest& guest) {
    return *engine::Ref<VehicleController>(BattleController::FindVehicle(guest.ActorNumber()));
}

void Battle::SendPayload(Guest& guest, EventId id, std::shared_ptr<EventInfo> payload) {
    guest.client.RaiseEvent(Dispatcher::DISPATCHER_EVENT_CODE, realtime::Custom{PhotonEventAdapter{id, payload}});
    Run(DELIVERY_SECONDS);
}

std::vector<std::string> Battle::GotBy(const Guest& guest, EventId id) {
    std::vector<std::string> payloads;
    for (const realtime::EventData& event : guest.Got(Dispatcher::DISPATCHER_EVENT_CODE))
        if (const auto* adapter = event.CustomData().As<PhotonEventAdapter>(); adapter && adapter->eventId == id)
            payloads.push_back(adapter->eventInfo->ToString());
    return payloads;
}

const std::vector<std::string>& Battle::Listen(EventId id) {
    auto& ear = services.Create<EventEar>();
    Dispatcher::Subscribe(id, engine::On<&EventEar::Hear>(&ear));
    return ear.heard;
}
