#pragma once

class GameData;
namespace NV::Models {
struct Player;
}

/// Whether the local player commands a squad into which they can invite that player now.
bool CanInviteToSquad(const NV::Models::Player& player, const GameData& gameData);
