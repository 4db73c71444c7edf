/*
 * Carries property changes from the realtime client to the units of a battle. A player's changes
 * go to the unit with his actor number. Room changes first feed the gold rush, and then the keys
 * with the bots' prefix are split into a figure and a bot's id. Both paths end in Apply, which
 * looks the key up in PLAYER_PROPERTIES and calls the function of that entry; a key that the table
 * lacks is ignored.
 */
#include "game/features/battle/core/BattleProperties.h"

#include "engine/text/Strings.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/ScoreCounter.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/pickups/GoldRush.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/PlayerStat.h"
#include "realtime/Client.h"

using realtime::Table;
using realtime::Value;
using StatisticKey = VehicleController::StatisticKey;
using Unit = VehicleController;

COMPONENT(BattleProperties);

namespace {
/// Calls the setter if the value has its type and, as a float, is finite.
template <class T, auto Set> void Take(Unit& unit, const Value& value) {
    const T* typed = value.As<T>();
    if (!typed) return;
    if constexpr (std::floating_point<T>)
        if (!std::isfinite(*typed)) return;
    // With std::invoke, Set may be a member function such as Unit::SetSpeed, called on the unit,
    // or a free one such as TakeArmor, which gets the unit as its first argument.
    std::invoke(Set, unit, *typed);
}

void TakeArmor(Unit& unit, int armor) {
    // For an own unit the local armor counts, since a figure that comes back from the network can
    // be older.
    if (unit.IsMine()) return;
    unit.SetArmor(armor);
    Dispatcher::Send(EventId::TankHealthChanged, EventInfo_II(unit.PlayerId(), unit.Armor()));
}

void TakeRegeneration(Unit& unit, int regeneration) {
    // The reverse of TakeArmor: regeneration matters where the unit is owned, and the others take
    // its armor from the Health property.
    if (unit.IsMine()) unit.SetRegeneration(regeneration);
}

template <int PlayerStat::* Figure> void TakeFigure(Unit& unit, int count) {
    unit.Statistics().*Figure = count;
    StatTable::RefreshIfShown();
}

/// The score comes as an integer at the spawn, and as a float from the score counter.
void TakeScore(Unit& unit, const Value& value) {
    const int* whole = value.As<int>();
    const float* fractional = value.As<float>();
    if (!whole && !fractional) return;
    int score = whole ? *whole : engine::RoundToInt(*fractional);
    // For the main unit the local counter takes precedence over the received figure, which still
    // serves as the signal to refresh.
    if (unit.IsMain()) score = engine::ToInt(ScoreCounter::Exp());

    TakeFigure<&PlayerStat::score>(unit, score);
    // Called after the new score is stored, because the counter is handed the unit's statistics
    // and not the score.
    ScoreCounter::OnScoreChanged(unit.Statistics());
}

void TakeSettings(Unit& unit, const std::string& settings) {
    BattleProperties::OnPlayerSettings->Raise(unit.PlayerId(), settings);
    StatTable::RefreshIfShown();
}

// An entry names its key by a StatisticKey, whose text GetKey supplies, or by the text itself,
// like "st". The key is only a view, so its text must outlive the table.
struct Property {
    constexpr Property(StatisticKey figure, void (*apply)(Unit&, const Value&))
        : key(Novaru::LiteralKeys::StatisticType::GetKey(figure)), apply(apply) {}
    constexpr Property(std::string_view key, void (*apply)(Unit&, const Value&)) : key(key), apply(apply) {}

