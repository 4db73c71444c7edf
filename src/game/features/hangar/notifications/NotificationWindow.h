#pragma once

#include <memory>
#include <vector>

#include "engine/Engine.h"

class NotificationWindowButton;
namespace ui {
class ScrollArea;
class Sprite;
class TextMesh;
}  // namespace ui
namespace Novaru::Core::UI::Toolkit {
class UniAlignerBase;
}
namespace Novaru::Notifications::Models {
struct ActionButton;
struct Notification;
}  // namespace Novaru::Notifications::Models

/// Shows one notification: its header, its picture and text, which scroll, and its buttons.
class NotificationWindow : public engine::Component {
public:
    using Notification = Novaru::Notifications::Models::Notification;

    /// Null while no notification is pending.
    static inline engine::Ref<NotificationWindow> Instance;
    static NotificationWindow& Instantiate(const engine::Template& model, engine::SceneObject& parent);

    /// Shows the notification; its buttons appear one frame after the text. `clickedAction` runs after any of them is
    /// pressed.
    engine::Flow FillDataAsync(std::shared_ptr<const Notification> notification, engine::Callback<> clickedAction);
    /// As `FillDataAsync`, but shows the buttons at once.
    void FillData(const Notification& notification, const engine::Callback<>& clickedAction);

protected:
    void OnInjected() override;
    void OnDisabled() override;

private:
    using Buttons = std::vector<NotificationWindowButton*>;

    void ShowHeader(const std::string& header);
    void ShowContent(const Notification& notification);
    void ShowControls(const Notification& notification, const engine::Callback<>& clickedAction);
    void SetUpButtons(const Novaru::Notifications::Models::ActionButton& wanted, int notificationId,
                      const engine::Callback<>& clickedAction, Buttons& shown);
    void LineUp(const Buttons& buttons);

    engine::Ref<ui::TextMesh> _lblHeader, _lblText;
    engine::Ref<ui::Sprite> _sprBackground;
    engine::Ref<ui::ScrollArea> _scrollableArea;
    engine::Ref<engine::SceneObject> _scrollBar;
    std::vector<engine::Ref<NotificationWindowButton>> _windowButtons;
    engine::Ref<Novaru::Core::UI::Toolkit::UniAlignerBase> _buttonsUniAligner;
    int _spaceBetweenButtons = 25;
    glm::vec2 _largestPicture{0};
    float _contentHeight = 0, _contentTop = 0;  // below a header of one line
};
