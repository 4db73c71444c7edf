#include "backend/Call.h"

#include <fmt/format.h>

#include <algorithm>

#include "backend/CrewRecords.h"
#include "backend/Kits.h"
#include "backend/UnitRecords.h"
#include "backend/community/PlatoonRules.h"
#include "backend/identity/SocialRules.h"
#include "engine/data/JsonText.h"
#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {

/// Parsed JSON takes up to forty times the memory of its text.
constexpr std::size_t MAX_JSON_SIZE = 256 << 10;

/// Beyond the list if there is no such item.
std::size_t IndexOf(const Json& list, const Json& id, std::string_view idKey) {
    const auto found = std::ranges::find_if(list.Items(), [&](const Json& item) { return item[idKey] == id; });
    return std::size_t(found - list.Items().begin());
}

}  // namespace

std::int64_t Call::Number(std::string_view field) const {
    const auto number = ParseSigned(Text(field));
    if (!number) throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, fmt::format("\"{}\" is no number", field));
    return *number;
}

Json Call::Object(std::string_view field) const {
    const std::vector<Json> values = All(field);
    if (values.empty() || !values.back().IsObject())
        throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, fmt::format("\"{}\" is no JSON object", field));
    return values.back();
}

std::vector<Json> Call::All(std::string_view field) const {
    std::vector<Json> values;
    for (std::size_t place = 0; place < _form.Fields().size(); ++place)
        if (_form.Fields()[place].first == field) values.push_back(JsonIn(place));
    return values;
}

const Json& Call::JsonIn(std::size_t field) const {
    const auto [read, isNew] = _json.try_emplace(field);
    const std::string& text = _form.Fields()[field].second;
    if (isNew && text.size() <= MAX_JSON_SIZE) read->second = Json::TryParse(text).value_or(Json());
    return read->second;
}

void Call::ReadAhead() const {
    for (std::size_t place = 0; place < _form.Fields().size(); ++place) JsonIn(place);
}

Account& Call::Player() {
    if (_player) return *_player;
    const std::string token = Text("token");
    _player = token.empty() ? world.accounts.FindByDevice(Text("device")) : world.accounts.FindByToken(token);
    if (!_player) throw Refusal(Error::PLAYER_UNKNOWN_TOKEN, "Unknown player");
    SettleUnits(_player->profile, world.calendar.GameTimeStamp());
    SettleCrews(_player->profile, world.calendar.GameTimeStamp());
    purse.CatchUp();
    RenewFuelForInvite(*this);
    SettleGoldKit(*this);
    world.players.NoteActivity(_player->playerId, world.calendar.UnixTime());
    return *_player;
}

void Call::StorePlayer() {
    if (_player) world.accounts.Store(*_player);
}

void Call::ChangePlayer() {
    StorePlayer();
    _player.reset();
    answer.Remove("profileChanges");
}

void Call::ChangeProfile(const std::string& member, const Json& value) {
    Player().profile.Set(member, value);
    TellProfile(member);
}

void Call::TellProfile(const std::string& member) {
    Player();  // a stranger has no profile
    answer.Edit("profileChanges").Set(member, {});
}

/// What has a value already was worded for the client.
void Call::FillProfileChanges() {
    if (!answer.Has("profileChanges")) return;
    for (auto& [member, value] : answer.Edit("profileChanges").EditMembers())
        if (value.IsNull()) value = Player().profile[member];
}

/// Each try appends the common fields anew, so the first "requestNum" is the same in all tries of one request.
std::optional<std::string> Call::RetryKey(const std::string& path) const {
    const auto number = std::ranges::find(_form.Fields(), "requestNum", &WebForm::Field::first);
    if (number == _form.Fields().end()) return {};
    return fmt::format("{} {} {}", Text("token"), path, number->second);
}

std::string Call::Run(const std::string& path, void (*handler)(Call& call)) {
    const auto key = RetryKey(path);
    const auto sender = key ? world.accounts.OwnerOf(Text("token")) : std::nullopt;
    if (const auto first = sender ? world.answers.Find(*sender, *key) : std::nullopt) return *first;

    handler(*this);
    if (_player) TellPlatoonNews(*this, path);
    if (_player) world.sales.RepeatFlashSale(*this);  // last: the client takes changes without it for the sale's end
    FillProfileChanges();
    const std::string text = TextOf(answer);
    if (!_player) return text;  // such as a login, whose answer holds a secret
    StorePlayer();
    if (sender) world.answers.Keep(*sender, *key, text);
    return text;
}

const Json& FindById(const Json& list, const Json& id, std::string_view idKey) {
    return list[IndexOf(list, id, idKey)];
}

Json& EditById(Json& list, const Json& id, std::string_view idKey) { return list.Edit(IndexOf(list, id, idKey)); }

}  // namespace backend
