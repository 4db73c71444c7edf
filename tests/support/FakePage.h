#pragma once
#include "platform/HostingPage.h"

/// A social network's page around the game. It notes the game's calls, and answers those that `answers` names.
struct FakePage : platform::HostingPage {
    static constexpr const char* GAME_OBJECT = "SocialSettings";

    void Call(const std::string& function, const engine::Json::List& arguments) override {
        const std::string name = ApiMethodOf(function, arguments);
        calls[name].push_back(engine::Json::Array(arguments));
        if (function == "onGameReady") return Send("SetPlatform", platformName);
        const auto answer = answers.find(name);
        if (answer == answers.end()) return;
        if (arguments.back().IsString()) Send(arguments.back().AsString(), answer->second);
        else Answer(arguments.back(), engine::Json::TryParse(answer->second).value_or(answer->second));
    }
    void Evaluate(const std::string& script) override { scripts.push_back(script); }
    std::string PlatformName() const override { return platformName; }
    std::string UrlVars() const override { return urlVars; }

    void Send(const std::string& method, const std::string& argument = {}) const {
        Deliver(GAME_OBJECT, method, argument);
    }
    void Answer(const engine::Json& callbackId, const engine::Json& object) const {
        Send("callbackHandler", engine::Json::Object({{"id", callbackId}, {"object", object}}).ToText());
    }
    /// The arguments of the last call of a function or a method; null if there was none.
    engine::Json Last(const std::string& name) { return calls[name].empty() ? engine::Json() : calls[name].back(); }

    std::string platformName, urlVars;
    /// By the name of the network's method, or else of the page's function.
    std::map<std::string, std::string> answers;
    std::map<std::string, std::vector<engine::Json>> calls;
    std::vector<std::string> scripts;

private:
    static std::string ApiMethodOf(const std::string& function, const engine::Json::List& arguments) {
        if (function == "VKApiCall" || function.starts_with("MMAPIWrapper.call")) return arguments[0].AsString();
        if (function == "OKAPIWrapper.call" || function == "OKAPIWrapper.game_api_call")
            return engine::Json::Parse(arguments[0].AsString())["method"].AsString();
        return function;
    }
};
