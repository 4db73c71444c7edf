/*
 * Moves a unit's data between TankData and its bytes, and fills it from the local catalogue.
 * Serialize and Deserialize run the same Layout, once with a writer and once with a reader, so the
 * two directions cannot drift apart. Data that was read then passes IsUsable and has its names cut
 * before a caller gets it. UpdateTankData and SetCrewData work on the local copy only and send
 * nothing.
 */
#include "game/features/wire/TankData.h"

#include "game/common/identity/CutName.h"
#include "game/state/catalogue/crews/CrewUpgrades.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"
#include "game/state/profile/IProfileCrews.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "realtime/types/ByteReader.h"

using namespace Novaru::Core::UnitsData::Common;

namespace {

// A flag travels as a whole 32-bit integer. On reading, 1 is true and any other number, 2 for
// instance, is false.
void Flag(realtime::ByteWriter& writer, bool flag) { writer.Big<std::int32_t>(flag); }
void Flag(realtime::ByteReader& reader, bool& flag) { flag = reader.Get<std::int32_t>(std::endian::big) == 1; }

// The order of these calls is the wire format. Moving, adding or dropping a field here changes
// what both sides expect, and clients with another order would misread all that follows. The crew
// is left out on purpose of the format, so data that was read has none.
void Layout(auto& data, auto& wire) {
    const auto integers = [&](auto&... values) { wire.template Big<std::int32_t>(values...); };
    const auto floats = [&](auto&... values) { wire.template Big<float>(values...); };
    const auto text = [&](auto& value) { wire.Text(value, std::endian::big); };

    integers(data.playerId, data.playerLevel);
    text(data.playerName);
    text(data.country);
    integers(data.maxArmor, data.armor, data.attack, data.rocketAttack);
    floats(data.speed, data.rof, data.ircmRof);
    integers(data.magazine);
    floats(data.reloadTime);
    Flag(wire, data.newbie);
    integers(data.socialPlatform);
    text(data.socialUID);
    integers(data.patternId, data.teamId, data.decalId);
    Flag(wire, data.hideMyFlag);
    integers(data.profileId);
    Flag(wire, data.vip);
    text(data.clanName);
    integers(data.regeneration, data.shield);
    floats(data.takenDamageRatio);
}

/// Whether the texts are short enough to draw and the numbers finite. The data comes from other players' clients.
bool IsUsable(const TankData& data) {
    // Counts bytes, not letters: 256 pass and 257 do not.
    constexpr std::size_t MAX_TEXT_BYTES = 256;
    const auto isShort = [](auto&... texts) { return ((texts.size() <= MAX_TEXT_BYTES) && ...); };
    const auto isFinite = [](auto... numbers) { return (std::isfinite(numbers) && ...); };
    return isShort(data.playerName, data.country, data.socialUID, data.clanName) &&
           isFinite(data.speed, data.rof, data.ircmRof, data.reloadTime, data.takenDamageRatio);
}

}  // namespace

realtime::Bytes TankData::Serialize(const TankData& data) {
    realtime::ByteWriter writer;
    Layout(data, writer);
    return writer.Take();
}

TankData TankData::Deserialize(realtime::ByteView bytes) {
    realtime::ByteReader reader(bytes);
    TankData data;
    Layout(data, reader);
    if (!IsUsable(data)) throw realtime::UnreadableBytes("a unit has an overlong text or a number that is not finite");
    // Cutting comes after the check, so an overlong name is refused rather than shortened.
    data.playerName = CutName(data.playerName);
    data.clanName = CutName(data.clanName);
    return data;
}

void TankData::UpdateTankData(const ParameterTable& parameters, const VehicleUpgrades& upgrades) {
    using enum UnitParameter;
    // The work is done on a copy because at() throws for a missing parameter. Only when all were
    // found does the copy replace this object.
    TankData updated = *this;
    // Both get the same number, so the unit stands at full armor after an update.
    updated.maxArmor = updated.armor = engine::ToInt(parameters.at(Armor));
    updated.attack = engine::ToInt(parameters.at(Damage));
    updated.rocketAttack = engine::ToInt(parameters.at(RocketDamage));
    updated.speed = parameters.at(Speed);
    updated.rof = parameters.at(RoF);
    updated.ircmRof = parameters.at(IRCMRoF);
    updated.magazine = engine::ToInt(parameters.at(Magazine));
    updated.reloadTime = parameters.at(ReloadTime);
    updated.patternId = upgrades.CamouflageId();
    updated.decalId = upgrades.DecalId();
    *this = std::move(updated);
}

// Without a crew, or with crews inactive, crewData keeps its former value; it is not cleared.
void TankData::SetCrewData(const Novaru::Core::Crews::CrewUpgrades* crew) {
    if (crew && Novaru::Core::Crews::IProfileCrews::IsActive())
        crewData =
            Novaru::Core::Crews::CrewData{crew->CrewId, Novaru::Core::Crews::CrewsExtensions::GetActualLevel(*crew)};
}
