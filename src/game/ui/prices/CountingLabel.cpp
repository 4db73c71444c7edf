#include "game/ui/prices/CountingLabel.h"

#include "engine/interface/Easing.h"
#include "engine/interface/TextMesh.h"
#include "game/common/prices/Price.h"

COMPONENT(CountingLabel);

static constexpr float COUNTING_SECONDS = .8f;

void CountingLabel::SetValue(int value) {
    if (_shown && value == _value) return;
    _value = value;
    _counting.Stop();
    if (_shown && value > *_shown && Owner().IsActiveInScene()) _counting = CountUp();
    else Show(value);
}

void CountingLabel::OnDisabled() {
    _counting.Stop();
    if (_shown) Show(_value);
}

engine::Routine CountingLabel::CountUp() {
    const double from = *_shown;
    for (ui::Easing easing(COUNTING_SECONDS); !easing.IsOver();) {
        co_await engine::NextFrame();
        Show(engine::RoundToInt(std::lerp(from, _value, easing.Step())));
    }
}

void CountingLabel::Show(int value) {
    _shown = value;
    engine::Ref<ui::TextMesh> label = Owner().Get<ui::TextMesh>();
    label->SetText(Novaru::Core::Prices::Common::Price(value, {}).LocalizedValue());
}
