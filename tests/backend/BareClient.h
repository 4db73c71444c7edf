#pragma once
#include "engine/async/UnderWay.h"
#include "engine/crypto/Digest.h"
#include "engine/network/Http.h"
#include "support/Stage.h"

/// A bare client of the game server: it signs, and remembers its device id and session token.
class BareClient {
public:
    /// With the settings that a server gives its clients.
    BareClient(Stage& stage, const engine::Json& settings) : _stage(stage) { TurnTo(settings); }
    void TurnTo(const engine::Json& settings) {
        _address = settings["serversList"]["profileServerList"][0]["endpointHttps"].AsString();
        _salt = settings["requests"]["salt"].AsString();
    }

    engine::HttpRequest Signed(const std::string& path, engine::WebForm form) const {
        form.AddField("device", device);
        form.AddField("token", token);
        auto request = engine::HttpRequest::Post(_address + path, form);
        request.headers.Set("X-SIGNATURE", engine::Sha512Hex(_salt + request.body));
        return request;
    }
    /// However long the machine takes, no time passes on the test's clocks, which the server shares.
    engine::HttpResponse Send(const engine::HttpRequest& request) const {
        _stage.RunFrames(0);  // starts the stage
        auto answer = engine::SendWebRequest(request);
        for (; !answer.IsOver(); _stage.loop.RunFrame(0)) engine::UnderWay::WaitForAll(Stage::FRAME);
        return answer.Take();
    }
    engine::Json Post(const std::string& path, const engine::WebForm& form = {}) {
        return engine::Json::Parse(Send(Signed(path, form)).body);
    }
    /// A new start of the client, which has no session yet.
    engine::Json LogIn() {
        token.clear();
        const engine::Json answer = Post("/options/load");
        device = answer["device"].StringOr(device);
        token = answer["token"].AsString();
        return answer;
    }
    static engine::WebForm SaveForm(std::string data, std::int64_t timestamp, std::int64_t lastTimestamp) {
        return {{"data", std::move(data)},
                {"timestamp", std::to_string(timestamp)},
                {"lastTimestamp", std::to_string(lastTimestamp)}};
    }
    /// The server's copy, if it answers with one.
    engine::Json Save(std::string data, std::int64_t timestamp, std::int64_t lastTimestamp) {
        const engine::Json answer = Post("/player/save", SaveForm(std::move(data), timestamp, lastTimestamp));
        EXPECT_EQ(answer["status"], 1);
        return answer["profile"];
    }

    std::string device, token;

private:
    Stage& _stage;
    std::string _address, _salt;
};
