#pragma once

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "support/Game.h"
#include "support/Guest.h"

/// On the test ground's open plain, away from its houses.
constexpr glm::vec3 FIELD{50, 0, -30};

/// A veteran's game on the first map. `Battle battle;` stands in a running deathmatch.
class Battle : public Game {
public:
    using Mode = Novaru::Core::Enums::GameMode;
    /// Where the constructor stops. In the hangar a test can still change the options, or let a guest open the room.
    enum class Start { InBattle, InHangar };

    /// Without bots, the room holds only those whom the test adds.
    enum class Opponents { None, Bots };

    /// The test ground, a small town on a wide plain, stands in for the first map, so that no test of the rules depends
    /// on a map's design.
    enum class Ground { TestGround, RealMaps };

    static constexpr const char* SOLDIER = "Marrowgate/BattleVehicles/PlayerVehicles/1_Soldier_Ranger";

    explicit Battle(Mode mode = Mode::Deathmatch, Start start = Start::InBattle, Opponents opponents = Opponents::None,
                    Ground ground = Ground::TestGround);
    ~Battle() override;

    /// Leaves the hangar for the map, and runs until its scene is loaded.
    Battle& Depart();
    /// The same, until the own unit stands there.
    Battle& Enter();

    VehicleController& Me();
    realtime::Client& Client() { return Get<realtime::Client>(); }

    /// A further player, who is in no room yet.
    Guest& AddGuest(const std::string& name = "Guest");
    /// A guest who has opened a room that the player will be sent to, and is its master.
    Guest& AddHost(const std::string& name = "Host");
    /// A guest who has joined the player's room with a soldier.
    Guest& AddPlayer(const std::string& name = "Guest", int teamId = 0, glm::vec3 position = {});
    /// Creates the soldier of a guest who is in the room; returns its view id.
    int Spawn(Guest& guest, TankData unit, glm::vec3 position = {});
    static TankData Describe(const Guest& guest, int teamId = 0);
    /// The guest's unit as the player's client has it; throws if there is none.
    static VehicleController& UnitOf(const Guest& guest);
    /// A unit's description, to be changed behind the game's back.
    static TankData& DataOf(VehicleController& unit) { return const_cast<TankData&>(unit.Data()); }

    /// The guest sends a battle event to the others, and it has time to arrive.
    template <class Payload> void SendFrom(Guest& guest, EventId id, const Payload& payload) {
        SendPayload(guest, id, std::make_shared<Payload>(payload));
    }
    /// The payloads of one battle event that a guest has got, as their texts.
    static std::vector<std::string> GotBy(const Guest& guest, EventId id);
    /// The payloads of one battle event that the player's handlers get from now on, as their texts.
    const std::vector<std::string>& Listen(EventId id);

private:
    void SendPayload(Guest& guest, EventId id, std::shared_ptr<EventInfo> payload);

    std::vector<std::unique_ptr<Guest>> _guests;
};
