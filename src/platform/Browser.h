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

private:
    engine::Inject<engine::Settings> _settings;  // "browser": the program that is started; empty for none
};

}  // namespace platform
