/*
 * Keeps a column of entries and a background whose height follows the visible ones. Hiding an
 * entry leaves it in the list, moves the later entries up and shrinks the background; showing it
 * does the reverse. Hovering recolours the label and moves one shared highlight sprite under the
 * hovered entry. A global message can also hide the menu.
 */
#include "game/ui/menus/ContextMenu.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/ui/menus/HexToColor.h"

COMPONENT(ContextMenuItem, textMesh, uiItem);
COMPONENT(Rozar::ContextMenu, _sprBg, _sprHover, _wrapper, _menuItemTemplate, _menuItems, _minSprBgHeight, _itemHeight,
          _textColor, _hoverTextColor, _hoverColor);

namespace Rozar {

using HexToColor::hexToColor;

void ContextMenu::OnWake() {
    _interface->AllowSeveralFingers(false);
    // Entries set up in advance are connected here; those added later are connected by
    // AddMenuItem.
    for (const auto& item : _menuItems) ListenToHover(*item);
    _sprHover->SetColor(hexToColor(_hoverColor));
    HideContextMenu();
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::HideContextMenuMessage>().Subscribe(
        engine::On<&ContextMenu::HideContextMenu>(this));
}

void ContextMenu::HideContextMenu() {
    _wrapper->SetActive(false);
    _sprHover->Owner().SetActive(false);
    // Clears the hover colour too, so that the menu doesn't reopen with a lit label.
    for (const auto& item : _menuItems) item->textMesh->SetColor(hexToColor(_textColor));
}

void ContextMenu::ListenToHover(ContextMenuItem& item) {
    item.uiItem->onHover.Add(engine::On(this, [this, entry = engine::Ref<ContextMenuItem>(&item)](
                                                  ui::TouchItem::Sender, bool isOver) { Highlight(*entry, isOver); }));
}

void ContextMenu::Highlight(ContextMenuItem& item, bool isHovered) {
    item.textMesh->SetColor(hexToColor(isHovered ? _hoverTextColor : _textColor));
    engine::SceneObject& highlight = _sprHover->Owner();
    highlight.SetActive(isHovered);
    if (!isHovered) return;
    // The highlight keeps its local placement, so it lands in the same spot relative to each
    // entry.
    highlight.SetParent(item.Owner(), engine::Keep::Local);
    highlight.SetIndex(0);  // behind the label
}

// ---- entries

ContextMenuItem* ContextMenu::Find(std::string_view name) const {
    const auto found = std::ranges::find_if(_menuItems, [name](const auto& item) { return item->Name() == name; });
    return found == _menuItems.end() ? nullptr : found->Get();
}

int ContextMenu::Count() const {
    return int(std::ranges::count_if(_menuItems, [](const auto& item) { return item->Owner().IsActive(); }));
}

void ContextMenu::ShowMenuItem(std::string_view name) {
    const ContextMenuItem* item = Find(name);
    // Without this check a repeated call would shift the entries and grow the background twice.
    if (!item || item->Owner().IsActive()) return;
    item->Owner().SetActive(true);
    // Positions run downwards as negative y, so a negative shift opens the gap.
    ShiftItemsAfter(*item, -_itemHeight);
    Grow(_itemHeight);
}

void ContextMenu::HideMenuItem(std::string_view name) {
    const ContextMenuItem* item = Find(name);
    if (!item || !item->Owner().IsActive()) return;
    item->Owner().SetActive(false);
    // With entries at 0, -75 and -150 and a height of 75, hiding the second moves the third to
    // -75.
    ShiftItemsAfter(*item, _itemHeight);
    Grow(-_itemHeight);
    // The count is right only after the entry has been deactivated above.
    if (Count() == 0) HideContextMenu();
}

void ContextMenu::ShiftItemsAfter(const ContextMenuItem& item, float height) {
    bool isAfter = false;
    for (const auto& each : _menuItems) {
        if (isAfter) each->Owner().SetPosition(each->Owner().Position() + glm::vec3(0, height, 0));
        // Set after the move, so that the entry itself stays and only those behind it shift.
        isAfter = isAfter || each.Get() == &item;
    }
}

void ContextMenu::AddMenuItem(const std::string& name, const std::string& labelName) {
    // Must run before the position is chosen, because it records where the first entry goes.
    if (_menuItems.empty()) ResetMenu();
    const glm::vec3 position = _menuItems.empty()
                                   ? glm::vec3(glm::vec2(_firstMenuItemPos), 0)
                                   : _menuItems.back()->Owner().Position() - glm::vec3(0, _itemHeight, 0);
    engine::SceneObject& entry = _menuItemTemplate->Owner().CopyTo(*_wrapper);
    entry.SetName(name);
    entry.SetPosition(position);
    entry.SetActive(true);

    ContextMenuItem& item = *entry.Get<ContextMenuItem>();
    item.textMesh->Owner().SetName(labelName);
    // Without a translation the label keeps the text copied from the template.
    if (Localizer::Instance->ContainsKey(name)) item.textMesh->SetText(Localizer::Instance->GetText(name));
    else engine::LogInfo("localization key {} not found", labelName);
    ListenToHover(item);
    Grow(_itemHeight);
    // Appended last, since the code above takes the list's back as the previous entry and an empty
    // list as the first use.
    _menuItems.emplace_back(&item);
}

// ---- the background

void ContextMenu::ResetMenu() {
    engine::SceneObject& background = _sprBg->Owner();
    // The first entry is placed at the background's own position.
    _firstMenuItemPos = background.Position();
    background.SetSize({background.Size().x, 0});
}

// Sizes are in the sprite's unscaled units: at a scale of 0.5, a visible height of 75 needs 150.
// The absolute value keeps the direction for a flipped sprite.
void ContextMenu::Grow(float height) { AddToBgSize(height / std::abs(_sprBg->Owner().Scale().y)); }

void ContextMenu::AddToBgSize(float height) {
    engine::SceneObject& background = _sprBg->Owner();
    background.SetSize({background.Size().x, std::max(background.Size().y + height, _minSprBgHeight)});
}

}  // namespace Rozar
