#include "game/features/hangar/shops/Checkout.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/bank/VipShopPage.h"
#include "game/features/hangar/crews/CrewsManager.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/loading/Waiting.h"
#include "game/state/config/GameData.h"
#include "game/state/config/loading/OptionsLoader.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/config/sections/shops/CrewsGroup.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/SceneLoader.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/messagebox/Inform.h"

using namespace Novaru::Core::Network;
using namespace Novaru::MessageBox;
using Novaru::Core::Analysis::Log;
using Novaru::Global::Messages::PlaySoundMessage;
using Novaru::Http::Error;

namespace {

constexpr double LONGEST_RELOAD_SECONDS = 20;

std::string Text(std::string_view key) { return Localizer::Instance->GetText(key); }

std::string TextOf(Error error) { return NetworkEx::ExGetLocalizationServerError(*Localizer::Instance, int(error)); }

/// Whether the server has considered the order. Its other errors can also follow an order that it has carried out, if
/// the first answer was lost.
bool IsRefusal(const NetworkError& error) {
    constexpr Error ERRORS_OF_THE_SERVER[] = {Error::INTERNAL_SERVER_ERROR, Error::INTERNAL_SERVER_DEPLOYING,
                                              Error::INTERNAL_SERVERMAINTENANCE};
    return error.IsServerError() && !std::ranges::count(ERRORS_OF_THE_SERVER, error.ServerError());
}

ServerSystem::NetworkRequestWithContent RequestFor(const ServerSystem::INetworkProcessor& processor,
                                                   const Checkout::Order& order) {
    auto request = ServerSystem::NetworkProcessorEx::CreateRequestWithContent(processor, order.path);
    for (const Checkout::Field& field : order.fields) request.AddField(field.name, field.value);
    if (order.price)
        request.AddField("price", order.price->value)
            .AddField("currency", std::string(engine::NameOf(order.price->currency)));
    return request;
}

engine::Json CrewDiscounts() {
    using Novaru::Core::Crews::CrewsManager;
    engine::Json discounts = engine::Json::Array();
    if (!CrewsManager::IsActive()) return discounts;
    for (const auto& crew : CrewsManager::Instance->Data()->SortedByPosition) discounts.Add(crew->DiscountVal());
    return discounts;
}

/// What the shops read when the hangar starts.
auto PriceLists(const GameData& data) {
    const DiscountOptions& sale = data.discounts;
    return std::array{data.vehiclesDataStorage, sale.vehicleOffersList, sale.patternOffersList, sale.decalOffersList,
                      CrewDiscounts()};
}

}  // namespace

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
    if (refusal && !order.isQuiet) Explain(*refusal);
    co_return !refusal;
}

/// Returns why the order was not carried out, in words for the player; none if it was. The hangar is busy, and the
/// button disabled, until that is known.
engine::Task<std::optional<std::string>> Checkout::Send(Order order) {
    std::optional<Waiting> waiting;
    if (!order.isQuiet) waiting.emplace(order.button ? &order.button->Owner() : nullptr);
    CountOrders(+1);
    if (order.button) order.button->SetActivated(false);
    const engine::Finally release([&] {
        CountOrders(-1);
        if (order.button) order.button->SetActivated(true);
    });
    co_return co_await CarryOut(order);
}

engine::Task<std::optional<std::string>> Checkout::CarryOut(Order order) {
    if (*_outdatedAccount == _profileInfo->profileId) {
        const bool mayOfferWhatIsBought = *_isPurchaseInDoubt;
        if (!co_await ReloadProfile()) co_return Text("lblOrderUnanswered");
        if (order.price && mayOfferWhatIsBought) co_return Text("lblOrderReviewed");
    }
    const auto request = RequestFor(*_networkProcessor, order);
    const int accountId = _profileInfo->profileId;
    bool isOutcomeKnown = false;
    const engine::Finally noteDoubt([&] {  // also if the hangar is left before the answer comes
        if (!isOutcomeKnown) *_outdatedAccount = accountId;
        if (*_outdatedAccount == accountId && order.price) *_isPurchaseInDoubt = true;
    });
    for (int sendings = 0; sendings < 2; ++sendings) {
        isOutcomeKnown = false;
        const auto answer = co_await _networkProcessor->Ask(request, engine::CancelToken(*this));
        isOutcomeKnown = answer || IsRefusal(answer.error());
        if (answer) co_return std::nullopt;
        const Error error = answer.error().ServerError();
        Log::Error(engine::Format("The order {0} has failed. {1}", order.path, error), true);
        if (error == Error::SHOP_PRICE_CHANGED) co_await RenewPrices();
        else if (isOutcomeKnown && order.price) co_await ReloadProfile();  // the page showed what is not so
        if (isOutcomeKnown) co_return TextOf(error);
        isOutcomeKnown = co_await ReloadProfile();
        if (!isOutcomeKnown) co_return error == Error::NO_ERROR ? Text("lblOrderUnanswered") : TextOf(error);
        // The server repeats its first answer to a request that it has carried out.
    }
    co_return Text("lblOrderReviewed");
}

/// Fetches the server's whole copy, and returns whether it has come in time: while the server is silent, the tries of
/// the saves alone would take minutes. They go on, and the page shows the copy whenever it comes.
engine::Task<bool> Checkout::ReloadProfile() {
    *_outdatedAccount = _profileInfo->profileId;
    co_await engine::AnyOf(FetchProfile(), engine::Seconds(LONGEST_RELOAD_SECONDS));
    co_return *_outdatedAccount == 0;
}

/// First saves what the player has changed since the last save.
engine::Task<> Checkout::FetchProfile() {
    if (!co_await _profileInfo->Save()) co_return;
    _profileInfo->lastProfileSaveTimestamp = 0;  // a client that knows nothing gets the copy
    if (!co_await _profileInfo->Save()) co_return;
    *_outdatedAccount = 0;
    *_isPurchaseInDoubt = false;
}

/// Fetches what the prices follow from: the options, and the player's level. The open page is shown anew with the
/// profile.
engine::Task<> Checkout::RenewPrices() {
    const auto former = PriceLists(*_gameData);
    if (co_await _options->Renew()) _areShopsOutdated = PriceLists(*_gameData) != former;
    co_await ReloadProfile();
}

/// The shops read the catalogue when the hangar starts, so after a change of its prices the hangar starts anew.
engine::Flow Checkout::Explain(std::string refusal) {
    co_await MessageBox::ShowUntilRead(std::move(refusal));
    if (std::exchange(_areShopsOutdated, false)) SceneLoader::ReloadHangar();
}

/// Installations do not wait for other orders, so several may be pending at once.
void Checkout::CountOrders(int change) {
    _ordersUnderWay += change;
    if (HangarState::Current) HangarState::Current->isWaitingForSaving = _ordersUnderWay > 0;
}
