#pragma once

#include "engine/Engine.h"

class BonusItem;
class GameData;
class ProfileInfo;
class VehicleController;
struct BonusInfo;
struct EventInfo_III;
struct KillEvent;
struct PickUpRequestEvent;
namespace Http {
class BattleServer;
}
namespace realtime {
class Client;
class NetworkObjects;
}  // namespace realtime

/// Lists the battle's pick-ups. On the master it also creates them, and decides which unit gets one. The map's bonuses
/// lie in BonusDispatcherMap.cpp.
class BonusDispatcher : public engine::Component {
public:
    static constexpr int MAX_BONUSES_IN_ROOM = 15;
    static constexpr int MIN_SILVER_AMOUNT = 50;
    static constexpr double MAP_BONUS_APPEARANCE_TIME = 10, MIN_BONUS_REFRESH_INTERVAL = 3;

    /// Null outside a battle scene.
    static inline engine::Ref<BonusDispatcher> Instance;

    /// Every pick-up of the room, hidden ones too, the oldest first. Empty outside a battle.
    static std::span<const engine::Ref<BonusItem>> BonusItems();
    static void RegisterBonusItem(BonusItem& item);
    static void UnRegisterBonusItem(BonusItem& item);
    /// The player has touched it, and awaits the master's answer.
    static void AwaitGrant(BonusItem& item);
    /// The map bonuses that this client has created last; those that are gone read as none.
    const std::vector<engine::Ref<engine::SceneObject>>& BonusObjects() const { return _bonusObjects; }

    /// On the master: drops what a kill leaves, or the gold leader's pot. Without a position it lies at the victim.
    static void GenerateKillBonus(const VehicleController* victim, const VehicleController* attacker,
                                  glm::vec3 position = {});
    /// On the master: drops the gold rush's pot where its leader stands or stood. From then on it has none.
    static void DropPot(int leaderId, glm::vec3 position);
    /// The delta is the victim's group less the attacker's.
    static int SilverBonusAmount(const VehicleController& victim, int groupDelta);
    /// The experience for a kill: credited at once if `instant`, otherwise dropped as a pick-up.
    static int ExperienceBonusAmount(const VehicleController& victim, const VehicleController& attacker, bool instant);

    /// On the master: puts so many bonuses on free points.
    void GenerateMapBonuses(int count);
    /// On the master: puts a medkit there at once, besides the map's own bonuses.
    void DropMedkit(const glm::vec3& position);
    /// Whether the room has enough units for map bonuses, and not all of one clan.
    bool CheckPlayersAmount() const;
    /// Changes the number of map bonuses that the room counts.
    void AddToRoomCount(int change);

protected:
    void OnWake() override;

private:
    void OnTankKilled(const KillEvent& kill);
    void OnItemTakenTry(const PickUpRequestEvent& request);
    void CheckGrant(const EventInfo_III& grant);
    void OnMainTankAppeared();
    void OnImMaster(bool isCreator);
    void OnDisconnect() { StopAllRoutines(); }

    /// This client's one if it is the room's master; else null.
    static BonusDispatcher* OfMaster();
    engine::Ref<engine::SceneObject> Create(std::string_view name, const glm::vec3& position, const BonusInfo& info);
    int RecalcBonusValueForItem(const BonusItem& item, int takerId) const;
    void CleanRoom();

    engine::Routine CheckRoomBonuses(bool iAmCreator);
    void SetChances();
    void TopUpRoom();
    double RefreshInterval() const;
    double AnnouncedRefreshTime() const;
    int RoomCount() const;

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Inject<realtime::Client> _client;
    engine::Inject<realtime::NetworkObjects> _networkObjects;

    std::vector<engine::Ref<BonusItem>> _bonusItems;
    std::vector<engine::Ref<BonusItem>> _requestedItems;  // by the player, the earliest request first
    std::vector<engine::Ref<engine::SceneObject>> _bonusObjects;
    std::vector<std::string_view> _mapBonusNames;
    std::vector<int> _mapBonusChances;
};
