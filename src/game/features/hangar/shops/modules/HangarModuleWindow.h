#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/units/data/ModuleType.h"

class LabelLocalizationAgent;

/// The armory's window on one module: what it raises, and the arrows that step through its levels.
class HangarModuleWindow : public engine::Component {
public:
    using ModuleType = Novaru::Core::UnitsData::Common::ModuleType;

    /// Raised whenever the window's module or level is set.
    static inline engine::PerRun<engine::Event<ModuleType, int>> OnLevelChange;

    /// The level is limited to the range from 1 to `maxLevel`.
    static void SetData(ModuleType type, int level, int maxLevel);
    static int Level() { return _instance->_level; }
    /// Shows or hides the description, whose place is also used by the button for a free delivery.
    static void SetActiveModuleInfoText(bool isShown);

protected:
    void OnWake() override;
    void OnStart() override;

private:
    void ChangeLevel(const std::string& button);
    void ShowLevel();

    static inline engine::Ref<HangarModuleWindow> _instance;
    engine::Ref<LabelLocalizationAgent> _lblDescription, _lblLevel;
    engine::Ref<engine::SceneObject> _leftButton, _rightButton;
    ModuleType _type = ModuleType::None;
    int _level = 1, _maxLevel = 1;
};
