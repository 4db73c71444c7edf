/*
 * Turns button events into streams: a handler added to the event publishes each sender to a
 * subject, which is returned as the stream.
 */
#include "game/ui/buttons/UiKitEx.h"

namespace Novaru::Core::UI::UiKitEx {

template <class Sender> static engine::Stream<Sender> StreamOf(engine::Event<Sender>& event) {
    engine::Subject<Sender> subject;
    // The subject is captured by value because the local variable is gone once the function
    // returns.
    event.Add(engine::On([subject](Sender sender) { subject.Publish(sender); }));
    return subject;
}

engine::Stream<engine::Ref<ui::TouchItem>> OnClickAsObservable(ui::TouchItem& item) { return StreamOf(item.onClick); }

engine::Stream<engine::Ref<ui::Toggle>> OnToggleAsObservable(ui::Toggle& toggle) { return StreamOf(toggle.onChange); }

}  // namespace Novaru::Core::UI::UiKitEx
