/*
 * Opens a context menu, fits it onto the screen and closes it again. ShowContextMenu shows the
 * view first and then lets the virtual SetContextMenuPosition choose a corner for PlaceAt. That
 * also stores the pixel rectangle against which OnFrame tests touches.
 */
#include "game/features/hangar/playermenus/MenuBehaviour.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/ui/menus/ContextMenu.h"

COMPONENT(MenuBehaviour, _contextMenu, _scrollArea);

void MenuBehaviour::OnWake() {
    if (_scrollArea) _scrollArea->onScroll.Add(engine::On<&MenuBehaviour::HideContextMenu>(this));
}

void MenuBehaviour::ShowContextMenu(const ui::TouchItem& clicked) {
    if (_contextMenu->Count() == 0) return;
    // The touch that opens the menu may lie outside it, and would close it again in the same
    // frame.
    _ignoreInputThisFrame = true;
    _contextMenu->Show();
    SetContextMenuPosition(clicked);
}

void MenuBehaviour::HideContextMenu() {
    if (_contextMenu) _contextMenu->HideContextMenu();
}

// ---- placement

void MenuBehaviour::SetContextMenuPosition(const ui::TouchItem& clicked) { PlaceAt(clicked.Touch()); }

ui::Rect MenuBehaviour::ContextMenuBounds() const { return ui::RectOf(_contextMenu->Background().Owner()); }

void MenuBehaviour::PlaceAt(const glm::vec2& corner) {
    const ui::Rect screen = _interface->Extents();
    const glm::vec2 size = ContextMenuBounds().Size();
    // On a screen from 0 to 1000, a menu 300 wide asked for at 900 moves to 700. If the menu is
    // larger than the screen, its left and upper edges win.
    const float left = std::max(screen.min.x, std::min(corner.x, screen.max.x - size.x));
    const float top = std::min(screen.max.y, std::max(corner.y, screen.min.y + size.y));
    engine::SceneObject& view = _contextMenu->Owner();
    view.SetWorldPosition({left, top, view.WorldPosition().z});
    RecalcContextMenuRect();
}

void MenuBehaviour::RecalcContextMenuRect() {
    const ui::Rect bounds = ContextMenuBounds();
    _contextMenuRect = {_screen->ToPixels(bounds.min), _screen->ToPixels(bounds.max)};
}

// ---- closing

void MenuBehaviour::OnFrame() {
    // The exchange clears the flag even when the menu is not shown.
    if (std::exchange(_ignoreInputThisFrame, false) || !_contextMenu->IsShown()) return;
    if (HangarNavigation::TakeBackKey()) HideContextMenu();
    else HideOnTouchOutsideBounds();
}

void MenuBehaviour::HideOnTouchOutsideBounds() {
    const auto& touches = _input->Touches();
    if (!touches.empty() && !_contextMenuRect.Holds(touches.front().position)) HideContextMenu();
}
