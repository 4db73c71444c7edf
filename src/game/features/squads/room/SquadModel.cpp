/*
 * Keeps a squad's member list and turns changes in the members' records into squad events. Adding
 * a player links his record, so that a later setter call leads to OnPlayerUpdated. Adding,
 * removing and readiness changes all end in CheckSquadReadiness, which reports just the
 * transitions.
 */
#include "game/features/squads/room/SquadModel.h"

SquadModel::Player SquadModel::GetPlayerByID(int id) const {
    const auto found = std::ranges::find(_players, id, &PhotonPlayerModel::ID);
    return found == _players.end() ? nullptr : *found;
}

void SquadModel::AddPlayer(const Player& player) {
    // A second record with the same id is ignored, so listeners are not linked twice.
    if (ContainsPlayer(player->ID)) return;
    _players.push_back(player);
    LinkPlayer(player);
    OnAddPlayer.Raise(player);
    CheckSquadReadiness();
}

void SquadModel::RemovePlayer(int id) {
    // This pointer keeps the record alive for the event after it has left the list.
    const Player player = GetPlayerByID(id);
    if (!player) return;
    std::erase(_players, player);
    OnRemovePlayer.Raise(player);
    CheckSquadReadiness();
}

void SquadModel::UpdatePlayer(const Player& incoming) {
    const Player member = GetPlayerByID(incoming->ID);
    if (!member) return;
    UpdatePlayerAction(*member, *incoming);
    // Listeners get the incoming record here, not the member's own one.
    InvokeOnPlayerUpdate(incoming);
}

void SquadModel::UpdatePlayerAction(PhotonPlayerModel& member, const PhotonPlayerModel& incoming) {
    member.SetNickName(incoming.NickName());
    member.SetIsReady(incoming.IsReady());
    member.SetSoldierID(incoming.SoldierID());
    member.SetExperience(incoming.Experience());
    member.SetFuel(incoming.Fuel());
    member.SetBattlesCount(incoming.BattlesCount());
}

void SquadModel::SetCaptain(int id) {
    // An id that is not in the squad leaves the captain as he was.
    if (!ContainsPlayer(id)) return;
    _captain = GetPlayerByID(id);
    OnCaptainChanged.Raise(_captain);
}

void SquadModel::LinkPlayer(const Player& player) {
    // A weak pointer, because the record owns the listener.
    const auto onChange =
        engine::On(this, [this, record = std::weak_ptr(player)] { InvokeOnPlayerUpdate(record.lock()); });
    player->NickNameChangedEvent.Add(onChange);
    player->ReadinessChangedEvent.Add(onChange);
    player->ReadinessChangedEvent.Add(engine::On<&SquadModel::CheckSquadReadiness>(this));
    player->OnExperienceChanged.Add(onChange);
    player->OnFuelChanged.Add(onChange);
    player->OnSoldierChanged.Add(onChange);
    player->OnBattlesCountChanged.Add(onChange);
    player->OnSocialChanged.Add(onChange);
    player->OnUIDChanged.Add(onChange);
}

void SquadModel::CheckSquadReadiness() {
    // An empty squad counts as ready, since all_of is true for an empty range.
    const bool isAllReady = std::ranges::all_of(_players, &PhotonPlayerModel::IsReady);
    // The new value is stored before the event. If two members are ready and an unready third
    // joins, false is raised; an unready fourth raises nothing.
    if (std::exchange(_isAllPlayersReady, isAllReady) != isAllReady) IsAllPlayersReadyChanged.Raise(isAllReady);
}
