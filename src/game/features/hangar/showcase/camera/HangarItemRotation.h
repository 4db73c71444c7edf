#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

namespace Novaru::Global::Messages {
struct HangarUnitGeometryLoadedMessage;
struct PageChangedMessage;
struct UnitSelectedMessage;
}  // namespace Novaru::Global::Messages

/// Turns what the showcase shows: the selected unit's model or, in the weapon shop, its own object, the weapon stand.
class HangarItemRotation : public engine::Component {
public:
    static inline engine::Ref<HangarItemRotation> Instance;

    /// Turns the item for one frame, at so many degrees a second. A positive speed moves its front to the right.
    void Rotate(float speed);

protected:
    void OnWake() override;

private:
    void OnHangarStarted();
    void OnUnitSelected(const Novaru::Global::Messages::UnitSelectedMessage& message);
    void OnUnitShown(const Novaru::Global::Messages::HangarUnitGeometryLoadedMessage& message);
    void OnPageChanged(const Novaru::Global::Messages::PageChangedMessage& message);
    void Select();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    bool _init = false;
    engine::Ref<engine::SceneObject> _selectItem;
    int _selectVehicleId = 0;
};
