/*
 * Builds the squad requests for both controllers and translates their refusals into messages. Send
 * puts the prefix before the path, adds the fields and hands the request to the network processor,
 * whose answer goes back to the caller unjudged. Callers pass the error of a failed answer to
 * TellRefusal if the player should hear of it.
 */
#include "game/features/squads/server/PlatoonRequests.h"

#include "game/features/social/Refusals.h"
#include "game/state/network/requests/NetworkProcessorEx.h"

using namespace Novaru::Core::Network::ServerSystem;
using Novaru::Http::Error;

PlatoonRequests::PlatoonRequests(Processor& networkProcessor) : _networkProcessor(&networkProcessor) {}

engine::Task<PlatoonRequests::Answer> PlatoonRequests::Send(std::string_view path, const Fields& fields) const {
    // The path "player/kick" becomes "/platoons/player/kick", so callers give it without a leading
    // slash.
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, fmt::format("{}{}", PREFIX, path));
    for (const auto& [name, value] : fields) request.AddField(name, value);
    return _networkProcessor->Ask(request);
}

/// Squads have no error codes of their own; the server answers with those of clans.
void PlatoonRequests::TellRefusal(const NetworkError& error) {
    // Both level codes lead to the same text, whether creating or joining was refused.
    Refusals::Tell(error, {{Error::SHOP_NOT_ENOUGH_MONEY, "lblNotEnoughMoney"},
                           {Error::CLAN_LOW_LEVEL_FOR_CREATE_CLAN, "squadLevelTooLow"},
                           {Error::CLAN_LOW_LEVEL_FOR_JOIN_CLAN, "squadLevelTooLow"},
                           {Error::CLAN_MEMBER_PERMISSION_DENIED, "squadInviteRefused"},
                           {Error::CLAN_MEMBER_IS_NOT_COMMANDER, "squadDissolvedText"}});
}
