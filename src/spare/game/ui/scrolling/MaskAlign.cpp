#include "game/ui/scrolling/MaskAlign.h"

#include "engine/interface/Element.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/scene/TransformExtensions.h"

using namespace Novaru::Global::Messages;

COMPONENT(MaskAlign, _bottomMask, _topMask, _bottomAnchor, _topAnchor);

static constexpr double DELAY = .1;  // until the panels have found their places

void MaskAlign::OnWake() {
    _messageBrokerGlobal->Receive<ResolutionChangedMessage>().Subscribe(engine::On<&MaskAlign::ScheduleAlign>(this));
}

void MaskAlign::ScheduleAlign() { engine::CallLater(engine::On<&MaskAlign::Align>(this), DELAY); }

void MaskAlign::Align() {
    TransformExtensions::SetY(*_topMask, ui::RectOf(*_topAnchor).min.y);
    TransformExtensions::SetY(*_bottomMask, ui::RectOf(*_bottomAnchor).max.y);
}
