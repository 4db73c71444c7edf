#pragma once

#include "game/features/matchmaking/MatchmakerRule.h"
#include "game/features/report/BotNames.h"
#include "game/state/catalogue/units/UserVehicle.h"

class GameData;
class ProfileInfo;
class SoldierBotController;
struct TankData;
namespace Http {
class BattleServer;
}
namespace Matchmaking {
class MatchMaker;
}
namespace realtime {
class Client;
class NetworkObjects;
}  // namespace realtime

/// On the master: draws a bot's name, soldier and equipment, and creates him on every client as an object of the room.
class BotCreator : public engine::Component {
public:
    using BotBehaviours = Novaru::Core::Enums::BotBehaviours;

    /// A bot of a kind drawn by the matchmaker's weights. Those of a newbie wear no pattern and carry no bought weapon.
    SoldierBotController& CreateBotForRoom();
    /// He stands on a spawn point when this returns. Throws if he cannot be created.
    SoldierBotController& CreateBot(BotBehaviours kind, bool randomEquipment);
    /// The mean level of the players in the battle; without any, that of the own profile.
    int GetAveragePlayerLevel() const;

private:
    BotBehaviours SelectRandomBotType() const;
    BotBehaviours SelectBotTypeForTeam();
    std::shared_ptr<VehicleInfo> ChooseVehicle() const;
    TankData Equip(const std::shared_ptr<VehicleInfo>& info, BotBehaviours kind, bool randomEquipment) const;
    void GiveIdentity(TankData& bot);
    BotName DrawName();
    double DrawRemovalTime() const;

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Matchmaking::MatchMaker> _matchMaker;
    engine::Inject<UserVehicle::Factory> _userVehicleFactory;
    engine::Inject<::Http::BattleServer> _battleServer;
    engine::Inject<realtime::Client> _client;
    engine::Inject<realtime::NetworkObjects> _objects;

    std::optional<BotNames> _tutorialBotNames;
    std::optional<BotBehaviours> _waitingKind;
};
