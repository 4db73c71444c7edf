#pragma once

#include "engine/Engine.h"
#include "game/features/battle/shells/ShellType.h"
#include "game/state/project/IGameScene.h"

class IProgressBar;
namespace ui {
class Interface;
class TextMesh;
}  // namespace ui
class FireButtonBase;

/// The root of the interface that is drawn over a battle. It switches groups of objects as the battle's windows open
/// and close, and owns the status line, the floating gun sight and the banners of a round's end.
class BattleGUI : public engine::Component, public IGameScene {
public:
    /// The current instance; null outside a battle.
    static inline engine::Ref<BattleGUI> Instance;

    /// Whether the player uses the on-screen stick and buttons.
    static bool IsTargetPlatformForShowingJoysticks();
    /// Whether the score table or the battle's settings lie over the battle.
    static bool IsWindowOnScreen();

    /// The on-screen fire buttons by their shells; of two of one type the later counts.
    static std::map<ShellType, engine::Ref<FireButtonBase>> FireButtons();

    /// Writes the line at the bottom of the screen; an empty text hides it.
    static void SetStatusText(const std::string& text);
    /// Shows a translated text in the same line for a moment.
    static void ShowHint(std::string_view key);

    /// Parks the floating gun sight out of view.
    static void HideGunSight();
    /// Moves the floating gun sight over a point of the world. It glides over a short way unless `alwaysVisible`.
    static void ShowGunSightForWorld(const glm::vec3& point, bool alwaysVisible);

    ui::Canvas* GuiCamera() const override;
    /// Null in a HUD without a target lock, such as a soldier's.
    IProgressBar* TargetLockedBar() const;

protected:
    void OnInjected() override;
    void OnWake() override;
    void OnStart() override;

private:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    void HideJoysticks();
    void ParkGunSight();
    void OnMainTankAppeared();
    void OnExitToHangar();
    void OnTeamWin(int teamId);
    void OnMassRespawn();
    void HideBanners();
    void HideHint() { SetStatusText(""); }
    void OnStatTableChangeVisibility(bool isShown);
    engine::Routine FollowStatTable(bool isShown);
    void OnBattleSettingsChangeVisibility(bool isShown);
    void OnBattleSettingsQuit(bool isQuitting);

    engine::Inject<ui::Interface> _interface;
    /// These are also hidden while the battle's settings are open.
    Objects _objectsToHideWhenStatTableAppears;
    /// These show only while the player has a unit.
    Objects _objectsToHideOnExitToHangar;
    Objects _objectsToActivateOnAwake, _objectsToDeactivateOnAwake;
    /// The touch controls, which wait far off the screen on a device without touch.
    Objects _allJoysticksGroup;
    std::vector<engine::Ref<FireButtonBase>> _fireButtons;
    engine::Ref<engine::SceneObject> _winTeamWrapper, _looseTeamWrapper, _gunSight2D;
    engine::Ref<ui::TextMesh> _lblStatusBar;
    engine::OptionalRef<IProgressBar> _targetLockedBar;
    bool _ignoreBattleSettingsDisappearance = false;
};
