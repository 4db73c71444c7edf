#pragma once

#include "engine/Engine.h"
#include "game/state/project/IGameScene.h"

namespace ui {
class TextMesh;
}

/// The root of the interface that is drawn over a battle.
class BattleGUI : public engine::Component, public IGameScene {
public:
    /// The current instance; null outside a battle.
    static inline engine::Ref<BattleGUI> Instance;

    /// Writes the line at the bottom of the screen; an empty text hides it.
    static void SetStatusText(const std::string& text);

    ui::Canvas* GuiCamera() const override;

protected:
    void OnInjected() override;
    void OnWake() override;
    void OnStart() override;

private:
    void OnMainTankAppeared();
    void OnExitToHangar();

    engine::Ref<ui::TextMesh> _lblStatusBar;
    /// These show only while the player has a unit.
    std::vector<engine::Ref<engine::SceneObject>> _objectsToHideOnExitToHangar;
};
