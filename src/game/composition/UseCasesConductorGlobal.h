/*
 * Declares a service that works through subscriptions: Initialize makes them, Dispose drops them,
 * and in between the handlers pass each message on to an injected service or to a static function.
 */
#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/messages/ServerMessages.h"

// Declared only, since the header just names these types; the source file includes their headers.
class ProfileInfo;
namespace Novaru::Core::Web {
class WebService;
}
namespace platform {
class Browser;
}
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// Turns the server's answers that concern the whole application, and the ban window's buttons, into actions.
class UseCasesConductorGlobal : public engine::Service {
protected:
    void Initialize() override;
    // The handlers are bound to this object, so they must not be called after it is gone.
    void Dispose() override { _subscriptions.Clear(); }

private:
    void OnBannedWindowButton(const Novaru::Global::Messages::FromPlayerBannedWindowMessage& message);
    void OnResponse(const Novaru::Global::Messages::FromResponseMessage& message);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Web::WebService> _webService;
    engine::Inject<platform::Browser> _browser;
    engine::Subscriptions _subscriptions;
};
