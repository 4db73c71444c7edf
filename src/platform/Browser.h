#pragma once
#include "engine/Engine.h"

namespace platform {

/// The system's web browser. Addresses may hold the session's token, so none is ever logged.
class Browser : public engine::Service {
public:
    /// Refuses all but http and https.
    void Open(const std::string& address);
    /// Raised with each address that is opened.
    engine::Event<const std::string&> onOpen;
    /// Raised if no browser has opened, with the address up to its query, which may hold the token.
    engine::Event<const std::string&> onFailure;

private:
    engine::Flow FollowStart(std::string page, std::shared_ptr<std::atomic<int>> exitCode);

    engine::Inject<engine::Settings> _settings;  // "browser": empty if none is started
};

}  // namespace platform
