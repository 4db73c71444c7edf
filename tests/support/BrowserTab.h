#pragma once
#include "engine/network/Http.h"
#include "support/Stage.h"

/// A page of the game server in a browser, which follows redirects and keeps cookies.
class BrowserTab {
public:
    using Answer = engine::HttpResponse;

    /// With the cookies of another tab of the same browser, if one is given.
    explicit BrowserTab(Stage& stage, std::string cookie = {}) : cookie(std::move(cookie)), _stage(stage) {}

    Answer Open(const std::string& opened) {
        address = opened;
        return Send(engine::HttpRequest::Get(address));
    }
    /// Sends the open page's form.
    Answer Submit(const engine::WebForm& form) { return Send(engine::HttpRequest::Post(address, form)); }

    std::string address, cookie;

private:
    Answer Send(engine::HttpRequest request) {
        request.redirectLimit = 0;
        if (!cookie.empty()) request.headers.Set("Cookie", "other=1; " + cookie);
        Answer answer = _stage.Await(engine::SendWebRequest(std::move(request)));
        if (const auto kept = answer.headers.Find("Set-Cookie")) cookie = kept->substr(0, kept->find(';'));
        const auto next = answer.headers.Find("Location");
        if (!next) return answer;
        const std::size_t pathStart = address.find('/', address.find("//") + 2);
        return Open(address.substr(0, next->starts_with('?') ? address.find('?') : pathStart) + *next);
    }

    Stage& _stage;
};
