/*
 * Keeps a layout current by aligning once at the start and asking for another alignment when the
 * interface is resized, a followed object changes state or its label changes. These later signals
 * all end in Follow, which hands Align to the batch instead of calling it directly. The list
 * _followed holds the subscriptions for each sender, so that they can be ended when the object is
 * removed.
 */
#include "game/ui/alignment/UniAlignerBase.h"

#include "engine/interface/Batch.h"
#include "engine/interface/TextMesh.h"

COMPONENT(Novaru::Core::UI::Toolkit::UniAlignerBase);

using engine::On;

namespace Novaru::Core::UI::Toolkit {

void UniAlignerBase::OnStart() {
    _interface->onResize.Add(On<&UniAlignerBase::Follow>(this));
    for (const auto& object : GetItemsList())
        if (object) AddPanelButtonSubscription(*object);
    Align();
}

void UniAlignerBase::AddPanelButtonSubscription(engine::SceneObject& object) {
    engine::Ref<StateEventSender> sender = object.Get<StateEventSender>();
    // A sender that has just been added cannot be in the list yet, so the duplicate check applies
    // only to one that already existed.
    if (!sender) sender = &object.Add<StateEventSender>();
    else if (std::ranges::count(_followed, sender, &Followed::sender) > 0) return;

    Followed& item = _followed.emplace_back(sender);
    item.stateChanges = sender->StateChanged.Add(On<&UniAlignerBase::OnButtonStateChanged>(this));
    if (auto* label = object.Get<ui::TextMesh>())
        item.textChanges = label->onChange.Add(On<&UniAlignerBase::Follow>(this));
}

void UniAlignerBase::RemovePanelButtonSubscription(engine::SceneObject& object) {
    const engine::Ref<StateEventSender> sender = object.Get<StateEventSender>();
    std::erase_if(_followed, [&](const Followed& item) {
        if (item.sender != sender) return false;
        item.stateChanges.End();
        item.textChanges.End();
        return true;
    });
}

void UniAlignerBase::OnButtonStateChanged(engine::Ref<StateEventSender>, bool) { Follow(); }

/// A hidden aligner is aligned when it is shown.
void UniAlignerBase::Follow() {
    if (Owner().IsActiveInScene()) ui::Batch::Arrange(*this, On<&IAligner::Align>(this));
}

}  // namespace Novaru::Core::UI::Toolkit
