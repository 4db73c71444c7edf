#pragma once
#include "engine/Engine.h"
#include "game/features/report/BattleOptions.h"
#include "game/features/report/BattleReport.h"
#include "game/features/report/BattleResult.h"
#include "game/features/report/ControllerShares.h"
#include "game/state/catalogue/bonuses/BonusType.h"
#include "game/state/catalogue/units/data/UnitParameter.h"

class BotNames;
struct PickUpEvent;
class GameData;
class ProfileInfo;
struct Quest;
class VehicleUpgrades;
namespace realtime {
class Client;
class Room;
}  // namespace realtime
namespace Novaru::Core::Network {
class NetworkError;
namespace ServerSystem {
class INetworkProcessor;
}
}  // namespace Novaru::Core::Network

namespace Http {

/// Reports a battle to the game server: its start at once, its records in batches, and its end, whose answer is the
/// result. It lives for the whole run.
class BattleServer : public engine::Component {
public:
    using ParameterTable = Novaru::Core::UnitsData::Common::ParameterTable;

    /// What the player enters a battle with.
    struct Entry {
        /// The start answer may correct these two.
        std::shared_ptr<VehicleUpgrades> upgrades;
        std::shared_ptr<ParameterTable> parameters;
        engine::OrderedMap<int, int> consumables;  // counts by id
        int teamId = 0;
        bool isCreateRoom = false;
        bool roomWasFulled = false;  // the battle had already begun
    };

    /// Begins with a new result. A last battle whose end is not answered yet is still reported.
    void PrepareToBattle();
    /// Gives whether the server has opened the battle, which needs the last one's answer first. Ends the caller's wait
    /// if the battle is given up meanwhile.
    engine::Task<bool> StartBattle(const realtime::Room& room, Entry entry, engine::CancelToken whileEntering);
    /// `onFinished` gets whether the result has arrived within 40 s. If not, the records are sent until they are
    /// answered, and until then saves are refused. Without a battle id, nothing is sent and it is not called.
    void EndBattle(const std::string& disconnectCause, engine::Callback<bool> onFinished = {});
    /// Reports the battle that the last run of the game could not. The first save has to wait for it, since the server
    /// then settles an open battle as left.
    void ReportLastRun();
    /// The end of a battle was reported, and the player waits for the answer.
    bool IsWaitingForBattleEnd() const { return _isWaitingForBattleEnd; }

    // ---- each of these queues a record
    void StartTimer(int secondsFromStart);
    void Kill(int victimId, int experience);
    void AssistKill(int allHealth, int givenAssistDamage, int experience, int victimId);
    void Death(int killerId);
    void UseConsumable(int consumableId);
    void Reload(float reloadTime);
    void BuyRespawnBonus(Novaru::Core::Enums::BonusType type, int goldPrice);
    void BuyGameProlongation(int goldPrice);
    void BuyHastenRespawn();
    /// Reports a forced respawn.
    void ReL();

    /// The battle's id on the game server; -1 while there is none.
    engine::Property<int> BattleId{-1};
    BattleOptions options;
    /// Null until the first start answer.
    std::shared_ptr<BotNames> botNames;
    /// The quest that the player carries into the battle; null if there is none.
    std::shared_ptr<Quest> quest;
    BattleResult result;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    using ReportPointer = std::shared_ptr<BattleReport>;

    engine::Json DescribeStart(const realtime::Room& room, const Entry& entry) const;
    engine::Task<bool> SendStart(std::string description, Entry entry, engine::CancelToken whileEntering);
    void OnStarted(const engine::Json& answer, const Entry& entry);
    void OnItemTaken(const PickUpEvent& item);
    void Queue(std::string_view path, engine::Json record = engine::Json::Object());

    engine::Path ReportFile() const;
    void KeepUnanswered() const { KeepReport(*_report); }
    engine::Flow Deliver(ReportPointer report);
    engine::Flow KeepWhatIsNew(ReportPointer report);
    void OnResult(const ReportPointer& report, const engine::Json& answer);
    void OnClosedByServer(const ReportPointer& report, const Novaru::Core::Network::NetworkError& error);
    engine::Flow WaitForResult(ReportPointer report, engine::Callback<bool> onFinished);
    engine::Task<bool> SettleLastBattle();
    void Close(BattleReport& report);
    void DropBattle();

    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<realtime::Client> _realtime;

    ReportPointer _report = std::make_shared<BattleReport>();
    ReportPointer _lastReport;  // of the battle before, if its end was not answered in time
    bool _isBattleBegin = false;
    bool _isWaitingForBattleEnd = false;
    std::optional<ControllerShares> _controllers;
};

}  // namespace Http
