/*
 * Asks the hosting page for a picture and waits for its text, turning any other answer into an
 * empty string; waking publishes the instance and initializes the callback pool.
 */
#include "game/features/social/web/WebAvatarDownloader.h"

#include "game/features/social/web/CallbackPool.h"
#include "game/features/social/web/WebTools.h"

COMPONENT(WebAvatarDownloader);

void WebAvatarDownloader::OnWake() {
    Instance = this;
    CallbackPool::instance()->initialize();
}

engine::Task<std::string> WebAvatarDownloader::Download(std::string link) {
    const engine::Json answer = co_await WebTools::Ask("downloadAvatar", {link});
    co_return answer.StringOr("");
}
