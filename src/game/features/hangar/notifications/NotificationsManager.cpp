/*
 * Moves notifications from the profile into a queue and shows the first of them until it is
 * dismissed. Messages about the hangar and the profile start the intake, which downloads the
 * pictures side by side and then adds the notifications in the order of the list. Each change of
 * the queue raises OnNotificationsChanged, whose handler enqueues the page, shows the next
 * notification or closes the window. A button press comes back through Dismiss, which raises the
 * same event, so the cycle runs until the queue is empty.
 */
#include "game/features/hangar/notifications/NotificationsManager.h"

#include <algorithm>
#include <utility>

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/hangar/notifications/Notification.h"
#include "game/features/hangar/notifications/NotificationWindow.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Global::Messages;
using engine::LogInfo;
using Novaru::Notifications::Models::Notification;
using Novaru::Notifications::Models::NotificationsModel;

COMPONENT(NotificationsManager, _notificationWindowPrefab, _notificationWindowParentWrapper, _debug);

namespace {
constexpr double WEAPON_REFRESH_SECONDS = 0.5;

constexpr std::string_view SAMPLE_ANSWER = R"({"Notifications": [
    {"id": 1001, "header": "VIP", "text": "A sample that leads to the VIP shop.", "buttons": [{"button": "Close"},
        {"button": "Action", "action": {"type": "Page", "location": "Bank", "tab": "Vip", "value": "novaru.3_vip"}}]},
    {"id": 1002, "header": "News", "text": "A sample with one button.", "buttons": [{"button": "Close"}]}]})";
}  // namespace

void NotificationsManager::OnWake() {
    Instance = this;
    // Both messages lead to the same intake, so their order does not matter: whichever finds a
    // list in the profile takes it, and the other finds it empty.
    const auto process = engine::On<&NotificationsManager::ProcessNotifications>(this);
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(process);
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(process);
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(
        engine::On<&NotificationsManager::OnPageChanged>(this));
    OnNotificationsChanged.Add(engine::On<&NotificationsManager::NotificationsChangedHandler>(this));
}

// Takes the same way as a real answer, through the subscription made in OnWake, so the component
// has to be awake. A list still waiting in the profile is replaced.
void NotificationsManager::TestFromEditor() {
    _profileInfo->notificationsList = engine::Json::Parse(SAMPLE_ANSWER)[ProfileInfo::notificationsJsonObjectName];
    _messageBrokerGlobal->Publish(ProfileInfoLoadedFromServerMessage{});
}

// ---- intake

void NotificationsManager::ProcessNotifications() {
    if (_debug)
        LogInfo("ProcessNotifications(), ProfileInfo.Instance.notificationsList: {}",
                _profileInfo->notificationsList.ToText());
    // Empties the profile's list while reading it, so a second message does not bring in the same
    // notifications again.
    const NotificationsModel model(std::exchange(_profileInfo->notificationsList, {}));
    // The downloads are started without being awaited, so one slow picture does not hold up the
    // start of the others.
    for (const NotificationPointer& notification : model.Notifications) DownloadPicture(notification);
    if (!model.Notifications.empty()) ProcessNotificationsCoroutine(model.Notifications);
}

engine::Flow NotificationsManager::DownloadPicture(NotificationPointer notification) {
    co_await Notification::Download(notification);
}

// Takes the list by value, because the model it comes from is gone as soon as ProcessNotifications
// returns.
engine::Flow NotificationsManager::ProcessNotificationsCoroutine(List notifications) {
    co_await engine::Until(GUIPager::HasInstance);
    bool isAdded = false;
    for (const NotificationPointer& notification : notifications) {
        while (!notification->loaded) co_await engine::NextFrame();
        if (_debug) LogInfo("Got notification: {}", notification->ToString());
        // Compares by id, and with the queue only. Of the ids 1001, 1002, 1001 the last is skipped
        // if the first is still queued; one that was already dismissed can be added again.
        if (std::ranges::any_of(_notifications, [&](const auto& queued) { return *queued == *notification; })) continue;
        _notifications.push_back(notification);
        isAdded = true;
        if (_debug) LogInfo("Notification added: {}", notification->ToString());
    }
    // Raised once for the whole list, after the last picture has been dealt with, and not at all
    // if everything was a duplicate.
    if (isAdded) OnNotificationsChanged.Raise();
}

// ---- showing

void NotificationsManager::NotificationsChangedHandler() {
    if (_debug) LogInfo("NotificationsChangedHandler()");
    // While another page is active, the window is not touched. The page is enqueued at most once,
    // however many notifications are waiting, since they follow one another on it.
    if (GUIPager::ActivePageName() != PAGE) {
        if (!_notifications.empty() && !GUIPager::QueueContainsPage(PAGE))
            GUIPager::EnqueuePage(PAGE, {.AddToHistory = false, .ShowBlackAlphaLayer = true});
        return;
    }
    // The page is already open, so the next notification is filled into the same window.
    if (!_notifications.empty()) return BeforeActivation();
    GUIPager::ToMainMenu();
    UpdateDecal();
    // `Instance` is cleared before the window is destroyed, so that the next BeforeActivation
    // creates a new one.
    if (const auto window = std::exchange(NotificationWindow::Instance, {})) window->Owner().Destroy();
}

/// Shows a notification again if the player left the window without pressing a button.
void NotificationsManager::OnPageChanged(const PageChangedMessage& message) {
    if (message.ActivePageName == GUIPager::MAIN_MENU) NotificationsChangedHandler();
}

void NotificationsManager::BeforeActivation() {
    if (_notifications.empty()) return;
    if (!NotificationWindow::Instance)
        NotificationWindow::Instantiate(_notificationWindowPrefab, *_notificationWindowParentWrapper);
    const NotificationPointer first = _notifications.front();
    if (_debug) LogInfo("Showing notification: {}", first->ToString());
    // The callback carries the id instead of taking the front of the queue when pressed, so it
    // removes the notification that was shown even if the queue has changed since.
    NotificationWindow::Instance->FillDataAsync(first, engine::On(this, [this, id = first->Id] { Dismiss(id); }));
}

void NotificationsManager::Activated() {
    // The queue may have been emptied between enqueuing the page and its activation. There is
    // nothing to show then, so the player is sent back.
    if (_notifications.empty()) GUIPager::ToMainMenu();
}

void NotificationsManager::Dismiss(int id) {
    // The entry is removed before the event is raised, because the handler decides by what is left
    // in the queue.
    std::erase_if(_notifications, [id](const NotificationPointer& queued) { return queued->Id == id; });
    OnNotificationsChanged.Raise();
}

engine::Flow NotificationsManager::UpdateDecal() {
    co_await engine::RealSeconds(WEAPON_REFRESH_SECONDS);
    // Checked after the wait, since the holder or the current vehicle may have gone in the
    // meantime.
    if (HangarWeaponsHolder::Instance && Shop::CurrentVehicle)
        HangarWeaponsHolder::Instance->SetActiveWeaponById(Shop::CurrentVehicle->Upgrades().DecalId());
}
