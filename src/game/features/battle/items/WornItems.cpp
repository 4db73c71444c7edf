#include "engine/graphics/MeshRenderer.h"
#include "game/common/scene/MiscToolsCommon.h"
#include "game/features/battle/items/BattleItem.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/sound/AudioDispatcher.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"

using namespace engine;

/// An item that only shows something: it goes with its owner for a while, and then disappears.
class WornItem : public BattleItem {
protected:
    void OnItemCreated() override {
        VehicleController* owner = OwnerUnit();
        if (!owner) return Disappearing();
        ShowSide();
        FitTo(*owner);
        Owner().SetParent(owner->Owner());
        for (auto* renderer : Owner().GetAllBelow<MeshRenderer>()) renderer->SetEnabled(owner->IsVisible());
        AudioDispatcher::PlayClipAtPosition(_sound, owner->Position());
        CallLater(On<&WornItem::Disappearing>(this), Lifetime());
        Dispatcher::Subscribe(EventId::TankKilled, On<&WornItem::OnTankKilled>(this));
    }
    virtual void FitTo(const VehicleController& owner) { Owner().SetWorldPosition(owner.Position()); }
    virtual float Lifetime() const { return _seconds; }

private:
    /// The effect that it shows ends with its bearer's life.
    void OnTankKilled(const KillEvent& kill) {
        if (kill.victimId == OwnerID()) Disappearing();
    }

    /// The owner also takes it out of the room, where those who join later would find it.
    void Disappearing() {
        if (IsMine()) RemoveFromBattle();
        else Owner().Destroy();
    }

    AudioClipPointer _sound;
    float _seconds = 1;
};
COMPONENT(WornItem, _sound, _seconds);

/// The bubble around a shielded unit. Its model is one metre in each direction.
class ShieldItem : public WornItem {
protected:
    void FitTo(const VehicleController& owner) override {
        Owner().SetWorldPosition(owner.Position());  // a copy of the unit lags behind the place of the creation
        const Bounds bounds = GetVehBounds(owner);
        Owner().SetWorldPosition(bounds.center);
        Owner().SetScale(bounds.size);
    }
    float Lifetime() const override { return GetCounsumableInfo().duration; }

private:
    Bounds GetVehBounds(const VehicleController& owner) const {
        Bounds bounds{Owner().WorldPosition(), {}};
        for (const MeshRenderer* renderer : owner.Owner().GetAllBelow<MeshRenderer>())
            if (const Extent extent = renderer->WorldExtent();
                !extent.IsEmpty() && !renderer->Owner().GetAbove<WornItem>())
                bounds = MiscToolsCommon::SumBounds(bounds, Bounds::Between(extent.min, extent.max));
        return bounds;
    }
};
COMPONENT(ShieldItem);
