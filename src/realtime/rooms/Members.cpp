#include "realtime/rooms/Members.h"

namespace realtime {

void Members::Broadcast(const SharedBytes& message, int except) const {
    for (const Member& member : all)
        if (member.actor != except) Send(member, message);
}

void Members::Relay(const Member& sender, const Parameters& request, const SharedBytes& event) const {
    const auto* targets = Find<Array>(request, parameter::TARGET_ACTORS);
    const auto receivers = Receivers(ValueOr(request, parameter::RECEIVERS, std::to_underlying(Receivers::Others)));
    const auto isReceiver = [&](int actor) {
        if (targets)
            return std::ranges::any_of(*targets, [&](const Value& target) {
                const auto* number = target.As<int>();
                return number && *number == actor;
            });
        switch (receivers) {
            case Receivers::Others: return actor != sender.actor;
            case Receivers::All: return true;
            case Receivers::MasterClient: return actor == master;
        }
        return false;
    };
    for (const Member& member : all)
        if (isReceiver(member.actor)) Send(member, event);
}

std::vector<std::string> Members::UsersNamedBy(const Parameters& request) const {
    const auto* targets = Find<Array>(request, parameter::TARGET_ACTORS);
    std::vector<std::string> users;
    for (const Member& member : all)
        if (targets && std::ranges::count(*targets, Value(member.actor)) > 0) users.push_back(member.userId);
    return users;
}

}  // namespace realtime
