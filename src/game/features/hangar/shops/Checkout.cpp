#include "game/features/hangar/shops/Checkout.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/bank/VipShopPage.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/loading/Waiting.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/messagebox/Inform.h"

using namespace Novaru::Core::Network;
using Novaru::Core::Analysis::Log;
using Novaru::Global::Messages::PlaySoundMessage;
using Novaru::MessageBox::Inform;

bool Checkout::IsBusy() const { return HangarState::Current->isWaitingForSaving; }

bool Checkout::RequireVip() const {
    if (_profileInfo->IsPlayerVIP()) return true;
    if (VipShopPage::IsReady()) HangarController::Instance->Navigation().NavigateToVipShop(true);
    else Inform("lblConsumableForVip");
    return false;
}

bool Checkout::RequireMoney(const Order& order) const {
    if (!order.price || _profileInfo->CanBuy(*order.price)) return true;
    if (Bank::IsReady()) HangarController::Instance->Navigation().GoToBank(order.price->currency, true, order.hasVoice);
    else Inform("serverErrCode_3000");
    return false;
}

engine::Task<bool> Checkout::Place(Order order) {
    if (!RequireMoney(order)) co_return false;
    if (order.sound) _messageBrokerGlobal->Publish(PlaySoundMessage{*order.sound});
    const auto refusal = co_await Send(order);
    if (refusal && !order.isQuiet) {
        Log::Error(engine::Format("The order {0} has failed. {1}", order.path, refusal->ServerError()), true);
        NetworkEx::ExNetworkErrorShow(int(refusal->ServerError()));
    }
    co_return !refusal;
}

/// The hangar is busy, and the button disabled, until the answer comes.
engine::Task<std::optional<NetworkError>> Checkout::Send(Order order) {
    std::optional<Waiting> waiting;
    if (!order.isQuiet) waiting.emplace(order.button ? &order.button->Owner() : nullptr);
    CountOrders(+1);
    if (order.button) order.button->SetActivated(false);
    const engine::Finally release([&] {
        CountOrders(-1);
        if (order.button) order.button->SetActivated(true);
    });
    auto request = ServerSystem::NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, order.path);
    for (const Field& field : order.fields) request.AddField(field.name, field.value);
    const auto answer = co_await _networkProcessor->Ask(request, engine::CancelToken(*this));
    co_return answer ? std::nullopt : std::optional(answer.error());
}

/// Installations do not wait for other orders, so several may be pending at once.
void Checkout::CountOrders(int change) {
    _ordersUnderWay += change;
    if (HangarState::Current) HangarState::Current->isWaitingForSaving = _ordersUnderWay > 0;
}
