#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

/// Keeps two masks at the inner edges of the panels above and below a list.
class MaskAlign : public engine::Component {
protected:
    void OnWake() override;
    void OnEnabled() override { ScheduleAlign(); }

private:
    void ScheduleAlign();
    void Align();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<engine::SceneObject> _bottomMask, _topMask, _bottomAnchor, _topAnchor;
};
