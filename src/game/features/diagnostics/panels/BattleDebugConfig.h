/*
 * Maps each debug command of a battle to a key, some with a modifier, and lets code trigger the
 * same command without the keyboard. Update refreshes the modifier state that the queries pass to
 * their actions, so it should run before them in each frame. Each command has a pair of methods
 * over one DebugAction: the query asks whether it is down, and the setter switches its simulated
 * press. Code that reacts to a command therefore needs only the query, whichever way the command
 * was given.
 */
#pragma once
#include "game/features/diagnostics/panels/DebugConfig.h"

namespace Novaru::Core::Debugging::Battle {

/// The debug keys that work in a battle.
class BattleDebugConfig : public DebugConfig {
public:
    /// The layout of the battle's debug panel, with a second panel for the connection.
    class Gui : public DebugLayoutWithButton {
    public:
        // The stored rectangle goes through the base layout's GetRect, so callers should use this
        // result and not the raw numbers.
        DebugRect PhotonPanel() const { return GetRect(_photonPanel); }

    private:
        DebugRect _photonPanel{50, 120, 300, 200};
    };

    const Gui& GUI() const { return _gui; }
    // The queries below read the modifiers stored by this call and do not refresh them, so without
    // it they would judge combinations by an old state.
    void Update() { CheckModifiers(); }

    // This pair sets the pattern for the rest: a new command needs its own action, a query that
    // passes the modifiers, and a setter.
    bool IsSelfKill() { return _selfKill.IsDown(_modifiers); }
    // Passing false withdraws the simulated press; the key binding itself is not changed.
    void SetIsSelfKill(bool simulates) { _selfKill.SetIsSimulate(simulates); }
    bool IsSelfDamage() { return _selfDamage.IsDown(_modifiers); }
    void SetIsSelfDamage(bool simulates) { _selfDamage.SetIsSimulate(simulates); }
    bool IsRespawn() { return _respawn.IsDown(_modifiers); }
    void SetIsRespawn(bool simulates) { _respawn.SetIsSimulate(simulates); }
    bool IsGodMode() { return _godMode.IsDown(_modifiers); }
    void SetIsGodMode(bool simulates) { _godMode.SetIsSimulate(simulates); }
    bool IsNextCamouflage() { return _nextCamouflage.IsDown(_modifiers); }
    void SetIsNextCamouflage(bool simulates) { _nextCamouflage.SetIsSimulate(simulates); }
    bool IsPreviousCamouflage() { return _previousCamouflage.IsDown(_modifiers); }
    void SetIsPreviousCamouflage(bool simulates) { _previousCamouflage.SetIsSimulate(simulates); }
    bool IsNextWeapon() { return _nextWeapon.IsDown(_modifiers); }
    void SetIsNextWeapon(bool simulates) { _nextWeapon.SetIsSimulate(simulates); }
    bool IsPreviousWeapon() { return _previousWeapon.IsDown(_modifiers); }
    void SetIsPreviousWeapon(bool simulates) { _previousWeapon.SetIsSimulate(simulates); }
    bool IsSelfSlowpoke() { return _selfSlowpoke.IsDown(_modifiers); }
    void SetIsSelfSlowpoke(bool simulates) { _selfSlowpoke.SetIsSimulate(simulates); }
    bool IsPhotonInfo() { return _photonInfo.IsDown(_modifiers); }
    void SetIsPhotonInfo(bool simulates) { _photonInfo.SetIsSimulate(simulates); }
    bool IsSwitchMaster() { return _switchMaster.IsDown(_modifiers); }
    void SetIsSwitchMaster(bool simulates) { _switchMaster.SetIsSimulate(simulates); }
    bool IsBattleEnd() { return _battleEnd.IsDown(_modifiers); }
    void SetIsBattleEnd(bool simulates) { _battleEnd.SetIsSimulate(simulates); }
    bool IsFreezeBots() { return _freezeBots.IsDown(_modifiers); }
    void SetIsFreezeBots(bool simulates) { _freezeBots.SetIsSimulate(simulates); }
    bool IsExplodeBots() { return _explodeBots.IsDown(_modifiers); }
    void SetIsExplodeBots(bool simulates) { _explodeBots.SetIsSimulate(simulates); }
    bool IsBotsTryUseConsumable() { return _botsTryUseConsumable.IsDown(_modifiers); }
    void SetIsBotsTryUseConsumable(bool simulates) { _botsTryUseConsumable.SetIsSimulate(simulates); }
    // The removal of a bot and the two ways to create one share a key, so these three queries
    // depend on the modifiers to tell them apart.
    bool IsRemoveBot() { return _removeBot.IsDown(_modifiers); }
    void SetIsRemoveBot(bool simulates) { _removeBot.SetIsSimulate(simulates); }
    bool IsCreateSimpleBot() { return _createSimpleBot.IsDown(_modifiers); }
    void SetIsCreateSimpleBot(bool simulates) { _createSimpleBot.SetIsSimulate(simulates); }
    bool IsCreateAgressorBot() { return _createAgressorBot.IsDown(_modifiers); }
    void SetIsCreateAgressorBot(bool simulates) { _createAgressorBot.SetIsSimulate(simulates); }
    bool IsPlusTime() { return _plusTime.IsDown(_modifiers); }
    void SetIsPlusTime(bool simulates) { _plusTime.SetIsSimulate(simulates); }
    bool IsMinusTime() { return _minusTime.IsDown(_modifiers); }
    void SetIsMinusTime(bool simulates) { _minusTime.SetIsSimulate(simulates); }

private:
    // An action built from a key alone names no modifier of its own and takes the default of
    // DebugAction.
    DebugAction _selfKill{Key::K};
    DebugAction _selfDamage{Key::I};
    DebugAction _respawn{Key::R};
    DebugAction _godMode{Key::Keypad0};
    // On the numeric keypad the right column steps forward and the left one back: 9 and 7 for
    // camouflage, 6 and 4 for weapons.
    DebugAction _nextCamouflage{Key::Keypad9};
    DebugAction _previousCamouflage{Key::Keypad7};
    DebugAction _nextWeapon{Key::Keypad6};
    DebugAction _previousWeapon{Key::Keypad4};
    DebugAction _selfSlowpoke{Key::Keypad1};
    DebugAction _photonInfo{Key::P};
    DebugAction _switchMaster{Key::F};
    DebugAction _battleEnd{Key::B};
    // The commands for bots, from here to the creation of an aggressor, all name a modifier
    // besides their key.
    DebugAction _freezeBots{Key::H, CtrlLeft};
    DebugAction _explodeBots{Key::M, CtrlLeft};
    DebugAction _botsTryUseConsumable{Key::Comma, CtrlLeft};
    // N has three meanings: with the left Shift it removes a bot, with the left Ctrl it creates a
    // simple one, and with the right Ctrl an aggressor. A new binding on N needs yet another
    // modifier.
    DebugAction _removeBot{Key::N, ShiftLeft};
    DebugAction _createSimpleBot{Key::N, CtrlLeft};
    DebugAction _createAgressorBot{Key::N, CtrlRight};
    DebugAction _plusTime{Key::KeypadPlus};
    DebugAction _minusTime{Key::KeypadMinus};
    Gui _gui;
};

}  // namespace Novaru::Core::Debugging::Battle
