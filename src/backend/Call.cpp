#include "backend/Call.h"

#include <fmt/format.h>

#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {

/// Parsed JSON takes up to forty times the memory of its text.
constexpr std::size_t MAX_JSON_SIZE = 256 << 10;

}  // namespace

std::int64_t Call::Number(std::string_view field) const {
    const auto number = ParseSigned(Text(field));
    if (!number) throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, fmt::format("\"{}\" is no number", field));
    return *number;
}

Json Call::Object(std::string_view field) const {
    const std::string text = Text(field);
    if (text.size() > MAX_JSON_SIZE)
        throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, fmt::format("\"{}\" is too long", field));
    const auto value = Json::TryParse(text);
    if (!value || !value->IsObject())
        throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, fmt::format("\"{}\" is no JSON object", field));
    return *value;
}

Account& Call::Player() {
    if (_player) return *_player;
    const std::string token = Text("token");
    _player = token.empty() ? world.accounts.FindByDevice(Text("device")) : world.accounts.FindByToken(token);
    if (!_player) throw Refusal(Error::PLAYER_UNKNOWN_TOKEN, "Unknown player");
    return *_player;
}

void Call::ChangeProfile(const std::string& member, const Json& value) {
    Player().profile.Set(member, value);
    if (!answer.Has("profileChanges")) answer.Set("profileChanges", Json::Object());
    Json changes = answer["profileChanges"];
    changes.Set(member, value);
}

void Call::Charge(const engine::Json& price) {
    if (price.IsNull()) return;
    const std::string purse = engine::EqualsIgnoringCase(price["currency"].AsString(), "gold") ? "Gold" : "Silver";
    const std::int64_t rest = Player().profile[purse].AsInteger() - price["value"].AsInteger();
    if (rest < 0) throw Refusal(Error::SHOP_NOT_ENOUGH_MONEY, "Not enough money");
    ChangeProfile(purse, rest);
}

void Call::StorePlayer() {
    if (_player) world.accounts.Store(*_player);
}

}  // namespace backend
