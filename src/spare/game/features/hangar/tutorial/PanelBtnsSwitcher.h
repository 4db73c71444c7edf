#pragma once
#include "engine/Engine.h"

namespace ui {
class TouchItem;
}

/// A button that PanelBtnsSwitcher can lock, with the mask that lets it shine through the dimmed screen.
class UIButton : public engine::Component {
public:
    engine::Ref<ui::TouchItem> uiItem;
    engine::Ref<engine::SceneObject> depthMask;
};

/// A part of the hangar's interface, with the mask that lets it shine through the dimmed screen.
class UIField : public engine::Component {
public:
    engine::Ref<engine::SceneObject> depthmask;
};

/// Leaves the player only the hangar's buttons that a lesson is about. A name that is not listed throws.
class PanelBtnsSwitcher : public engine::Component {
public:
    static inline engine::Ref<PanelBtnsSwitcher> Instance;

    static void SetActiveBtn(const std::string& name, bool activate);
    static void SetFieldVisibleThruBlackLayer(const std::string& name, bool activate);
    /// Leaves the masks as they are.
    static void SetActiveAllBtns(bool activate);
    /// Gives all other buttons the opposite state.
    static void SetActiveJustThisBtn(const std::string& name, bool activate);

    engine::OptionalRef<engine::SceneObject> mainMenuWrapper, topPanelCover;

protected:
    void OnWake() override { Instance = this; }
    void OnStart() override;

private:
    std::vector<engine::Ref<UIButton>> _hangarBtnsList;
    std::vector<engine::Ref<UIField>> _hangarFieldsList;
    std::map<std::string, engine::Ref<UIButton>> _hangarBtnsDict;
    std::map<std::string, engine::Ref<UIField>> _hangarFieldsDict;
};
