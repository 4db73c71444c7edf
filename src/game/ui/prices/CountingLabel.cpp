#include "game/ui/prices/CountingLabel.h"

#include "engine/interface/TextMesh.h"
#include "game/common/prices/Price.h"
#include "game/ui/prices/Counting.h"

COMPONENT(CountingLabel);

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
    for (Counting counting(*_shown, _value); !counting.IsOver();) {
        co_await engine::NextFrame();
        Show(int(counting.Step()));
    }
}

void CountingLabel::Show(int value) {
    _shown = value;
    engine::Ref<ui::TextMesh> label = Owner().Get<ui::TextMesh>();
    label->SetText(Novaru::Core::Prices::Common::Price(value, {}).LocalizedValue());
}
