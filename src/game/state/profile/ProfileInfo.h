#pragma once
#include "game/common/identity/Clan.h"
#include "game/common/prices/Price.h"
#include "game/state/profile/LevelCurve.h"
#include "game/state/profile/ProfileFields.h"
#include "game/state/profile/ProfileServices.h"

/// The player's account: the working copy of what the game server keeps. Changes are announced on the global broker.
class ProfileInfo : public engine::Service, public ProfileFields, public LevelCurve {
public:
    using Price = Novaru::Core::Prices::Common::Price;
    /// What the player may do in the chat.
    NAMED_ENUM_MEMBER(PlayerPrivileges, int, None, Moderator, Administrator)

    static constexpr int START_MAX_FUEL = 10;
    static constexpr int START_FUEL = 10;
    static constexpr int START_SILVER = 5000;
    static constexpr int START_GOLD = 0;
    static constexpr int CHAT_BAN_1HOUR = 3600;
    /// No module's delivery is further away than these 14 days.
    static constexpr float MAX_TIME_INTERVAL = 1'209'600;

    static inline engine::Ref<ProfileInfo> Instance;

    // ---- who the player is
    const std::string& PlayerName() const { return _playerName; }
    void SetPlayerName(std::string name);
    const std::string& PlayerEmail() const { return _playerEmail; }
    void SetPlayerEmail(std::string email) { _playerEmail = std::move(email); }
    PlayerPrivileges PlayerPrivilege() const { return _playerPrivilege; }
    void SetPlayerPrivilege(int privilege);
    const std::string& CountryCode() const { return _countryCode; }
    /// Sets the country code unless one is already set.
    void SetCountryCode(std::string code);
    std::string FlagSprite() const;
    /// The id that the current game server gave this installation.
    const std::string& AppGuid() const { return _appGUID; }
    void SetAppGuid(std::string deviceId);
    const std::optional<NV::Models::Clan>& Clan() const { return _clan; }
    void SetClan(std::optional<NV::Models::Clan> clan);
    bool IsEULAaccepted() const { return _isEULAaccepted; }
    /// Raises no event, unlike SetEULAvalue.
    void SetIsEULAaccepted(bool isAccepted) { _isEULAaccepted = isAccepted; }
    void SetEULAvalue(bool isAccepted);

    engine::Event<const std::string&> AppGuidUpdated;
    engine::Event<bool> OnEulaValueChanged;

    // ---- the newest version of the game
    const std::string& Version() const { return _version; }
    void SetVersion(std::string version) { _version = std::move(version); }
    bool ImportantUpdate() const { return _importantUpdate; }
    void SetImportantUpdate(bool isImportant) { _importantUpdate = isImportant; }
    const std::string& MarketURL() const { return _marketURL; }
    void SetMarketURL(std::string url) { _marketURL = std::move(url); }

    // ---- progress
    int Experience() const { return _experience; }
    void SetExperience(int experience);
    int Level() const { return _level; }
    int PrevExperience() const { return _prevExperience; }
    int NextExperience() const { return _nextExperience; }
    Novaru::Core::Enums::League League() const { return _league; }
    Novaru::Core::Enums::League LastLeague() const { return _lastLeague; }

    // ---- money
    int Silver() const { return _silver; }
    int Gold() const { return _gold; }
    /// Whether the player can afford the price; in a battle, the gold earned there counts too.
    bool CanBuy(const Price& price) const;
    /// Deducts the price; returns false and changes nothing if the player cannot pay.
    bool WriteoffBalance(const Price& price);
    void ReplenishBalance(const Price& price);
    int CurrentPriceMultiplier() const;
    int GoldForFullFuelTank() const;
    Price SocialActivationReward() const;
    bool IsGoldDiscountLimitReached() const { return _isGoldDiscountLimitReached; }
    bool IsSilverDiscountLimitReached() const { return _isSilverDiscountLimitReached; }
    bool IsVipDiscountLimitReached() const { return _isVipDiscountLimitReached; }

    static ui::Color GetMoneySpecificColor(const Price& price);
    /// Colours the label's text by the currency, if it reads colour codes. An alpha of -1 keeps the label's own.
    static void SetMoneySpecificColorIfCan(ui::TextMesh* label, const std::optional<Price>& price,
                                           float customAlpha = -1);
    /// The heap of coins that the bank shows for this amount.
    static std::string GetBankSpriteByPriceRange(const Price& price);

    // ---- fuel, in cans
    double Fuel() const { return _fuel; }
    void SetFuel(double fuel);
    /// Adds the fuel that accumulates in this time. A negative time changes nothing.
    void RefuelByTime(double seconds);
    int MaxFuel() const { return _maxFuel; }
    void SetMaxFuel(int maxFuel);
    bool IsFullTank() const { return _fuel >= _maxFuel; }
    /// The fuel cost of the map chosen for the next battle.
    int FuelRequired() const { return _fuelRequired; }
    void SetFuelRequired(int fuel) { _fuelRequired = fuel; }

