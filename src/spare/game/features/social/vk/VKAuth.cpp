/*
 * Runs the login screen: it turns off the splash screen's waiting indicator, shows or hides the
 * current interface's buttons, and makes labelled buttons on request.
 */
#include "game/features/social/vk/VKAuth.h"

#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/project/ProjectData.h"

COMPONENT(VKAuth, _buttonsSets, LoginVK, NotNow);

void VKAuth::OnStart() { NovaruSplashScreen::SetActiveWaitingIndicator(false); }

void VKAuth::EnableButtons(bool areShown) {
    const auto* set = _buttonsSets->Child(engine::NameOf(Novaru::ProjectLayer::Project::CurInterface()));
    if (!set) return;
    // The loop walks a copy of the children, so changes to the list during SetActive cannot
    // disturb it.
    for (engine::SceneObject* button : std::vector(set->Children())) button->SetActive(areShown);
}

bool VKAuth::Button(const std::string& label) {
    constexpr int ROW_HEIGHT = 72;
    if (!_isClicked.contains(label)) {
        // The number of known labels gives the row: the third new label lands at -144.
        auto& button = Owner().Load(fmt::format("button size=200,64 at=0,{} align=UpperLeft: PlainButton fontSize=28",
                                                -ROW_HEIGHT * int(_isClicked.size())));
        button.GetBelow<ui::TextMesh>()->SetText(label);
        button.Get<ui::TouchItem>()->onClick.Add(engine::On(this, [this, label] { _isClicked[label] = true; }));
    }
    // Reading clears the click; on a label's first call this also creates its entry.
    return std::exchange(_isClicked[label], false);
}
