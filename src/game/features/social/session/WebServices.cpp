#include "game/features/social/session/SocialSession.h"
#include "game/features/social/web/CallbackPool.h"
#include "game/features/social/web/Moimir.h"
#include "game/features/social/web/Odnoklassniki.h"
#include "game/features/social/web/VKManager.h"
#include "game/features/social/web/WebAvatarDownloader.h"
#include "platform/HostingPage.h"

using engine::On;
using platform::HostingPage;

/// The pool sits on this object, so that the page's answers find their callbacks after a change of scene.
void SocialSession::ListenToPage() {
    if (!HostingPage::Current) return;
    auto& pool = Owner().Add<CallbackPool>();
    Owner().Add<WebAvatarDownloader>();
    HostingPage& page = *HostingPage::Current;
    page.Expose(Name(), "callbackHandler", On<&CallbackPool::CallbackHandler>(&pool));
    page.Expose(Name(), "setMailruEventId", On<&CallbackPool::SetMailruEventId>(&pool));
    page.Expose(Name(), "ReportSocialActivity",
                On(this, [this](const std::string& action) { ReportSocialActivity(action); }));
    page.Expose(Name(), "SetPlatform", On(this, [this](const std::string& platform) {
                    if (!Owner().Get<WebSocialService>()) SetPlatform(platform);
                }));
    page.Call("onGameReady", {Name()});
}

ISocialService* SocialSession::CreateWebService(SocialPlatform platform) {
    switch (platform) {
        case SocialPlatform::Vkontakte: Owner().Add<VKWebGLPlayerAPI>(); return &Owner().Add<VKManager>();
        case SocialPlatform::Mail: return &Owner().Add<Moimir>();
        case SocialPlatform::Odnoklassniki: return &Owner().Add<Odnoklassniki>();
        default: return nullptr;
    }
}
