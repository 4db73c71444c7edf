#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/input/HintManager.h"

/// Names the key that frees the cursor for the buttons at the top. It reads the key anew whenever it reappears, since
/// the settings may have changed it.
class CursorHint : public engine::Component {
protected:
    void OnEnabled() override {
        if (!BattleGUI::IsTargetPlatformForShowingJoysticks()) _hint->Initialize();
    }

private:
    engine::Ref<HintManager> _hint;
};

COMPONENT(CursorHint, _hint);
