/*
 * Ties a view to two sources of change: the kit's own update event, which redraws all of it, and
 * the hangar's timer tick, which only moves the countdown. Show swaps the kit and its subscription
 * together; Initialize unpacks the arguments and ends there too. Derived views draw through
 * UpdateDataModel and CountDown.
 */
#include "game/features/hangar/bank/kits/views/KitLot.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"

using namespace Novaru::Global::Messages;
using BankKits::KitLot;
using engine::On;

COMPONENT(KitLot, _lblTimeRemains);

/// A kit runs out even if its tab has never been opened, so this does not wait until the view wakes.
void KitLot::OnInjected() {
    _messageBrokerGlobal->Receive<HangarTimerTickMessage>().Subscribe(On<&KitLot::OnTick>(this));
}

void KitLot::Show(std::shared_ptr<AbstractKit> kit) {
    // Ended before the swap, so that the former kit can no longer redraw this view. With a null
    // kit the view stays unsubscribed and keeps its old texts.
    _updates.End();
    _kit = std::move(kit);
    if (!_kit) return;
    _updates = _kit->OnModelUpdate.Add(On<&KitLot::UpdateDataModel>(this));
    UpdateDataModel();
}

void KitLot::Initialize(engine::Arguments parameters) {
    const auto* boxed = parameters.empty() ? nullptr : std::get_if<engine::Boxed>(parameters.data());
    // The cast matches the exact type only: a boxed pointer to a derived model gives null here,
    // and the view is left without a kit.
    const auto* kit = boxed ? std::any_cast<std::shared_ptr<AbstractKit>>(&boxed->content) : nullptr;
    Show(kit ? *kit : nullptr);
}

void KitLot::OnTick() {
    if (_kit && Owner().IsActive()) CountDown();
}

void KitLot::ShowTimeRemains() {
    if (Localizer::Instance->Loaded()) UpdateTimeRemainsLabel(Clock::GetTimerString(_kit->SecondsLeft()));
}

void KitLot::UpdateTimeRemainsLabel(const std::string& countdown) {
    _lblTimeRemains->SetText(Localizer::Instance->GetText("lblTimeRemains", countdown));
}

void KitLot::PlayClickSound() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
}
