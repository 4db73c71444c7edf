#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/features/hangar/lobby/HangarState.h"

enum class ActionBoxType : int;
class CurrentSoldierWeapon;
class FuelBarManager;
class GameData;
class HangarAfterBattle;
class HangarButtons;
class HangarNavigation;
class HangarQuit;
class HangarTimer;
class ProfileInfo;
class SoldierModelRecovery;
class UserInfoPanel;
namespace ui {
class Canvas;
}

/// Starts the hangar up and shuts it down, and gives access to the components that run it in between.
class HangarController : public engine::Component, public HangarState {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<HangarController> Instance;
    /// The last box with a price that SetActionBoxType has shown.
    static inline engine::Ref<engine::SceneObject> CurrentActionBox;

    /// Makes the next hangar start as if it were the first since launch.
    static void HangarReenter() { *FirstEnter = true; }
    static bool DemoVersion() { return Instance->_demoVersion; }

    void QuitWithoutAsking() override;
    /// The canvas that draws the hangar's interface.
    ui::Canvas* GuiCamera() const override { return _guiCamera.Get(); }

    HangarButtons& Buttons() const { return *_buttons; }
    HangarNavigation& Navigation() const { return *_navigation; }
    HangarQuit& Quitting() const { return *_quitting; }
    UserInfoPanel& UserInfo() const { return *_userInfo; }

    void ShowUserInfo();
    void SetActionBoxType(ActionBoxType type);

protected:
    void OnWake() override;
    void OnStart() override;
    void OnDestroyed() override;

private:
    engine::Flow InitializeHeavyComponents();
    engine::Flow RealStart_Async();
    void BeginFirstEntry();
    engine::Task<> DemandUpdate();
    void StartRefuelling();
    engine::Task<> LoadCriticalComponentsParallel();
    engine::Task<> FinishInitialization();
    void AnnounceStart();
    engine::Task<> ShowFirstScreen();

    void ProfileInfoLoadedFromServerMessageHandler();
    void TakePendingPack();
    engine::Flow OnApplicationFocus(bool hasFocus);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<engine::Context> _instantiator;
    engine::Inject<CurrentSoldierWeapon> _soldierWeapon;
    engine::Inject<SoldierModelRecovery> _modelRecovery;

    engine::Ref<HangarButtons> _buttons;
    engine::Ref<HangarNavigation> _navigation;
    engine::Ref<HangarQuit> _quitting;
    engine::Ref<HangarTimer> _timer;
    engine::Ref<HangarAfterBattle> _afterBattle;
    engine::Ref<UserInfoPanel> _userInfo;
    engine::Ref<FuelBarManager> _fuelBarManager;
    engine::Ref<ui::Canvas> _guiCamera;
    bool _demoVersion = false;

    bool _hasServerData = false;
};
