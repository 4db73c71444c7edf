#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

/// The facade through which the rest of the game uses squads.
class SquadFacade : public engine::Component {
public:
    /// The current instance; null while there are no squads.
    static inline engine::Ref<SquadFacade> Instance;

    /// Both are false without an instance.
    static bool InSquad() { return Instance && Instance->IsInSquad(); }
    static bool IsCaptain();
    /// The members' profile ids, with the local player's; empty outside a squad.
    static std::vector<int> PlayerIds() { return InSquad() ? Instance->MemberIds() : std::vector<int>(); }
    static bool ContainsPlayer(int playerId) { return std::ranges::count(PlayerIds(), playerId) > 0; }

    /// Applies the squad data of a profile update. The invites are null if the update has none.
    virtual void HandleProfileInfoChanges(const engine::Json& platoons, bool areSquadsEnabled,
                                          const engine::Json& invites) = 0;
    virtual bool IsInSquad() const = 0;
    /// Whether a squad may be created: false for a few seconds after the last one was.
    virtual bool ReadyToCreate() const = 0;
    virtual void CreateSquad() = 0;

    // ---- these are only asked in a squad
    virtual std::vector<int> MemberIds() const = 0;
    virtual int CaptainId() const = 0;
    virtual int GetMaxGroupLevelInSquad() const = 0;
    virtual int GetMaxBattlesCountInSquad() const = 0;
    /// A member's fuel, in whole cans.
    virtual int FuelOf(int playerId) const = 0;
    virtual bool IsEverybodyReady() const = 0;
    /// Whether this client is in the squad's realtime room.
    virtual bool IsInSquadRoom() const = 0;
    /// Whether the player has an invite that has not expired.
    virtual bool IsInvitePending(int playerId) const = 0;
    virtual void SendInviteTo(int playerId, const std::string& nickName) = 0;
    /// Tells the squad which member lacks the fuel for the chosen map.
    virtual void PlayerNotEnoughFuel(int playerId) = 0;
    /// Tells the squad that the realtime service cannot be reached.
    virtual void ErrorConnection() = 0;

    /// Takes the squad, if there is one, into a battle on this map.
    virtual void StartBattle(int mapId, bool isRandomMap) = 0;

protected:
    void OnWake() override;

private:
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
};
