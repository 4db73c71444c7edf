/*
 * Forwards reads of buttons and axes to a single input player. Each of them, and the search for
 * the touch controller, goes through InputPlayer, so whichever comes first also enables the action
 * map that fits the current interface.
 */
#include "game/state/project/input/Input.h"

#include "engine/input/CustomController.h"
#include "engine/input/Input.h"
#include "game/common/logging/Log.h"
#include "game/state/project/Project.h"

namespace Novaru {

namespace {
constexpr int INPUT_PLAYER_ID = 0;

void EnableActionsOfThisGame(engine::InputPlayer& player) {
    switch (ProjectLayer::Project::CurInterface()) {
        case Interface::Marrowgate:
        case Interface::Vantorra:
        case Interface::Trelmo2: return player.SetMapsEnabled("Tank", true);
        // The map is not enabled for an interface missing above, so a new one needs its own case.
        default: return Core::Analysis::Log::Error("Set required input category for new game!");
    }
}
}  // namespace

engine::InputPlayer& Input::InputPlayer() {
    static engine::PerRun<bool> isSetUp;
    engine::InputPlayer& player = engine::Input::Current().Player(INPUT_PLAYER_ID);
    // The flag is set before the attempt, so an unknown interface logs its error once and not at
    // every read.
    if (!std::exchange(*isSetUp, true)) EnableActionsOfThisGame(player);
    return player;
}

engine::CustomController* Input::TouchController() { return InputPlayer().ControllerWithTag("touchController"); }

bool Input::GetButton(std::string_view action) { return InputPlayer().GetButton(action); }
bool Input::GetButtonDown(std::string_view action) { return InputPlayer().GetButtonDown(action); }
bool Input::GetButtonUp(std::string_view action) { return InputPlayer().GetButtonUp(action); }
float Input::GetAxis(std::string_view action) { return InputPlayer().GetAxis(action); }

}  // namespace Novaru
