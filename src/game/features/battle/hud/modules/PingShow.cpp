/*
 * Writes the round-trip time into a label by a repeated call, and switches its object off in a
 * build that isn't for debugging.
 */
#include "engine/interface/TextMesh.h"
#include "platform/Build.h"
#include "realtime/Client.h"

/// Shows the ping, in a development build only.
class PingShow : public engine::Component {
protected:
    void OnWake() override {
        if (platform::Build().isDebug) engine::CallRepeatedly(engine::On<&PingShow::Show>(this), 0, 1);
        else Owner().SetActive(false);
    }

private:
    // Without a connection the label is emptied, so that the last value doesn't linger.
    void Show() { _pingText->SetText(_client->IsConnected() ? fmt::format("PING: {0}", _client->roundTripTime) : ""); }

    engine::Inject<realtime::Client> _client;
    engine::Ref<ui::TextMesh> _pingText;
};

COMPONENT(PingShow, _pingText);
