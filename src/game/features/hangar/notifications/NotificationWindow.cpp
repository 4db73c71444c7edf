/*
 * Lays out one notification in the window and hands its buttons to NotificationWindowButton.
 * Filling has two steps: ShowContent sets the header, text and picture, then ShowControls resets
 * the scrolling and chooses the buttons. The window can be filled again and again, because sizes
 * are computed from the measurements taken in OnInjected and the buttons are hidden before they
 * are chosen anew.
 */
#include "game/features/hangar/notifications/NotificationWindow.h"

#include <algorithm>
#include <string>

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/ScrollArea.h"
#include "engine/text/Strings.h"
#include "game/features/hangar/notifications/Notification.h"
#include "game/features/hangar/notifications/NotificationWindowButton.h"
#include "game/features/hangar/notifications/NotificationsManager.h"
#include "game/ui/alignment/UniAlignerBase.h"

using Novaru::Notifications::Models::ActionButton;

COMPONENT(NotificationWindow, _lblHeader, _lblText, _sprBackground, _scrollableArea, _scrollBar, _windowButtons,
          _buttonsUniAligner, _spaceBetweenButtons, _largestPicture);

static constexpr std::size_t LONGEST_HEADER = 80;  // characters

/// Ends a long text after its last whole word.
static std::string Shortened(const std::string& text, std::size_t longest) {
    // With a limit of 13, "Big weekend sale" is cut to "Big weekend s" and becomes "Big weekend…".
    // If the cut part has no space, `rfind` gives npos and all of it is kept.
    const std::string_view start = engine::FirstCharacters(text, longest);
    if (start.size() == text.size()) return text;
    return fmt::format("{}…", engine::Trim(start.substr(0, start.rfind(' '))));
}

void NotificationWindow::OnInjected() {
    // NotificationsManager uses `Instance` straight after Instantiate, so it has to be set while
    // the copy is being made.
    Instance = this;
    // Taken before ShowHeader changes the area for the first time. These are the values that later
    // fills start from.
    _contentHeight = _scrollableArea->Owner().Size().y;
    _contentTop = _scrollableArea->Owner().Position().y;
}

NotificationWindow& NotificationWindow::Instantiate(const engine::Template& model, engine::SceneObject& parent) {
    engine::SceneObject& window = model.CopyTo(parent);
    window.SetName(std::string(NotificationsManager::PAGE));
    window.SetPosition({});
    return *window.Get<NotificationWindow>();
}

// Lets go of the picture while the window is hidden. ShowContent sets one with the next fill.
void NotificationWindow::OnDisabled() { _sprBackground->SetImage(ui::ImagePointer()); }

// Holds the notification by shared pointer, since it may leave the queue during the wait. The wait
// also lets a press that brings up the next notification return before its button is set up again.
engine::Flow NotificationWindow::FillDataAsync(std::shared_ptr<const Notification> notification,
                                               engine::Callback<> clickedAction) {
    ShowContent(*notification);
    co_await engine::NextFrame();
    ShowControls(*notification, clickedAction);
}

void NotificationWindow::FillData(const Notification& notification, const engine::Callback<>& clickedAction) {
    ShowContent(notification);
    ShowControls(notification, clickedAction);
}

/// The content makes room for a header of two lines.
void NotificationWindow::ShowHeader(const std::string& header) {
    _lblHeader->SetText(Shortened(header, LONGEST_HEADER));
    const float more = std::max(_lblHeader->Owner().Size().y - _lblHeader->Measure("A").y, 0.f);
    for (engine::SceneObject* object : {&_scrollableArea->Owner(), _scrollBar.Get()}) {
        object->SetSize({object->Size().x, _contentHeight - more});
        object->SetPosition({object->Position().x, _contentTop - more, 0});
    }
}

void NotificationWindow::ShowContent(const Notification& notification) {
    ShowHeader(notification.Header);
    _lblText->SetText(notification.Text);
    _sprBackground->SetImage(notification.Texture);
    _sprBackground->Owner().SetActive(notification.Texture != nullptr);
    if (!notification.Texture) return;
    const glm::vec2 size = notification.Texture->size, room = _largestPicture / size;
    // Shrinks the picture to fit and keeps its proportions, but never enlarges it. For 1000 × 500
    // in a room of 500 × 400 the factors are 0.5 and 0.8, so it is shown at 500 × 250.
    _sprBackground->Owner().SetSize(size * std::min({1.f, room.x, room.y}));
}

void NotificationWindow::ShowControls(const Notification& notification, const engine::Callback<>& clickedAction) {
    _scrollableArea->GlideTo(0, 0);
    _scrollBar->SetActive(_scrollableArea->ContentLength() > _scrollableArea->VisibleLength());

    _buttonsUniAligner->Clear();
    // Hiding ends the old click subscriptions, and SetUpButtons takes an active button as already
    // used.
    for (const auto& button : _windowButtons) button->Owner().SetActive(false);
    Buttons shown;
    for (const ActionButton& wanted : notification.Buttons) SetUpButtons(wanted, notification.Id, clickedAction, shown);
    // If none of the described buttons exists in this window, Close is offered, so that the player
    // can still dismiss the notification.
    if (shown.empty())
        SetUpButtons(ActionButton(engine::Json::Object({{"button", "Close"}})), notification.Id, clickedAction, shown);
    LineUp(shown);
}

/// If the notification describes several buttons of one kind, the first is used.
void NotificationWindow::SetUpButtons(const ActionButton& wanted, int notificationId,
                                      const engine::Callback<>& clickedAction, Buttons& shown) {
    for (const auto& button : _windowButtons) {
        if (button->Button() != wanted.Button || button->Owner().IsActive()) continue;
        button->Setup(wanted, notificationId, clickedAction);
        button->Owner().SetActive(true);
        shown.push_back(button.Get());
    }
}

/// The buttons share the row's width.
void NotificationWindow::LineUp(const Buttons& buttons) {
    const auto gap = float(_spaceBetweenButtons);
    const glm::vec2 row = _buttonsUniAligner->Owner().Size();
    for (NotificationWindowButton* button : buttons) {
        // The widths and the gaps between them add up to the row. With a row of 600, a gap of 25
        // and two buttons, each is 625 / 2 − 25 = 287.5 wide, and 287.5 + 25 + 287.5 = 600.
        button->Owner().SetSize({(row.x + gap) / float(buttons.size()) - gap, row.y});
        _buttonsUniAligner->AddItem(&button->Owner(), 0, button == buttons.back() ? 0 : gap);
    }
    _buttonsUniAligner->Align();
}
