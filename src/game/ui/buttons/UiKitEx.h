#pragma once
#include "engine/interface/controls/Button.h"

/// The events of buttons as streams.
namespace Novaru::Core::UI::UiKitEx {

/// The item, at each click.
engine::Stream<engine::Ref<ui::TouchItem>> OnClickAsObservable(ui::TouchItem& item);
/// The toggle, whenever it goes on or off.
engine::Stream<engine::Ref<ui::Toggle>> OnToggleAsObservable(ui::Toggle& toggle);

}  // namespace Novaru::Core::UI::UiKitEx
