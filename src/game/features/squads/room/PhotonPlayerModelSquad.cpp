#include "game/features/squads/room/PhotonPlayerModelSquad.h"

void PhotonPlayerModelSquad::LinkPlayer(const Player& player) {
    SquadModel::LinkPlayer(player);
    const auto onChange = InvokeOnPlayerUpdate(player);
    player->OnExperienceChanged.Add(onChange);
    player->OnFuelChanged.Add(onChange);
    player->OnSoldierChanged.Add(onChange);
    player->OnBattlesCountChanged.Add(onChange);
    player->OnSocialChanged.Add(onChange);
    player->OnUIDChanged.Add(onChange);
}

void PhotonPlayerModelSquad::UpdatePlayerAction(PhotonPlayerModel& member, const PhotonPlayerModel& incoming) {
    SquadModel::UpdatePlayerAction(member, incoming);
    member.SetIsReady(incoming.IsReady());
    member.SetSoldierID(incoming.SoldierID());
    member.SetExperience(incoming.Experience());
    member.SetFuel(incoming.Fuel());
    member.SetBattlesCount(incoming.BattlesCount());
}
