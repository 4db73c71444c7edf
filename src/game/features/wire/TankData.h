#pragma once
#include "game/common/identity/SocialPlatform.h"
#include "game/state/catalogue/crews/CrewData.h"
#include "game/state/catalogue/units/data/UnitParameter.h"
#include "realtime/types/ByteWriter.h"

class VehicleUpgrades;
namespace Novaru::Core::Crews {
struct CrewUpgrades;
}

/// All that a client needs to show and simulate a unit in a battle, a player's or a bot's.
struct TankData {
    static realtime::Bytes Serialize(const TankData& data);
    /// Parses a unit's data from the network. Throws realtime::UnreadableBytes.
    static TankData Deserialize(realtime::ByteView bytes);
    bool operator==(const TankData&) const = default;

    /// Copies the unit's appearance and parameters in. If one is missing, it throws and changes nothing.
    void UpdateTankData(const Novaru::Core::UnitsData::Common::ParameterTable& parameters,
                        const VehicleUpgrades& upgrades);
    /// Takes the crew, unless there is none or crews are switched off.
    void SetCrewData(const Novaru::Core::Crews::CrewUpgrades* crew);

    // Owner
    int playerId = 0;  // the owner's number in the room, or the bot's id
    int profileId = 0;
    std::string playerName;
    int playerLevel = 0;
    bool newbie = false;
    bool vip = false;
    Novaru::Social::SocialPlatform socialPlatform{};
    std::string socialUID;
    std::string country;
    bool hideMyFlag = false;
    std::string clanName;
    int teamId = 0;

    // Appearance
    int patternId = 0;
    int decalId = 0;

    // Combat parameters
    int maxArmor = 0;
    int armor = 0;
    int attack = 0;
    int rocketAttack = 0;
    float speed = 0;
    int magazine = 0;
    float reloadTime = 0;
    float rof = 0;
    float ircmRof = 0;
    int regeneration = 0;
    float takenDamageRatio = 0;
    int shield = 0;
    std::optional<Novaru::Core::Crews::CrewData> crewData;  // never sent over the network
};
