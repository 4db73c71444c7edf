#include "game/state/network/selection/PhotonOptions.h"

#include "engine/text/Strings.h"
#include "game/common/data/JsonConversion.h"

namespace Novaru::Core::Network {

using engine::Json;

namespace {
Json MemberOf(const Json& object, std::string_view name) {
    for (const auto& [key, value] : object.Members())
        if (engine::EqualsIgnoringCase(key, name)) return value;
    return {};
}

template <class T> void Read(const Json& object, std::string_view name, T& field) {
    const Json value = MemberOf(object, name);
    if (!value.IsNull() && !ConvertJson(value, field))
        throw engine::JsonError(std::string(name) + " is of the wrong type");
}
}  // namespace

PhotonOptions PhotonOptions::FromJson(const Json& answer) {
    if (!answer.IsObject()) throw engine::JsonError("the answer is no JSON object");
    PhotonOptions options;
    Read(answer, "Region", options.Region);
    Read(answer, "Protocol", options.Protocol);
    Read(answer, "AllowBackgroundConnection", options.AllowBackgroundConnection);
    Read(answer, "BackgroundTimeout", options.BackgroundTimeout);
    Read(answer, "BattlePausesCountAllowed", options.BattlePausesCountAllowed);
    Read(answer, "Assets", options.Assets);
    if (const Json regions = MemberOf(answer, "AdditionalRegions"); !regions.IsNull())
        for (const Json& region : regions.AsArray()) options.AdditionalRegions.push_back(region.AsString());
    return options;
}

PhotonSettings PhotonOptions::ToSettings() const {
    std::vector<std::string> regions;
    const auto addOnce = [&](const std::string& region) {
        if (std::ranges::find(regions, region) == regions.end()) regions.push_back(region);
    };
    std::ranges::for_each(AdditionalRegions, addOnce);
    addOnce(Region);
    const auto protocol = engine::FromNumber<ConnectionProtocol>(Protocol).value_or(ConnectionProtocol::Tcp);
    return {regions, protocol, AllowBackgroundConnection, BackgroundTimeout, BattlePausesCountAllowed, Assets};
}

}  // namespace Novaru::Core::Network
