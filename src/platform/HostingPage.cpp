#include "platform/HostingPage.h"

namespace platform {

void HostingPage::Expose(const std::string& object, const std::string& method, const Method& receiver) {
    _methods[{object, method}] = receiver;
}

void HostingPage::Deliver(const std::string& object, const std::string& method, const std::string& argument) const {
    const auto found = _methods.find({object, method});
    if (found == _methods.end()) return engine::LogWarning("The web page calls the unknown {}.{}", object, method);
    found->second(argument);
}

}  // namespace platform
