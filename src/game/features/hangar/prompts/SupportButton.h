#pragma once

#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class ProfileInfo;
namespace NV {
class TweenBase;
}
namespace ui {
class TextMesh;
}
namespace Novaru::Core::Web {
class WebService;
}

/// Opens the support page in the browser, and counts the player's unread messages on a badge.
class SupportButton : public engine::Component {
public:
    int UnreadMessages() const { return _unreadMessages; }
    void SetUnreadMessages(int count);
    /// True from a click until the game has the focus again.
    bool IsSiteOpened() const { return _isSiteOpened; }

protected:
    void OnWake() override;
    void OnEnabled() override;
    virtual void AfterHangarInitMessageHandler() { ApplyProfile(); }

private:
    void ApplyProfile();
    engine::Routine Pulse();
    void OnClick();
    void OnApplicationFocus(bool hasFocus);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Web::WebService> _webService;
    engine::Ref<ui::TextMesh> _lblUnreadCounter;
    engine::Ref<engine::SceneObject> _unreadCounterGameObject;
    engine::OptionalRef<NV::TweenBase> _unreadCounterTweenBase;
    engine::Routine _pulse;
    int _unreadMessages = 0;
    bool _isSiteOpened = false;
};
