#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/ui/pages/GUIPager.h"

class ProfileInfo;
namespace Novaru::Global::Messages {
struct PageChangedMessage;
}
namespace Novaru::Notifications::Models {
struct Notification;
}

/// Takes the server's notifications from the profile, and shows them one after another on the page
/// "NotificationWindow".
class NotificationsManager : public engine::Component, public IQueueablePage {
public:
    using NotificationPointer = std::shared_ptr<Novaru::Notifications::Models::Notification>;
    using List = std::vector<NotificationPointer>;
    static constexpr std::string_view PAGE = "NotificationWindow";

    /// The current instance; null outside the hangar.
    static inline engine::Ref<NotificationsManager> Instance;
    /// Whether the diagnostic lines are logged.
    static bool Dbg() { return Instance && Instance->_debug; }

    /// Moves the profile's notifications to the queue, once their pictures are downloaded.
    void ProcessNotifications();
    /// The queued notifications. The first is shown until the player presses one of its buttons.
    const List& Notifications() const { return _notifications; }
    /// Lets a developer look at the window with two sample notifications.
    void TestFromEditor();

    void BeforeActivation() override;
    void Activated() override;

    engine::Event<> OnNotificationsChanged;

protected:
    void OnWake() override;

private:
    engine::Flow DownloadPicture(NotificationPointer notification);
    engine::Flow ProcessNotificationsCoroutine(List notifications);
    void NotificationsChangedHandler();
    void OnPageChanged(const Novaru::Global::Messages::PageChangedMessage& message);
    void Dismiss(int id);
    engine::Flow UpdateDecal();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Template _notificationWindowPrefab;
    engine::Ref<engine::SceneObject> _notificationWindowParentWrapper;
    bool _debug = false;
    List _notifications;
};
