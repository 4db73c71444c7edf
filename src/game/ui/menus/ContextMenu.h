#pragma once
#include "engine/interface/Ui.h"
#include "game/common/exchange/Services.h"

/// One entry of a context menu. The name of its object identifies the action.
class ContextMenuItem : public engine::Component {
public:
    engine::Ref<ui::TextMesh> textMesh;
    engine::Ref<ui::TouchItem> uiItem;
};

namespace Rozar {

/// A pop-up list of named entries on a background. It hangs down from its object, which is its upper left corner.
class ContextMenu : public engine::Component {
public:
    bool IsShown() const { return _wrapper->IsActive(); }
    void Show() { _wrapper->SetActive(true); }
    void HideContextMenu();
    engine::SceneObject& Wrapper() const { return *_wrapper; }
    ui::Sprite& Background() const { return *_sprBg; }

    /// The number of visible entries.
    int Count() const;
    /// Opens a gap for the entry; does nothing if it is unknown or visible.
    void ShowMenuItem(std::string_view name);
    /// Closes the entry's gap, and with the last visible entry the menu.
    void HideMenuItem(std::string_view name);
    void SetMenuItemShown(std::string_view name, bool isShown) { isShown ? ShowMenuItem(name) : HideMenuItem(name); }
    /// Appends a copy of the template, labelled with the translation of its name.
    void AddMenuItem(const std::string& name, const std::string& labelName);
    /// Prepares an empty menu for its first entry.
    void ResetMenu();
    void AddToBgSize(float height);

protected:
    void OnWake() override;
    /// Null if there is no such entry.
    ContextMenuItem* Find(std::string_view name) const;

private:
    void ListenToHover(ContextMenuItem& item);
    void Highlight(ContextMenuItem& item, bool isHovered);
    void ShiftItemsAfter(const ContextMenuItem& item, float height);
    void Grow(float height);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ui::Interface> _interface;
    engine::Ref<ui::Sprite> _sprBg, _sprHover;
    engine::Ref<engine::SceneObject> _wrapper;
    engine::OptionalRef<ContextMenuItem> _menuItemTemplate;
    std::vector<engine::Ref<ContextMenuItem>> _menuItems;
    float _minSprBgHeight = 0, _itemHeight = 75;
    std::string _textColor = "9A9A9AFF", _hoverTextColor = "FFFFFFFF", _hoverColor = "9E9A50FF";
    glm::vec3 _firstMenuItemPos{0};
};

}  // namespace Rozar
