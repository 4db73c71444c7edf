#include "game/features/social/ok/OkMobile.h"
#include "game/features/social/session/SocialSession.h"
#include "game/features/social/vk/VkMobile.h"

/// The networks of the phone's build. In a web page the host chooses the one network.
void SocialSession::CreateServices() {
    if (IsWebPlatform()) return;
    AddService(Owner().Add<VkMobile>());
    AddService(Owner().Add<OkMobile>());
}