    std::string_view key;
    void (*apply)(Unit& unit, const Value& value);
};

// Apply acts on these keys alone. A new entry must name the exact type that the property is
// published with, or its values are dropped without a message.
constexpr Property PLAYER_PROPERTIES[] = {
    {StatisticKey::Health, Take<int, TakeArmor>},
    {StatisticKey::MaxArmor, Take<int, &Unit::SetMaxArmor>},
    {StatisticKey::Attack, Take<int, &Unit::SetAttack>},
    {StatisticKey::RocketAttack, Take<int, &Unit::SetRocketAttack>},
    {StatisticKey::Speed, Take<float, &Unit::SetSpeed>},
    {StatisticKey::RoF, Take<float, &Unit::SetROF>},
    {StatisticKey::IRCMRoF, Take<float, &Unit::SetIRCMROF>},
    {StatisticKey::Score, TakeScore},
    {StatisticKey::Kills, Take<int, TakeFigure<&PlayerStat::kills>>},
    {StatisticKey::Deaths, Take<int, TakeFigure<&PlayerStat::deaths>>},
    {StatisticKey::Existance, Take<bool, &Unit::SyncExistance>},
    {"st", Take<std::string, TakeSettings>},
    {StatisticKey::Regen, Take<int, TakeRegeneration>},
    {StatisticKey::Shield, Take<int, &Unit::SetShield>},
    {StatisticKey::DamageRatio, Take<float, &Unit::SetTakenDamageRatio>},
};

void Apply(Unit& unit, std::string_view key, const Value& value) {
    const Property* property = std::ranges::find(PLAYER_PROPERTIES, key, &Property::key);
    if (property != std::end(PLAYER_PROPERTIES)) property->apply(unit, value);
}

/// The key is one behind "bt": "sc901".
void ApplyBotProperty(std::string_view key, const Value& value) {
    // In "sc901" the first digit is at 2, which gives the key "sc" and the bot 901. A figure's key
    // must therefore hold no digit itself. Without a digit the search returns npos, which is cut
    // to the key's size, since substr would throw for a start beyond the end.
    const std::size_t firstDigit = std::min(key.find_first_of("0123456789"), key.size());
    const auto botId = engine::ParseInteger(key.substr(firstDigit));
    if (!botId) return engine::LogError("Incorrect bot playedId");
    // Anybody may write room properties, so they never speak for a player.
    if (Unit* unit = BattleController::FindVehicle(*botId); unit && unit->IsBot())
        Apply(*unit, key.substr(0, firstDigit), value);
}
}  // namespace

void BattleProperties::OnWake() {
    _client->onRoomPropertiesUpdate.Add(engine::On<&BattleProperties::OnRoomPropertiesUpdate>(this));
    _client->onPlayerPropertiesUpdate.Add(engine::On<&BattleProperties::OnPlayerPropertiesUpdate>(this));
}

void BattleProperties::OnPlayerPropertiesChanged(int playerId, const Table& changes) {
    Unit* unit = BattleController::FindVehicle(playerId);
    // Changes that arrive before the unit exists can be dropped, because the unit fetches the full
    // set at its creation.
    if (!unit) return;
    for (const auto& [key, value] : Table(changes))  // a handler may write properties
        if (const auto* name = std::get_if<std::string>(&key)) Apply(*unit, *name, value);
}

void BattleProperties::OnPlayerPropertiesUpdate(realtime::Player& player, const Table& changes) {
    OnPlayerPropertiesChanged(player.ActorNumber(), changes);
}

/// The client delivers changes one after the other, never from inside a handler.
void BattleProperties::OnRoomPropertiesUpdate(const Table& changes) {
    ApplyGoldRush(changes);
    for (const auto& [key, value] : changes) {
        const auto* name = std::get_if<std::string>(&key);
        // A null holds no figure, so it is passed over before its key is parsed.
        if (name && name->starts_with(PHOTON_BT_WORD) && !value.IsNull())
            ApplyBotProperty(std::string_view(*name).substr(PHOTON_BT_WORD.size()), value);
    }
    // Sent after the whole update is applied, so listeners see its final state. It is sent even if
    // none of the changes concerned a bot or the gold rush.
    Dispatcher::Send(EventId::PhotonRoomCustomPropertiesChanged);
}

void BattleProperties::ApplyGoldRush(const Table& changes) {
    using namespace RoomProperties;
    // An update may hold any of the three or none, so each is looked up by itself and a missing
    // one leaves the gold rush as it was.
    if (const int* stake = realtime::Find<int>(changes, STAKE)) GoldRush::SetTotalStake(*stake);
    if (const int* leader = realtime::Find<int>(changes, GOLD_LEADER)) {
        GoldRush::SetLeader(*leader);
        StatTable::RefreshIfShown();
    }
    if (const bool* isAllowed = realtime::Find<bool>(changes, AWARD_PERMISSION))
        GoldRush::SetAwardPermission(*isAllowed);
}
