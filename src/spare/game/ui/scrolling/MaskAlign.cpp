#include "engine/interface/Element.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/scene/TransformExtensions.h"

using namespace Novaru::Global::Messages;

/// Keeps two masks at the inner edges of the panels above and below a list.
class MaskAlign : public engine::Component {
protected:
    void OnWake() override {
        _messageBrokerGlobal->Receive<ResolutionChangedMessage>().Subscribe(
            engine::On<&MaskAlign::ScheduleAlign>(this));
    }
    void OnEnabled() override { ScheduleAlign(); }

private:
    static constexpr double DELAY = .1;  // until the panels have found their places

    void ScheduleAlign() { engine::CallLater(engine::On<&MaskAlign::Align>(this), DELAY); }
    void Align() {
        TransformExtensions::SetY(*_topMask, ui::RectOf(*_topAnchor).min.y);
        TransformExtensions::SetY(*_bottomMask, ui::RectOf(*_bottomAnchor).max.y);
    }

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<engine::SceneObject> _bottomMask, _topMask, _bottomAnchor, _topAnchor;
};

COMPONENT(MaskAlign, _bottomMask, _topMask, _bottomAnchor, _topAnchor);
