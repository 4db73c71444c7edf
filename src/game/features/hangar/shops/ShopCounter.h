#pragma once
#include "engine/Engine.h"
#include "game/common/prices/Price.h"
#include "game/state/catalogue/units/data/UnitParameter.h"

class ActivatedUpDownButton;
namespace Novaru::Core::Network {
class NetworkError;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The steps that the shops for the current unit's gear have in common.
namespace ShopCounter {

using ParameterTable = Novaru::Core::UnitsData::Common::ParameterTable;

/// A request about the gear of a unit.
struct Order {
    std::string path;
    int unitId = 0;
    std::string field = {}, value = {};  // what is ordered; the field is left out if it has no name
};

/// Fills the eight bars, on the scales of the current unit's group.
void CompareOnBars(const ParameterTable& current, const ParameterTable& candidate);
/// Both answer whether the player may go on. If not, they open the bank or the VIP shop, or else say what is missing.
bool RequireMoney(const Novaru::Core::Prices::Common::Price& price);
bool RequireVip();
/// The server's refusal, if there is one. The hangar is busy, and the button disabled, until the answer comes.
engine::Task<std::optional<Novaru::Core::Network::NetworkError>> Send(
    engine::Ref<Novaru::Core::Network::ServerSystem::INetworkProcessor> network, Order order,
    engine::Ref<ActivatedUpDownButton> button, engine::CancelToken token);

}  // namespace ShopCounter
