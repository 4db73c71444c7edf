#pragma once
#include "engine/Engine.h"

/// Receives text messages from a platform's own VK layer, and raises them as events. A text may hold the access token,
/// so none is logged.
class VkMessageHandler : public engine::Component {
public:
    /// Creates the handler on first use; it lasts for the run.
    static VkMessageHandler& Instance();

    void OnAuthorizationFinished(const std::string& text);
    void OnAuthorizationFailed(const std::string& text);
    void OnTokenUpdated(const std::string& text);
    void OnTokenExpired(const std::string& text);
    void OnInitializationFinished(const std::string& text);

    engine::Event<const std::string&> AuthorizationFinished;
    engine::Event<> AuthorizationFailed, TokenUpdated, TokenExpired, InitializationFinished;
};
