/*
 * Samples the client's round-trip time at the interval set in the game rules, and writes it in a
 * signal colour to the text label on its own object.
 */
#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "game/features/diagnostics/SignalColors.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "realtime/Client.h"

/// Shows the round-trip time to the realtime service on its label. Hidden until the debug panel shows it.
class DebugPing : public engine::Component {
protected:
    void OnWake() override { Owner().SetActive(false); }
    void OnStart() override;

private:
    void ShowPing();

    engine::Inject<GameData> _gameData;
    engine::Inject<realtime::Client> _client;
    engine::Ref<ui::TextMesh> _textMesh;
    int _maxPing = 0;
};

COMPONENT(DebugPing);

void DebugPing::OnStart() {
    _textMesh = Owner().Get<ui::TextMesh>();
    // The limit is read once here, so the colours keep to it even if the rules change later.
    _maxPing = _gameData->rules.maxPing;
    engine::Interval(_gameData->rules.pingDetectionInterval).Subscribe(engine::On<&DebugPing::ShowPing>(this));
}

void DebugPing::ShowPing() {
    using namespace SignalColors;
    const int ping = _client->roundTripTime;
    _textMesh->SetText(engine::Format("PING: {0,4}", ping));
    // With a limit of 300, a ping of 149 is blue, 150 to 299 yellow, and 300 or more red.
    _textMesh->SetColor(ping >= _maxPing ? RED : ping < _maxPing / 2 ? BLUE : YELLOW);
}
