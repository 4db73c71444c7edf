#pragma once
#include "engine/interface/Ui.h"
#include "game/common/exchange/Services.h"

class GameData;
class ProfileInfo;
namespace engine {
class Input;
class Screen;
}  // namespace engine
namespace Rozar {
class ContextMenu;
}

/// The base of the hangar's context menus: opens the view at the pointer, keeps it on the screen, and closes it on a
/// touch outside it, on the Back key, and when its list scrolls.
class MenuBehaviour : public engine::Component {
public:
    Rozar::ContextMenu& ContextMenu() const { return *_contextMenu; }
    /// Opens the menu for a clicked row, unless all of its items are hidden.
    void ShowContextMenu(const ui::TouchItem& clicked);
    /// The background's place on the screen, in pixels, as of the last placement.
    const ui::Rect& GetContextMenuRect() const { return _contextMenuRect; }
    void HideContextMenu();

protected:
    void OnWake() override;
    void OnFrame() override;
    void OnDisabled() override { HideContextMenu(); }
    virtual void SetContextMenuPosition(const ui::TouchItem& clicked);
    /// Puts the menu's upper left corner at a point of the world, or as near to it as the screen allows.
    void PlaceAt(const glm::vec2& corner);
    /// The background's rectangle in the world.
    ui::Rect ContextMenuBounds() const;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::OptionalRef<ui::ScrollArea> _scrollArea;  // the list whose rows open the menu

private:
    void RecalcContextMenuRect();
    void HideOnTouchOutsideBounds();

    engine::Inject<ui::Interface> _interface;
    engine::Inject<engine::Input> _input;
    engine::Inject<engine::Screen> _screen;
    engine::Ref<Rozar::ContextMenu> _contextMenu;
    ui::Rect _contextMenuRect;
    bool _ignoreInputThisFrame = false;
};
