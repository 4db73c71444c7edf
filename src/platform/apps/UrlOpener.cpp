#include "platform/apps/UrlOpener.h"

#include "platform/Browser.h"
#include "platform/apps/AppStoreSheet.h"

namespace platform {
void UrlOpener::Open(const std::string& address) {
    if (AppStoreSheet::IsStoreAddress(address)) AppStoreSheet::ShowPage(address);
    else _browser->Open(address);
}
}  // namespace platform
