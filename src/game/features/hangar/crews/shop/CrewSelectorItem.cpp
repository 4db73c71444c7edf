#include "game/features/hangar/crews/shop/CrewSelectorItem.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/features/hangar/crews/views/CrewDisplay.h"
#include "game/ui/documents/VisualElementEx.h"

COMPONENT(Novaru::SubCore::UI::Shops::Crews::CrewSelectorItem);

namespace Novaru::SubCore::UI::Shops::Crews {

using namespace Core::UI::Elements::VisualElementEx;
using namespace SubCore::Crews::CrewDisplay;
using engine::On;
using enum Core::Crews::Views::CrewFlags;

void CrewSelectorItem::Follow(CrewItem& crew, std::string_view spriteNameFormat) {
    _vmItem = &crew;
    Owner().SetName(fmt::format("btnCrew_{}", crew.Info->Id()));
    Owner().Below<ui::Sprite>("csi-preview").SetImage(PreviewOf(crew.State, spriteNameFormat));
    Owner().Below<ui::TextMesh>("csi-name").SetText(NameOf(crew.State));
    _crewChanges.Add(crew.UpdateStateEvent.Add(On<&CrewSelectorItem::UpdateHandler>(this)));
    _crewChanges.Add(crew.TickStateEvent.Add(On<&CrewSelectorItem::TickHandler>(this)));
    crew.SendEvent(false);
}

void CrewSelectorItem::UpdateHandler(CrewFlags flags, const CrewState& state) {
    if (HasAny(flags, HiddenIfNotPurchased) && !HasAny(flags, Purchased))
        return ResetClassList(Owner(), "csi-root", {{"csi-flag-soon", true}});
    ResetClassList(Owner(), "csi-root",
                   {{"csi-flag-lock", HasAny(flags, NotAvailableByLevel)},
                    {"csi-flag-temporary", HasAny(flags, WaitingServiceTimeEnd)},
                    {"csi-flag-installed", HasAny(flags, Installed)},
                    {"csi-flag-purchased", HasAny(flags, Purchased) && !HasAny(flags, Installed)},
                    {"csi-flag-vip", HasAny(flags, ForVip)},
                    {"csi-flag-sale", HasAny(flags, WaitingDiscountEnd)}});
    ShowRank(Query(Owner(), "csi-ranks-group"), "csi-rank_active", state.Rank);
    Owner().Below<ui::TextMesh>("csi-lock-level").SetText(std::to_string(state.AvailabilityLevel));
    Owner().Below<ui::TextMesh>("csi-sale").SetText(DiscountText(state.Discount));
    TickHandler(flags, state);
}

void CrewSelectorItem::TickHandler(CrewFlags flags, const CrewState& state) {
    if (HasAny(flags, WaitingServiceTimeEnd))
        ShowProgress(Query(Owner(), "csi-service-progress"), state.ServiceTimeProgress);
}

}  // namespace Novaru::SubCore::UI::Shops::Crews
