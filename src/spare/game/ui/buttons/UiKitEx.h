#pragma once
#include "engine/interface/controls/Button.h"

/// Exposes the events of buttons as streams.
namespace Novaru::Core::UI::UiKitEx {

/// A stream that emits the item at each click.
engine::Stream<engine::Ref<ui::TouchItem>> OnClickAsObservable(ui::TouchItem& item);
/// A stream that emits the toggle whenever it is switched on or off.
engine::Stream<engine::Ref<ui::Toggle>> OnToggleAsObservable(ui::Toggle& toggle);

}  // namespace Novaru::Core::UI::UiKitEx
