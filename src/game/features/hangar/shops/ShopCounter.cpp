#include "game/features/hangar/shops/ShopCounter.h"

#include "game/features/hangar/bank/VipShopPage.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/indicators/DeltaProgressBar.h"
#include "game/ui/messagebox/Inform.h"

using namespace Novaru::Core::Network;
using namespace Novaru::MessageBox;
using Novaru::Core::UnitsData::Common::UnitParameter;

namespace {

float ValueOf(const ShopCounter::ParameterTable& table, UnitParameter parameter) {
    return table.contains(parameter) ? table.at(parameter) : 0;
}
}  // namespace

void ShopCounter::CompareOnBars(const ParameterTable& current, const ParameterTable& candidate) {
    using enum UnitParameter;
    const MenuController& menu = *MenuController::Instance;
    const std::pair<engine::Ref<DeltaProgressBar>, UnitParameter> bars[] = {{menu.armorBar, Armor},
                                                                            {menu.attackBar, Damage},
                                                                            {menu.rocketAttackBar, RocketDamage},
                                                                            {menu.speedBar, Speed},
                                                                            {menu.rofBar, RoF},
                                                                            {menu.ircmRofBar, IRCMRoF},
                                                                            {menu.reloadSpeedBar, ReloadTime},
                                                                            {menu.magazineBar, Magazine}};
    const int group = Shop::CurrentVehicle->Info().vehicleGroup;
    for (const auto& [bar, parameter] : bars)
        ParameterMaxima::FillParameterDelta(bar.Get(), ParameterMaxima::Instance->Max(parameter, group),
                                            ValueOf(current, parameter), ValueOf(candidate, parameter),
                                            parameter == ReloadTime);
}

bool ShopCounter::RequireMoney(const Novaru::Core::Prices::Common::Price& price) {
    if (ProfileInfo::Instance->CanBuy(price)) return true;
    if (Bank::IsReady()) HangarController::Instance->Navigation().GoToBank(price.currency, true, true);
    else Inform("serverErrCode_3000");
    return false;
}

bool ShopCounter::RequireVip() {
    if (ProfileInfo::Instance->IsPlayerVIP()) return true;
    if (VipShopPage::IsReady()) HangarController::Instance->Navigation().NavigateToVipShop(true);
    else Inform("lblConsumableForVip");
    return false;
}

engine::Task<std::optional<NetworkError>> ShopCounter::Send(engine::Ref<ServerSystem::INetworkProcessor> network,
                                                            Order order, engine::Ref<ActivatedUpDownButton> button,
                                                            engine::CancelToken token) {
    const auto setBusy = [&button](bool isBusy) {
        if (HangarState::Current) HangarState::Current->isWaitingForSaving = isBusy;
        if (button) button->SetActivated(!isBusy);
    };
    setBusy(true);
    const engine::Finally free([&] { setBusy(false); });
    auto request = ServerSystem::NetworkProcessorEx::CreateRequestWithContent(*network, order.path);
    request.AddField("tankId", order.unitId);
    if (!order.field.empty()) request.AddField(order.field, order.value);
    const auto answer = co_await network->Ask(request, token);
    co_return answer ? std::nullopt : std::optional(answer.error());
}
