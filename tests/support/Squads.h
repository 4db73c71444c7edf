#pragma once
#include "game/features/squads/SquadFacade.h"
#include "game/features/wire/SendData.h"
#include "support/Guest.h"

/// Real squads of a veteran's game that stands in the hangar, with guests as their other players.
namespace Squads {

/// The player becomes the captain of a new squad, and sits in its room.
void Found(Game& game);
/// The guest joins the player's squad, on the server and in its room. He is ready, and has that much fuel.
void Enlist(Game& game, Guest& guest, std::uint8_t fuel = 5);

/// The guest founds a squad unless he has one, and invites the player, whose pop-up has had time to open.
void Invite(Game& game, Guest& captain);
/// The same, until the player has accepted and sits in the squad's room.
void Follow(Game& game, Guest& captain);

/// The room of the platoon that the server has the player in.
std::string RoomOf(Game& game, std::int64_t playerId);
/// The options of the room in which the captain's squad fights.
realtime::RoomOptions BattleRoomOf(Game& game, const Guest& captain);
/// The game sends a request whose answer carries the news of platoons, and runs until it is answered.
void AskForNews(Game& game);
/// The guest sends a command to the others, under his own id unless another is given.
void Say(Guest& guest, PhotonSquad::Command command, realtime::Value data = {}, std::int64_t claimedId = 0);
/// The commands that a guest has got, the oldest first.
std::vector<PhotonSquad::Command> HeardBy(const Guest& guest);

}  // namespace Squads
