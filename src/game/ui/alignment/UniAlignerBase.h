#pragma once
#include "engine/interface/Interface.h"
#include "game/ui/alignment/IAligner.h"
#include "game/ui/elements/StateEventSender.h"

namespace Novaru::Core::UI::Toolkit {

/// An aligner that follows its items: it aligns again when one is shown or hidden, or when a label changes.
class UniAlignerBase : public engine::Component, public IAligner {
public:
    using IAligner::AddItem;
    /// Adds an object that draws nothing itself; its layout rectangle gives its size.
    virtual void AddItem(engine::SceneObject* layout, float paddingBefore, float paddingAfter,
                         int position = AT_THE_END) = 0;

    void AddPanelButtonSubscription(engine::SceneObject& object);
    void RemovePanelButtonSubscription(engine::SceneObject& object);

protected:
    void OnEnabled() override { Align(); }
    void OnStart() override;
    virtual void OnButtonStateChanged(engine::Ref<StateEventSender> sender, bool state);

private:
    void Follow();

    engine::Inject<ui::Interface> _interface;
    struct Followed {
        engine::Ref<StateEventSender> sender;
        engine::Subscription stateChanges, textChanges;
    };
    std::vector<Followed> _followed;
};

}  // namespace Novaru::Core::UI::Toolkit