    // ---- VIP
    bool IsPlayerVIP() const { return _isPlayerVip; }
    /// A change also resizes the fuel tank.
    void SetIsPlayerVIP(bool isVip);
    /// When VIP expires, in Unix seconds.
    std::int64_t VipExpirationDate() const { return _vipExpirationDate; }
    /// Also updates the VIP status, which is false while the server's time is unknown.
    void SetVipExpirationDate(std::int64_t date);
    float VipExpRate() const { return _vipExpRate; }
    float VipSilverRate() const { return _vipSilverRate; }
    bool LastSessionVipStatus() const { return _lastSessionVipStatus; }
    void SetLastSessionVipStatus(bool wasVip) { _lastSessionVipStatus = wasVip; }

    // ---- units
    int CurrentVehicle() const { return _currentVehicle; }
    void SetCurrentVehicle(int unitId) { _currentVehicle = unitId; }
    int InstalledVehicle() const { return _currentVehicle; }
    void SetInstalledVehicle(int unitId) { _currentVehicle = unitId; }
    bool IsNewbie() const;
    static bool WasInBattle();
    static void SetWasInBattle(bool wasInBattle);
    /// Restarts each delivery whose end is implausibly far away.
    void RepairModuleDeliveryTimes();
    engine::Json UserTanksDict() const;

    // ---- the tutorial
    /// The first step that is not done.
    int TutorialIndex() const;
    bool IsTutorialAccomplished(Tutorials step) const;
    bool IsBattleTutorial() const { return TutorialIndex() == 0; }
    bool IsBattleTutorialCompleted() const { return IsTutorialAccomplished(Tutorials::battleTutorial); }
    bool IsEnterNickTutorialCompleted() const { return IsTutorialAccomplished(Tutorials::enterName); }
    /// Whether the player's progress implies that the step is done.
    bool GetTutorDefaultValue(Tutorials step) const;

    // ---- settings
    ::AvatarOption AvatarOption() const { return avatarOption; }
    ::ControlOption ControlOption() const { return controlOption; }
    static bool IsVoiceDisablingAvailable();

    // ---- the server's copy
    /// The profile of a first start. It announces nothing.
    void LoadDefaults();
    engine::Task<> Load_Async();
    /// Takes the server's "data", "timestamp" and "playerId".
    bool LoadProfile(const engine::Json& profile);
    /// Stops at the first necessary member that is missing; what was read before it stays.
    bool ApplyLoadedData(const engine::Json& data, std::int64_t timestamp);
    /// Merges the "profileChanges" of an answer.
    void ApplyProfileChanges(const engine::Json& changes);
    std::string PrepareForSave() const;
    /// Saves the profile, and returns whether the server has accepted it. Calls during a save are merged into one more.
    /// In a battle it is refused.
    engine::Task<bool> Save();
    /// Saves the profile for a caller that does not depend on the outcome.
    void SaveToServer() { std::ignore = Save(); }
    /// Called after the player has dismissed the message about a fatal error.
    static void AfterErrorInforming();

protected:
    void OnInjected() override { Instance = this; }

private:
    friend class ProfileReader;

    void CalcLevel();
    void ChoosePriceMultiplierGroup();
    void ChangeBalance(Novaru::Core::Prices::Common::PriceCurrency currency, std::int64_t amount);
    void SetVipExpirationDate(std::int64_t date, UnixTimeStamp now);
    void NotifyAboutChanges(bool haveUnitsChanged);
    void ReloadHangar() const;

    bool MaySave() const;
    engine::Flow SendSaves();
    engine::Task<bool> SendSave();
    void ReportFailedSave(const std::string& form, std::string field, std::string detail) const;

    ProfileServices _services;

    std::string _playerName = "Guest";
    std::string _playerEmail;
    PlayerPrivileges _playerPrivilege = PlayerPrivileges::None;
    std::string _countryCode;
    std::string _appGUID;
    std::optional<NV::Models::Clan> _clan;
    bool _isEULAaccepted = false;

    std::string _version;
    bool _importantUpdate = false;
    std::string _marketURL;

    int _experience = 0;
    int _level = 1;
    int _prevExperience = 240;
    int _nextExperience = 320;
    Novaru::Core::Enums::League _league{};
    Novaru::Core::Enums::League _lastLeague{};
    int _currentVehicle = 0;

    int _silver = 0;
    int _gold = 0;
    int _currentGroupOfPriceMultiplier = 0;  // -1 below the first group
    bool _isGoldDiscountLimitReached = false;
    bool _isSilverDiscountLimitReached = false;
    bool _isVipDiscountLimitReached = false;

    double _fuel = 0;
    int _maxFuel = 0;
    int _fuelRequired = 0;

    bool _isPlayerVip = false;
    std::int64_t _vipExpirationDate = 0;
    float _vipExpRate = 1.5f;
    float _vipSilverRate = 1.2f;
    bool _lastSessionVipStatus = false;

    bool _isSaveToServerActive = false;
    std::vector<engine::Completion<bool>> _awaitedSaves;
};
