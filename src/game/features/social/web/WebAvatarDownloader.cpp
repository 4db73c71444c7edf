#include "game/features/social/web/WebAvatarDownloader.h"

#include "game/features/social/web/CallbackPool.h"

COMPONENT(WebAvatarDownloader);

void WebAvatarDownloader::OnWake() {
    Instance = this;
    CallbackPool::instance()->initialize();
}
