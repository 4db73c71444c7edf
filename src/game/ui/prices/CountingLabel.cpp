/*
 * Shows an amount of money and counts to each new one, frame by frame, while the label is visible.
 */
#include "game/ui/prices/CountingLabel.h"

#include "engine/interface/TextMesh.h"
#include "game/common/prices/Price.h"
#include "game/ui/prices/Counting.h"

COMPONENT(CountingLabel);

void CountingLabel::SetValue(int value) {
    if (_value == value) return;
    // The new amount is stored at once, so an interrupted count restarts from its target: 300 set
    // during 100 to 200 counts from 200.
    const std::optional<int> former = std::exchange(_value, value);
    _counting.Stop();
    if (former && Owner().IsActiveInScene()) _counting = CountFrom(*former);
    else Show(value);
}

void CountingLabel::OnDisabled() {
    // The count ends here, so the final amount is written instead of leaving an intermediate one.
    _counting.Stop();
    if (_value) Show(*_value);
}

engine::Routine CountingLabel::CountFrom(int former) {
    for (Counting counting(former, *_value); !counting.IsOver();) {
        co_await engine::NextFrame();
        Show(int(counting.Step()));
    }
}

void CountingLabel::Show(int value) {
    engine::Ref<ui::TextMesh> label = Owner().Get<ui::TextMesh>();
    label->SetText(Novaru::Core::Prices::Common::Price(value, {}).LocalizedValue());
}
