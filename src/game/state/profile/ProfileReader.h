#pragma once
#include <span>

#include "game/common/data/JsonConversion.h"
#include "game/common/data/JsonPrefs.h"

class ProfileInfo;

/// Reads the game server's data about the player into the profile: a whole profile, or the changes of one answer.
/// A member that only has to be stored is a row in ProfileMembers.cpp, which tells what else it takes. The functions
/// here read what has an effect, and their order matters: a VIP change resizes the tank, the level decides the
/// tutorial.
class ProfileReader {
public:
    ProfileReader(ProfileInfo& profile, const engine::Json& data);

    /// A member that is missing takes its default. False, and logged, at the first necessary one that is missing.
    bool Load(std::int64_t timestamp);
    /// A member that is missing leaves the profile as it is.
    void Merge();
    void LoadRoulettParamsFromDict();
    /// The value of a field that has a row in ProfileMembers.cpp.
    static engine::Json ValueToSave(const ProfileInfo& profile, std::string_view key);
    /// Resets the profile, so that no data of one account remains when another is read.
    void ForgetAccount();

private:
    // ---- the members that are only stored, in ProfileMembers.cpp
    struct Member;
    /// The members that a load stores even if it then fails because the player has no units.
    static std::span<const Member> MembersBeforeUnits();
    static std::span<const Member> Members();
    void LoadMembers(std::span<const Member> members);
    void MergeMembers(std::span<const Member> members);
    bool HasAnnounced(std::span<const Member> members) const;

    // ---- a whole profile, in ProfileReaderLoad.cpp
    bool LoadAccount();
    bool LoadFuel();
    bool LoadInstalledUnit();
    void LoadVip();
    void LoadActivities();
    void LoadSettings();
    void LoadProgress();
    void LoadPossessions();
    void LoadServerSwitches();

    // ---- changes, in ProfileReaderMerge.cpp
    void MergeAccount();
    void MergeFuel();
    void MergeInviteFuel();
    void MergeUnits();
    void MergeVip();
    void MergeActivities();
    void MergeInventory();
    void MergeSquads();

    // ---- what both read alike
    bool Has(std::string_view key) const { return _data.Has(key); }
    /// Stores the member; one that is missing or does not convert gives the fallback, and null gives false or 0.
    template <class T> void ReadOrDefault(std::string_view key, T& field, std::type_identity_t<T> fallback) const;
    /// Stores the member if it is there; one that is null or does not convert is logged and changes nothing. Returns
    /// whether the member is there.
    template <class T> bool ReadIfValid(std::string_view key, T& field) const;
    void GetVehiclesFromDict();
    void GetDoubleExpVehiclesList();
    void GetSocialActivity();
    void GetAccomplishedTutorials();
    void LoadInventory();
    void SetGameMode();
    void ReadCrews();
    void ReadFlashSale();
    void ReadInitialAcceleration();
    void ReadOffers();
    void ReadQuests();
    void ReadObject(std::string_view key, engine::Json& field) const;
    void ReadNotifications();

    ProfileInfo& _profile;
    engine::Json _data;
    JsonPrefs _prefs;
};

template <class T>
void ProfileReader::ReadOrDefault(std::string_view key, T& field, std::type_identity_t<T> fallback) const {
    if constexpr (std::same_as<T, bool>) field = _prefs.ValueBool(key, fallback);
    else if constexpr (std::same_as<T, int>) field = _prefs.ValueInt(key, fallback);
    else if constexpr (std::same_as<T, float>) field = _prefs.ValueFloat(key, fallback);
    else field = _prefs.ValueDouble(key, fallback);
}

template <class T> bool ProfileReader::ReadIfValid(std::string_view key, T& field) const {
    if (!_prefs.Contains(key)) return false;
    const engine::Json member = _prefs.Value(key);
    if (member.IsNull() || !ConvertJson(member, field)) LogWrongValue<T>(key, member);
    return true;
}
