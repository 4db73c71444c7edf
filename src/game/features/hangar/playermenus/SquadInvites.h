#pragma once

class GameData;
namespace NV::Models {
struct Player;
}

/// Whether the local player is the captain of a squad and can invite `player` to it now.
bool CanInviteToSquad(const NV::Models::Player& player, const GameData& gameData);
