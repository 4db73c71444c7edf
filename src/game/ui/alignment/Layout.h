#pragma once
#include "engine/interface/Interface.h"
#include "game/common/exchange/Services.h"
#include "game/ui/alignment/IAligner.h"

namespace Novaru::Core::UI::Toolkit {

/// Lays a list of objects out within a rectangle: on start, when shown, and when the language or window size changes.
class Layout : public engine::Component {
public:
    /// An object that the layout places.
    struct AlignItem : IAlignerItem {
        engine::Ref<engine::SceneObject> objectToAlign;

        engine::SceneObject* GetSceneObject() const override { return objectToAlign.Get(); }
        bool IsShown() const { return objectToAlign && objectToAlign->IsActive(); }
    };

    virtual void Align() = 0;
    /// Moves the object along the layout's axis so that its left or bottom edge lies at the position.
    virtual void SnapTo(float position, engine::SceneObject& object) = 0;

protected:
    void OnWake() override;
    void OnEnabled() override { AlignAtEndOfFrame(); }
    void OnStart() override { Align(); }
    virtual void OnLanguageChangeMessageHandler();
    ui::Rect RectOf(const engine::SceneObject& object) const { return ui::RectOf(object, &Owner()); }

    engine::InjectIfBound<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::OptionalRef<engine::SceneObject> _alignOn;

private:
    engine::Routine AlignAtEndOfFrame();

    engine::Inject<ui::Interface> _interface;
};

}  // namespace Novaru::Core::UI::Toolkit
