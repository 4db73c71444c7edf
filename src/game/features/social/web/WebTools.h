#pragma once
#include "engine/Engine.h"
#include "game/common/identity/SocialPlatform.h"

/// Ways to the web page around the game. Outside a page they do nothing, and answer with neutral values.
namespace WebTools {

/// How long the game waits for the page or its network to answer.
inline constexpr double ANSWER_SECONDS = 30;

void Call(const std::string& function, const engine::Json::List& arguments = {});
/// Calls a page function with a pooled callback's id as its last argument. Null if no answer comes in time.
engine::Task<engine::Json> Ask(std::string function, engine::Json::List arguments);

Novaru::Social::SocialPlatform GetPlatform();
std::string GetUrlVars();
/// A request by the JSONP technique, which the page makes. Without an answer `onload` is not called.
engine::Task<> Jsonp(std::string url, std::string data, engine::Callback<const std::string&> onload,
                     std::string callbackName);
inline void HideGame() { Call("hideGame"); }
inline void ShowGame() { Call("showGame"); }
/// Refuses all but http and https.
void OpenURL(const std::string& url);
inline void ReloadPage() { Call("location.reload"); }
/// Secrets are left out.
void LogToConsole(std::string_view text);

}  // namespace WebTools
