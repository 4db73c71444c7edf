/*
 * Switches a server's light between a dimmed waiting state and green or red with the ping as text.
 * `Reset` brings the waiting state back.
 */
#include "game/features/loading/servers/PingIndicator.h"

COMPONENT(Novaru::Loading::PingIndicator, _sprite, _text, _defaultSpriteName, _pingGood);

namespace Novaru::Loading {

namespace {
constexpr const char* CALCULATING = "ping calculating";
constexpr float CALCULATING_ALPHA = 0.3f;
}  // namespace

void PingIndicator::SetPing(int ping) {
    if (ping == 0) return;
    // The limit itself is still good: by default 200 is green and 201 is red.
    const bool isGood = ping <= _pingGood;
    _sprite->SetImage(isGood ? "btn_green" : "btn_red");
    _sprite->SetColor(ui::Color(isGood ? "good" : "danger"));
    _text->SetText(fmt::format("ping {} ms", ping));
}

void PingIndicator::Reset() {
    _sprite->SetImage(_defaultSpriteName);
    _sprite->SetColor(ui::Color("paper"));
    _sprite->SetAlpha(CALCULATING_ALPHA);
    _text->SetText(CALCULATING);
}

}  // namespace Novaru::Loading
