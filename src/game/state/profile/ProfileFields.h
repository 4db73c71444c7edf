#pragma once
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "game/common/time/TimeStamps.h"
#include "game/state/catalogue/crews/CrewUpgrades.h"
#include "game/state/profile/ProfileEnums.h"
#include "game/state/profile/SocialAction.h"

class VehicleUpgrades;

/// The profile's plain fields, which features read and write directly.
struct ProfileFields {
    /// How far the player has followed the offer of another game.
    NAMED_ENUM_MEMBER(NovaruOffersStates, int, Clicked, Installed)
    /// By unit id. Records are shared, so one in use stays valid when the server's next answer replaces the table.
    using Vehicles = engine::OrderedMap<int, std::shared_ptr<VehicleUpgrades>>;

    static constexpr std::string_view BankKitsJsonObjectName = "Kits";
    static constexpr std::string_view notificationsJsonObjectName = "Notifications";

    // ---- the account
    int profileId = 0;
    bool nickEntered = false;
    bool nickRejected = false;
    bool enterForFirstTime = false;
    bool fromSpecialCountry = false;
    int launchesCount = 0;
    GameTimeStamp lastVisit;
    /// The timestamp of the server's copy of the profile, as far as this client knows.
    std::int64_t lastProfileSaveTimestamp = 0;
    int lastMapId = -1;
    int goldForFullFuelTank = 3;

    // ---- what the player owns
    Vehicles vehicleUpgrades;
    std::vector<int> doubleExpVehicles;
    Novaru::Core::Crews::CrewUpgradesTable CrewUpgrades;
    /// The number of each consumable that the player owns, by its id.
    engine::OrderedMap<int, int> consumableInventory;

    // ---- the tutorial: a step that is not named is not done
    std::map<Tutorials, bool> accomplishedTutorials;
    bool isAccomplishedTutorialsLoaded = false;

    // ---- rewards
    int dailyBonusIndex = 0;
    int daysInARow = 0;
    int dailyBonusDaysCount = 0;
    bool dailyBonusIsObtained = false;
    double nextDayServerTime = 0;
    int dailyBonusDay = 0;
    int dailyBonusMissed = 0;
    bool isDailyBonusAvailable = false;
    bool isDailyAdsBonusAvailable = false;
    bool goldKitAwardIsObtained = true;
    int goldKitAwardVal = 0;
    int lastLevelUpAward = 1;
    bool ratedForBonus = false;
    bool isGameRated = false;
    bool isSocialActivated = false;
    bool isFuelForInviteAvailable = false;
    std::vector<Novaru::Social::SocialAction> socialActivity;
    /// The wheel of fortune's "attempts", "sector" and "timeout".
    std::map<std::string, int> roulettParams;
    std::map<std::string, NovaruOffersStates> novaruOffers;
    bool didTapjoyEngagementSend = false;

    // ---- unparsed data that the features read; null is none
    engine::Json questsDict;
    engine::Json kitsDict;
    engine::Json flashSale;
    engine::Json weeklyAwardsDict = engine::Json::Object();
    engine::Json clanInfoDict = engine::Json::Object();
    engine::Json adsDict = engine::Json::Object();
    engine::Json savedAchievements = engine::Json::Object();
    engine::Json notificationsList = engine::Json::Array();
    int unreadMessages = 0;

    // ---- settings that travel with the account
    bool isInvert = false;
    bool isSliderControl = true;
    bool isFireOnDoubleTap = false;
    bool isHideMyFlag = false;
    bool isVoiceDisabled = false;
    bool camToTankDistanceCheckbox = false;
    bool isPushForDailyBonus = false;
    bool isPushForUpgrade = false;
    bool isPushForFuel = false;
    AvatarOption avatarOption = AvatarOption::showEverything;
    ControlOption controlOption = ControlOption::joystick;
    int LanguageIndex = -1;
    glm::vec3 initialAcceleration{0};

    // ---- switched by the server
    bool useDebugPanelForLogging = false;
    bool isServerLogsEnabled = false;
};
