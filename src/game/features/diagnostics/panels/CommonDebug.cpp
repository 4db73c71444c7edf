/*
 * In a debug build, polls the modifiers once per frame, flips the panel when its key goes down and
 * redraws the whole panel for as long as it is open. Whether a display counts as shown is read
 * from its scene objects on each draw, so the buttons stay right when other code switches those
 * objects.
 */
#include "game/features/diagnostics/panels/CommonDebugConfig.h"
#include "game/features/diagnostics/panels/DebugGui.h"
#include "platform/Build.h"

namespace Novaru::Core::Debugging::Common {

/// In a debug build its key opens a panel that shows and hides the displays of diagnostics.
class CommonDebug : public engine::Component {
public:
    /// One button of the panel.
    struct Display {
        std::string caption;
        std::vector<engine::Ref<engine::SceneObject>> objects;
    };

protected:
    void OnFrame() override;

private:
    void DrawPanel();

    engine::Ref<CommonDebugConfig> _config;
    std::vector<Display> _displays;
    bool _isOpen = false;
};

void CommonDebug::OnFrame() {
    if (!platform::Build().isDebug) return;
    _config->CheckModifiers();
    // IsOn uses up a simulated press, so it is asked just once per frame.
    if (_config->IsOn()) _isOpen = !_isOpen;
    if (_isOpen) DrawPanel();
}

void CommonDebug::DrawPanel() {
    constexpr int LAYERS = 3;  // each makes it darker
    const CommonDebugConfig::Gui& gui = _config->GUI();
    DebugGui::SetFontSize(gui.FontSize());
    DebugGui::Box(gui.MainPanel(), LAYERS, "");
    DebugRect button = gui.GetStartRectButton();
    for (const Display& display : _displays) {
        // The first object speaks for the group: a click gives all of them the opposite of its
        // state, which also evens out a mixed group. A display needs at least one object, because
        // at() throws on an empty list.
        const bool isShown = display.objects.at(0)->IsActive();
        // Capturing by reference works because SelectButton runs the action before it returns.
        DebugGui::SelectButton(button, display.caption, isShown, [&] {
            for (const auto& object : display.objects) object->SetActive(!isShown);
        });
        button = gui.GetNextRectButton(button);
    }
}

}  // namespace Novaru::Core::Debugging::Common

RECORD(Novaru::Core::Debugging::Common::CommonDebug::Display, caption, objects);
COMPONENT(Novaru::Core::Debugging::Common::CommonDebug, _config, _displays);
