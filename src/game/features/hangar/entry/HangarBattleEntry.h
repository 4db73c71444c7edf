#pragma once
#include "game/features/hangar/lobby/ButtonOwner.h"
#include "game/features/squads/IBattleDeparture.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/project/MapId.h"

class GameData;
class HangarSoundController;
class ProfileInfo;
class ThirdPartyAdsManager;
namespace realtime {
class Client;
}

/// The way from the hangar into a battle: the buttons that lead towards it, the check of the fuel, and the steps up to
/// the loading of the map.
class HangarBattleEntry : public ButtonOwner, public IBattleDeparture {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<HangarBattleEntry> Instance;

    /// Enters the map if the player, and a captain's whole squad, have its fuel. Does nothing during an entry or a
    /// login.
    void EnterBattle(MapId map);
    bool IsEnabledMap(int mapId) const override;
    void FollowCaptain(int mapId) override;
    bool IsBattleEntering() const override { return _isBattleEntering; }

protected:
    void OnWake() override;

private:
    void AddButtons() override;
    void OnToBattleClick();
    void OnQuestsOk();
    bool EnterFirstBattle();

    int FuelRequiredFor(MapId map) const;
    void AskForFuel();
    bool HasSquadFuel(int fuelRequired) const;

    engine::Flow EnterBattleAsync(MapId map);
    engine::Task<> BattleEntering(MapId map);
    void PrepareUnit();
    engine::Task<> HandleBattleAdsAsync();

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<realtime::Client> _realtime;
    engine::Inject<UserVehicle::Factory> _userVehicleFactory;
    engine::Inject<HangarSoundController> _soundController;
    engine::Inject<ThirdPartyAdsManager> _adsManager;
    bool _isBattleEntering = false;
};
