#pragma once

#include <string>

#include "engine/Engine.h"

namespace platform {
class Browser;

/// Opens an address, which may come from a server, in the application for its scheme.
class UrlOpener : public engine::Service {
public:
    /// A store address goes to the app store. Any other goes to the browser, which refuses all but http and https.
    void Open(const std::string& address);

private:
    engine::Inject<Browser> _browser;
};
}  // namespace platform
