/*
 * Carries the game's requests to the hosting page and turns the page's reply into a result that a
 * coroutine can wait for. Call is the one-way path. Ask goes through Call as well, but adds a
 * pooled callback and waits until either the callback or the timeout comes first; Jsonp is built
 * on Ask. Without a hosting page requests are dropped and queries give an empty or undefined
 * value.
 */
#include "game/features/social/web/WebTools.h"

#include "engine/data/JsonText.h"
#include "game/common/logging/Secrets.h"
#include "game/features/social/web/CallbackPool.h"
#include "platform/HostingPage.h"

using engine::Json;
using Novaru::Social::SocialPlatform;
using platform::HostingPage;

void WebTools::Call(const std::string& function, const Json::List& arguments) {
    if (HostingPage::Current) HostingPage::Current->Call(function, arguments);
}

engine::Task<Json> WebTools::Ask(std::string function, Json::List arguments) {
    if (!HostingPage::Current) co_return Json();
    engine::Completion<Json> answer;
    Callback& callback = CallbackPool::instance()->GetCallback(CallbackType::DISPOSABLE);
    callback.action = engine::On([answer](const Json& object, Callback&) mutable { answer.Set(object); });
    arguments.emplace_back(callback.id);
    Call(function, arguments);
    // AnyOf yields the position of whatever finished first: 0 is the answer, 1 the timer of 30
    // seconds.
    if (co_await engine::AnyOf(answer, engine::RealSeconds(ANSWER_SECONDS)) == 0) co_return answer.Take();
    engine::LogWarning("The web page has not answered {}", function);
    co_return Json();
}

SocialPlatform WebTools::GetPlatform() {
    if (!HostingPage::Current) return SocialPlatform::Undefined;
    return engine::FromName<SocialPlatform>(HostingPage::Current->PlatformName()).value_or(SocialPlatform::Undefined);
}

std::string WebTools::GetUrlVars() { return HostingPage::Current ? HostingPage::Current->UrlVars() : ""; }

engine::Task<> WebTools::Jsonp(std::string url, std::string data, engine::Callback<const std::string&> onload,
                               std::string callbackName) {
    co_await engine::NextFrame();
    const Json answer = co_await Ask("jsonp", {url, data, callbackName});
    if (!answer.IsNull()) onload(TextOf(answer));
}

// The prefix has to match exactly, in lower case and with the scheme written out; another text is
// dropped without a log entry.
void WebTools::OpenURL(const std::string& url) {
    if (url.starts_with("https://") || url.starts_with("http://")) Call("window.open", {url});
}

void WebTools::LogToConsole(std::string_view text) { Call("console.log", {ExcerptWithoutSecrets(text)}); }
