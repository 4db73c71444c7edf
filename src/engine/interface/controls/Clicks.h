#pragma once
#include "engine/interface/controls/TouchItem.h"

namespace ui {

/// Raised for each click, before the item answers it.
inline engine::PerRun<engine::Event<TouchItem::Sender>> onAnyClick;

}  // namespace ui
