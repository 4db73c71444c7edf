#include "support/Squads.h"

#include "backend/World.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace PhotonSquad;

namespace Squads {

namespace {
void BringReadiness(Guest& guest, std::uint8_t fuel) {
    guest.client.LocalPlayer().SetCustomProperties({{"READINESS", true}, {"FUEL", fuel}});
}
}  // namespace

void Found(Game& game) {
    SquadFacade::CreateSquad();
    game.RunUntil(SquadFacade::IsInSquadRoom, 5);
}

void Enlist(Game& game, Guest& guest, std::uint8_t fuel) {
    game.server.Visit([&](backend::World& world) {
        world.platoons.Join(world.platoons.Of(ProfileInfo::Instance->profileId).value().id, guest.playerId);
    });
    BringReadiness(guest, fuel);
    guest.Join(RoomOf(game, guest.playerId));
    game.RunUntil([&] { return SquadFacade::ContainsPlayer(int(guest.playerId)); }, 5);
}

void Invite(Game& game, Guest& captain) {
    game.Run(1.1);  // an invitation of the second in which the hangar started counts as one of an earlier run
    game.server.Visit([&](backend::World& world) {
        const std::int64_t now = world.calendar.UnixTime();
        world.players.NoteActivity(captain.playerId, now);
        if (!world.platoons.Of(captain.playerId)) world.platoons.Create(captain.playerId);
        world.platoons.Invite(world.platoons.Of(captain.playerId)->id, ProfileInfo::Instance->profileId, now);
    });
    if (!captain.client.InRoom()) {
        realtime::RoomOptions options;
        options.isVisible = false;
        options.publishUserId = true;
        BringReadiness(captain, 5);
        captain.Create(RoomOf(game, captain.playerId), options);
    }
    AskForNews(game);
}

void Follow(Game& game, Guest& captain) {
    Invite(game, captain);
    game.Take("--click btnAcceptInvite").RunUntil(SquadFacade::IsInSquadRoom, 5);
}

std::string RoomOf(Game& game, std::int64_t playerId) {
    std::string name;
    game.server.Visit(
        [&](backend::World& world) { name = fmt::format("squad_{}", world.platoons.Of(playerId).value().id); });
    return name;
}

realtime::RoomOptions BattleRoomOf(Game& game, const Guest& captain) {
    auto options = game.Get<Matchmaking::MatchMaker>().GetDefaultRoomOptions(MapId::scnb_Marrowgate_1, 1);
    options.isVisible = true;
    options.customRoomProperties.Set("spid", int(captain.playerId));
    return options;
}

void AskForNews(Game& game) {
    auto& processor = game.Get<INetworkProcessor>();
    game.Await(
        processor.EnqueueRequestBase(NetworkProcessorEx::CreateRequestWithContent(processor, "/chat/getMessages")));
}

void Say(Guest& guest, Command command, realtime::Value data, std::int64_t claimedId) {
    const SendData message{int(claimedId ? claimedId : guest.playerId), command, std::move(data)};
    guest.client.RaiseEvent(SQUAD_COMMANDS_EVENT_CODE, realtime::Custom{message});
}

std::vector<Command> HeardBy(const Guest& guest) {
    std::vector<Command> commands;
    for (const realtime::EventData& event : guest.Got(SQUAD_COMMANDS_EVENT_CODE))
        commands.push_back(event.CustomData().As<SendData>()->command);
    return commands;
}

}  // namespace Squads
