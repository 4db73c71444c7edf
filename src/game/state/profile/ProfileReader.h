#pragma once
#include "game/common/data/JsonPrefs.h"

class ProfileInfo;

/// Reads what the game server says about the player into the profile: all of it, or the changes of one answer.
/// The order of the members matters: a VIP change resizes the tank, the level decides the tutorial.
class ProfileReader {
public:
    ProfileReader(ProfileInfo& profile, const engine::Json& data);

    /// A member that is missing takes its default. False, and logged, at the first necessary one that is missing.
    bool Load(std::int64_t timestamp);
    /// A member that is missing leaves the profile as it is.
    void Merge();
    void LoadRoulettParamsFromDict();
    /// Takes the profile back to its defaults, so that nothing of one account stays when another is read.
    void ForgetAccount();

private:
    // ---- a whole profile, in ProfileReaderLoad.cpp
    bool LoadAccount();
    bool LoadFuel();
    bool LoadInstalledUnit();
    void LoadDiscountsAndVip();
    void LoadActivities();
    void LoadSettings();
    void LoadBonuses();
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
    void MergeBonuses();
    void MergeSquads();
    /// Stores the member if it is there; one that does not convert gives the fallback.
    template <class T> void Take(std::string_view key, T& field, std::type_identity_t<T> fallback = {}) const;
    /// Like Take, but a null or unconvertible member is logged and changes nothing. True if the member is there.
    template <class T> bool TakeOrKeep(std::string_view key, T& field) const;

    // ---- what both read alike
    bool Has(std::string_view key) const { return _data.Has(key); }
    void GetVehiclesFromDict();
    void GetDoubleExpVehiclesList();
    void GetSocialActivity();
    void GetAccomplishedTutorials();
    void LoadInventory();
    void SetGameMode();
    void ReadCrews();
    void ReadDailyBattleBonus();
    void ReadFlashSale();
    void ReadInitialAcceleration();
    void ReadOffers();
    void ReadQuests();
    void TakeObject(std::string_view key, engine::Json& field) const;
    void TakeNotifications();

    ProfileInfo& _profile;
    engine::Json _data;
    JsonPrefs _prefs;
};
