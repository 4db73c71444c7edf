#include "game/features/hangar/crews/CrewsManager.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/profile/ProfileInfo.h"

namespace Novaru::Core::Crews {

using namespace Network;
using namespace Network::ServerSystem;
using engine::CancelToken, engine::On;
using ::Http::Response;

namespace {

constexpr const char* ROUTE_BUY = "/shop/crew/buy";
constexpr const char* ROUTE_INSTALL = "/shop/crew/install";
constexpr const char* ROUTE_LEVEL_UP = "/shop/crew/levelUp/buy";
constexpr const char* ROUTE_SPEEDUP = "/shop/crew/levelUp/speedup";
constexpr const char* FIELD_UNIT = "tankId";
constexpr const char* FIELD_CREW = "crewId";

auto CreateRequest(const INetworkProcessor& processor, int unitId, int crewId, const char* endpoint) {
    auto request = NetworkProcessorEx::CreateRequestWithContent(processor, endpoint);
    request.AddField(FIELD_UNIT, unitId);
    request.AddField(FIELD_CREW, crewId);
    return request;
}

auto WithoutAnswer(const CrewsManager::RequestsProxy::Action& action) {
    return [action](bool isSuccess, const Response*) { action(isSuccess); };
}

}  // namespace

int CrewsManager::RequestsProxy::GetValidUnitId(int unitId) {
    return unitId < 0 ? ProfileInfo::Instance->CurrentVehicle() : unitId;
}

void CrewsManager::RequestsProxy::Buy(int unitId, int crewId, const Action& action, const CancelToken& token) const {
    Send(ROUTE_BUY, unitId, crewId, WithoutAnswer(action), token);
}

void CrewsManager::RequestsProxy::Install(int unitId, int crewId, const Action& action,
                                          const CancelToken& token) const {
    Send(ROUTE_INSTALL, unitId, crewId, WithoutAnswer(action), token);
}

void CrewsManager::RequestsProxy::LevelUp(int unitId, int crewId, int selectedCrewId, const LevelUpAction& action,
                                          const CancelToken& token) const {
    const auto answered = [=](bool isSuccess, const Response* answer) { action(answer, isSuccess, selectedCrewId); };
    Send(ROUTE_LEVEL_UP, unitId, crewId, answered, token);
}

void CrewsManager::RequestsProxy::DeliverLevelUp(int unitId, int crewId, const Action& action,
                                                 const CancelToken& token) const {
    Send(ROUTE_SPEEDUP, unitId, crewId, WithoutAnswer(action), token);
}

void CrewsManager::RequestsProxy::Send(const char* route, int unitId, int crewId, const Answered& answered,
                                       const CancelToken& token) const {
    INetworkProcessor* processor = &*_crewsManager._networkProcessor;
    const auto fail = [answered](const NetworkError& error) {
        answered(false, nullptr);
        NetworkEx::ExNetworkErrorShow(int(error.ServerError()));
    };
    processor->EnqueueRequest(CreateRequest(*processor, GetValidUnitId(unitId), crewId, route),
                              On([answered] { answered(true, nullptr); }), On(fail), token);
}

}  // namespace Novaru::Core::Crews
