#pragma once
#include "engine/interface/Interface.h"
#include "game/common/exchange/Services.h"
#include "game/ui/alignment/IAligner.h"

namespace Novaru::Core::UI::Toolkit {

/// Places listed objects against a rectangle: at its start, when it is shown, and in a new language or window.
class Layout : public engine::Component {
public:
    /// One of the objects.
    struct AlignItem : IAlignerItem {
        engine::Ref<engine::SceneObject> objectToAlign;

        engine::SceneObject* GetSceneObject() const override { return objectToAlign.Get(); }
        bool IsShown() const { return objectToAlign && objectToAlign->IsActive(); }
    };

    virtual void Align() = 0;
    /// Moves the object's lower edge there, along the layout's axis.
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
