/*
 * Draws the crews' tile in the main menu and keeps it up to date. OnEnabled takes the root,
 * connects it to the view model if there is one, and starts Show, which reveals the tile when the
 * splash screen is gone. Updates are drawn one frame late, and a newer one replaces the one that
 * waits. Ticks are drawn at once.
 */
#include "game/features/hangar/crews/views/CrewButtonBase.h"
#include "game/features/hangar/crews/views/CrewDisplay.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/ui/documents/Arc.h"
#include "game/ui/documents/VisualElementEx.h"

namespace Novaru::SubCore::Crews {

using Core::UI::Elements::Arc;
using Core::UI::Elements::VisualElementEx::Query;

/// The main menu's tile: it opens the crews' page, and shows the installed crew or else the best discount.
class CrewButton : public CrewButtonBase {
protected:
    void OnEnabled() override;
    // Ends both the wait for the splash screen and an update that has not been drawn yet.
    void OnDisabled() override { StopAllRoutines(); }
    void UpdateStateHandler(CrewFlags flags, const CrewState& state) override;
    void TickHandler(CrewFlags flags, const CrewState& state) override;

private:
    engine::Routine Show();
    engine::Routine UpdateInNextFrame(CrewFlags flags, CrewState state);

    std::string _spriteNameFormat = "crew_preview_{0:00}@1x";
    engine::Ref<ui::Button> _button;
    engine::Routine _update;
};

void CrewButton::OnEnabled() {
    // On failure nothing is connected, and a root that was found stays hidden.
    if (!TakeDocument()) return;
    _button = _root->GetBelow<ui::Button>(engine::Inactive::Too);
    if (_crewsVM) {
        Connect(*_button);
        // Sent after connecting, so that the tile itself hears the event and gets its first state.
        _crewsVM->SendEvent();
    } else {
        ShowHeader("lblMapSoon");
        _button->SetEnabled(false);
    }
    Show();
}

engine::Routine CrewButton::Show() {
    co_await engine::Until([] { return !NovaruSplashScreen::IsShowed(); });
    _root->SetActive(true);
}

void CrewButton::UpdateStateHandler(CrewFlags flags, const CrewState& state) {
    // Of two updates in one frame only the second is drawn. The stopped one may have left the
    // button disabled, and its successor enables it again.
    _update.Stop();
    _update = UpdateInNextFrame(flags, state);
}

engine::Routine CrewButton::UpdateInNextFrame(CrewFlags flags, CrewState state) {
    _button->TouchItem::SetEnabled(false);  // without the grey look, which would flash for the one frame
    co_await engine::NextFrame();
    _button->SetEnabled(true);
    ShowState(flags, state);
    // Without an installed crew, ShowState has already drawn the header and the discount, and the
    // portrait, rank and ring are left alone.
    if (!HasAny(flags, CrewFlags::Installed)) co_return;
    _root->Below<ui::Sprite>("cb-preview").SetImage(CrewDisplay::PreviewOf(state, _spriteNameFormat));
    CrewDisplay::ShowRank(Query(*_root, "cb-ranks-group"), "cb-rank_active", state.Rank);
    _root->Below<Arc>("cb-level-progress").SetArcEndValue(CrewDisplay::LevelProgress(flags, state));
}

void CrewButton::TickHandler(CrewFlags flags, const CrewState& state) {
    // The base moves the service progress, and this class adds the training ring.
    CrewButtonBase::TickHandler(flags, state);
    if (HasAny(flags, CrewFlags::WaitingNextLevel))
        _root->Below<Arc>("cb-level-progress").SetArcEndValue(CrewDisplay::LevelProgress(flags, state));
}

}  // namespace Novaru::SubCore::Crews

COMPONENT(Novaru::SubCore::Crews::CrewButton, _spriteNameFormat);
