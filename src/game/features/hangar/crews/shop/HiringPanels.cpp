/*
 * Draws the offer to hire a crew and, once it is owned, the button that installs it. The two
 * panels exclude each other through the Purchased flag. Both buttons call the same handler of the
 * page, which decides from the crew's flags whether to hire first. Updates redraw either panel,
 * while ticks touch only the installation panel's countdown.
 */
#include "game/features/hangar/crews/shop/HiringPanels.h"

#include "engine/text/Culture.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/crews/shop/CrewsShop.h"
#include "game/features/hangar/crews/views/CrewDisplay.h"

COMPONENT(Novaru::SubCore::UI::Shops::Crews::PurchasePanel);
COMPONENT(Novaru::SubCore::UI::Shops::Crews::InstallationPanel);

namespace Novaru::SubCore::UI::Shops::Crews {

using SubCore::Crews::CrewDisplay::Countdown;
using enum Core::Crews::Views::CrewFlags;

void PurchasePanel::EnableInternal() {
    Build("Purchase", "cp-root");
    ConnectButton(engine::On<&CrewsShop::InstallationPanelClicked>(_crewsShop.Get()));
}

void PurchasePanel::UpdateState(CrewFlags flags, const CrewState& state) {
    const bool isOnSale = HasAny(flags, WaitingDiscountEnd);
    // A crew without a price counts as coming soon, which matches the page's refusal to buy one.
    const bool isComingSoon = HasAny(flags, HiddenIfNotPurchased) || !state.Price;
    if (!ResetRoot(HasAny(flags, Selected) && !HasAny(flags, Purchased),
                   {{"cp-flag-lock", isComingSoon || HasAny(flags, NotAvailableByLevel)},
                    {"cp-flag-temporary", HasAny(flags, Temporary)},
                    {"cp-flag-sale", isOnSale}}))
        return;
    // Both reasons share one label, and this one wins: a crew without a price that also needs
    // level 5 is shown as coming soon, with no mention of the level.
    if (isComingSoon) return SetLocalizedText("cp-lock", "lblMapSoon");
    if (HasAny(flags, NotAvailableByLevel))
        return SetText("cp-lock", Localizer::Instance->GetText("lblCrewInaccessible", state.AvailabilityLevel));

    SetLocalizedText("cp-top-label", "lblBuyCrew");
    if (HasAny(flags, Temporary)) SetText("cp-bottom-label", Countdown(state.ServiceTime));
    // During a sale the full price stays on top, struck through, and the discount price goes
    // below. Otherwise the bottom price is left as it was, and the sale class is off.
    ShowPrice("cp-top-price/cp-price", "cp-top-price/cp-currency", state.Price, isOnSale);
    if (isOnSale) ShowPrice("cp-bottom-price/cp-price", "cp-bottom-price/cp-currency", state.DiscountPrice);
}

void InstallationPanel::EnableInternal() {
    Build("Installation", "ca-root");
    ConnectButton(engine::On<&CrewsShop::InstallationPanelClicked>(_crewsShop.Get()));
}

void InstallationPanel::UpdateState(CrewFlags flags, const CrewState& state) {
    const bool isTemporary = HasAny(flags, Temporary), isInstalled = HasAny(flags, Installed);
    if (!ResetRoot(HasAny(flags, Purchased), {{"ca-flag-temporary", isTemporary}, {"ca-flag-installed", isInstalled}}))
        return;
    // The button is found upwards from its label. It is disabled for an installed crew, whose
    // click the page would ignore anyway.
    Element("ca-top-label").GetAbove<ui::Button>()->SetEnabled(!isInstalled);
    const std::string action = Localizer::Instance->GetText(isInstalled ? "lblInstalledCrew" : "lblInstallCrew");
    // A temporary crew needs the top label for its countdown, so the action moves to the bottom
    // one. For a permanent crew the action itself is on top.
    SetText(isTemporary ? "ca-bottom-label" : "ca-top-label", engine::Culture().ToUpper(action));
    if (isTemporary) SetText("ca-top-label", Countdown(state.ServiceTime));
}

void InstallationPanel::TickHandler(CrewFlags flags, const CrewState& state) {
    if (HasAny(flags, WaitingServiceTimeEnd)) SetText("ca-top-label", Countdown(state.ServiceTime));
}

}  // namespace Novaru::SubCore::UI::Shops::Crews
