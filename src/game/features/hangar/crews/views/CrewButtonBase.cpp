/*
 * Holds what a crew button shares: finding its root, connecting to the view model, and showing
 * either the installed crew or the best discount. TakeDocument must succeed before the other
 * methods run, since they use the root unchecked. Updates and ticks go to virtual handlers, while
 * a change of the discounts redraws only the sale part.
 */
#include "game/features/hangar/crews/views/CrewButtonBase.h"

#include "engine/interface/documents/Document.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/features/hangar/crews/views/CrewDisplay.h"
#include "game/ui/documents/VisualElementEx.h"
#include "game/ui/pages/GUIPager.h"

COMPONENT(Novaru::SubCore::Crews::CrewButtonBase);

namespace Novaru::SubCore::Crews {

using namespace Core::UI::Elements::VisualElementEx;
using engine::On;

bool CrewButtonBase::TakeDocument() {
    engine::SceneObject& document = Owner().Get<ui::Document>()->Root();
    // The document's root may itself be the wanted element. Otherwise it is searched for below,
    // and may be missing.
    _root = document.Name() == "cb-root" ? &document : document.Below("cb-root");
    if (_root) _root->SetActive(false);
    // A pager is required too, because a click on the button switches its page.
    return _root && GUIPager::HasInstance();
}

void CrewButtonBase::Connect(ui::Button& button) {
    button.onClick.Add(On<&CrewButtonBase::OpenShop>(this));
    WhileEnabled(_crewsVM->UpdateStateEvent.Add(On<&CrewButtonBase::UpdateStateHandler>(this)));
    WhileEnabled(_crewsVM->TickStateEvent.Add(On<&CrewButtonBase::TickHandler>(this)));
    WhileEnabled(_crewsVM->DiscountsChangeEvent.Add(On<&CrewButtonBase::ShowDiscount>(this)));
}

void CrewButtonBase::OpenShop() { GUIPager::SetActivePage(CrewDisplay::PAGE_NAME); }

void CrewButtonBase::ShowHeader(std::string key) {
    _root->Below<LabelLocalizationAgent>("cb-header").SetKey(std::move(key));
}

void CrewButtonBase::ShowState(CrewFlags flags, const CrewState& state) {
    // Remembered because ShowDiscount also runs from the discounts' event, which brings no flags.
    _isInstalled = HasAny(flags, CrewFlags::Installed);
    // The sale class is not in this list, so ShowDiscount decides on it afterwards for a crew that
    // is not installed.
    ResetClassList(
        *_root, "cb-root",
        {{"cb-flag-installed", _isInstalled}, {"cb-flag-temporary", HasAny(flags, CrewFlags::WaitingServiceTimeEnd)}});
    if (!_isInstalled) {
        ShowHeader("lblCrewUpper");
        return ShowDiscount();
    }
    _root->Below<ui::TextMesh>("cb-level").SetText(std::to_string(state.Level));
    // Draws the progress at once. The call is virtual, so a subclass's own ticking parts are drawn
    // as well.
    TickHandler(flags, state);
}

void CrewButtonBase::TickHandler(CrewFlags flags, const CrewState& state) {
    if (HasAny(flags, CrewFlags::WaitingServiceTimeEnd))
        CrewDisplay::ShowProgress(Query(*_root, "cb-service-progress"), state.ServiceTimeProgress);
}

void CrewButtonBase::ShowDiscount() {
    int best = 0;
    // Only running discounts count: with 10 and 30 running the result is 30, and with none it
    // stays 0.
    for (const auto& [id, item] : _crewsVM->Items())
        if (HasAny(item->Flags, CrewFlags::WaitingDiscountEnd)) best = std::max(best, item->State.Discount);
    SetStyleClass(*_root, "cb-flag-sale", !_isInstalled && _crewsVM->DiscountsCount() > 0);
    _root->Below<ui::TextMesh>("cb-sale").SetText(CrewDisplay::DiscountText(best));
}

}  // namespace Novaru::SubCore::Crews
