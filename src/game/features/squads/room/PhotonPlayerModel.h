#pragma once
#include "game/features/squads/model/SquadPlayerModel.h"
#include "realtime/types/Value.h"

namespace realtime {
class Player;
}

/// A squad's player with all that the other members need to know. It travels as his realtime player's properties.
class PhotonPlayerModel : public SquadPlayerModel {
public:
    using Text = std::optional<std::string>;
    /// A property's key is the name.
    NAMED_ENUM_MEMBER(INFO_KEY, int, SOLDIER_ID, FUEL, EXPERIENCE, READINESS, BATTLES_COUNT, SOCIAL, UID)

    using SquadPlayerModel::SquadPlayerModel;
    /// The player's user id as a number; none if it is missing or not one.
    static std::optional<int> IdOf(const realtime::Player& player);
    /// Null for a player without an id. A property that is missing or has another type reads as 0 or none.
    static std::shared_ptr<PhotonPlayerModel> From(const realtime::Player& player);
    realtime::Table GetPlayerParameters() const;

    std::int64_t Experience() const { return _experience; }
    void SetExperience(std::int64_t experience) { Change(_experience, experience, OnExperienceChanged); }
    /// In whole cans.
    std::uint8_t Fuel() const { return _fuel; }
    void SetFuel(std::uint8_t fuel) { Change(_fuel, fuel, OnFuelChanged); }
    std::uint8_t SoldierID() const { return _soldierID; }
    void SetSoldierID(std::uint8_t id) { Change(_soldierID, id, OnSoldierChanged); }
    /// Those of the current soldier.
    std::int64_t BattlesCount() const { return _battlesCount; }
    void SetBattlesCount(std::int64_t count) { Change(_battlesCount, count, OnBattlesCountChanged); }
    /// The name of the player's social network, and his user id there.
    const Text& Social() const { return _social; }
    void SetSocial(Text name) { Change(_social, std::move(name), OnSocialChanged); }
    const Text& UID() const { return _uid; }
    void SetUID(Text uid) { Change(_uid, std::move(uid), OnUIDChanged); }

    PropertyChanged<std::int64_t> OnExperienceChanged, OnBattlesCountChanged;
    PropertyChanged<std::uint8_t> OnFuelChanged, OnSoldierChanged;
    PropertyChanged<Text> OnSocialChanged, OnUIDChanged;

private:
    std::int64_t _experience = 0, _battlesCount = 0;
    std::uint8_t _fuel = 0, _soldierID = 0;
    Text _social, _uid;
};
