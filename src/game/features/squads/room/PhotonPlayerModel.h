#pragma once
#include "engine/Engine.h"
#include "realtime/types/Value.h"

namespace realtime {
class Player;
}

/// One player of a squad, with all that the other members need to know. It travels as his realtime player's properties.
/// Two records are the same player if their ids are equal.
class PhotonPlayerModel {
public:
    using Text = std::optional<std::string>;
    template <class Property> using PropertyChanged = engine::Event<Property>;
    /// A property's key is the name.
    NAMED_ENUM_MEMBER(INFO_KEY, int, SOLDIER_ID, FUEL, EXPERIENCE, READINESS, BATTLES_COUNT, SOCIAL, UID)

    PhotonPlayerModel(int id, std::string nickName) : ID(id), _nickName(std::move(nickName)) {}
    bool operator==(const PhotonPlayerModel& other) const { return ID == other.ID; }

    /// The player's user id as a number; none if it is missing or not one.
    static std::optional<int> IdOf(const realtime::Player& player);
    /// Null for a player without an id. A property that is missing or has another type reads as 0 or none.
    static std::shared_ptr<PhotonPlayerModel> From(const realtime::Player& player);
    realtime::Table GetPlayerParameters() const;

    /// Another player's nickname may hold anything: no server has checked it.
    const std::string& NickName() const { return _nickName; }
    void SetNickName(std::string nickName) { Change(_nickName, std::move(nickName), NickNameChangedEvent); }
    bool IsReady() const { return _isReady; }
    void SetIsReady(bool isReady) { Change(_isReady, isReady, ReadinessChangedEvent); }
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

    int ID;  // the game server's player id
    PropertyChanged<std::string> NickNameChangedEvent;
    PropertyChanged<bool> ReadinessChangedEvent;
    PropertyChanged<std::int64_t> OnExperienceChanged, OnBattlesCountChanged;
    PropertyChanged<std::uint8_t> OnFuelChanged, OnSoldierChanged;
    PropertyChanged<Text> OnSocialChanged, OnUIDChanged;

private:
    /// Stores the value and raises the event, unless the field has that value already.
    template <class Property> static void Change(Property& field, Property value, PropertyChanged<Property>& event) {
        if (field == value) return;
        field = std::move(value);
        event.Raise(field);
    }

    std::string _nickName;
    bool _isReady = false;
    std::int64_t _experience = 0, _battlesCount = 0;
    std::uint8_t _fuel = 0, _soldierID = 0;
    Text _social, _uid;
};
using SquadPlayerModel = PhotonPlayerModel;
