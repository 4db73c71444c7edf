#include "game/features/squads/room/PhotonPlayerModel.h"

#include "engine/text/Strings.h"
#include "game/common/identity/CutName.h"
#include "realtime/Player.h"

namespace {

using Key = PhotonPlayerModel::INFO_KEY;

std::string NameOfKey(Key key) { return std::string(engine::NameOf(key)); }

template <class T> std::optional<T> Read(const realtime::Player& player, Key key) {
    const T* value = realtime::Find<T>(player.CustomProperties(), NameOfKey(key));
    return value ? std::optional(*value) : std::nullopt;
}

realtime::Value TextOrNull(const PhotonPlayerModel::Text& text) {
    return text ? realtime::Value(*text) : realtime::Value();
}

}  // namespace

std::optional<int> PhotonPlayerModel::IdOf(const realtime::Player& player) {
    return engine::ParseInteger<int>(player.UserId());
}

std::shared_ptr<PhotonPlayerModel> PhotonPlayerModel::From(const realtime::Player& player) {
    const std::optional<int> id = IdOf(player);
    if (!id) return nullptr;
    auto record = std::make_shared<PhotonPlayerModel>(*id, CutName(player.NickName()));
    record->SetSoldierID(Read<std::uint8_t>(player, Key::SOLDIER_ID).value_or(0));
    record->SetFuel(Read<std::uint8_t>(player, Key::FUEL).value_or(0));
    record->SetIsReady(Read<bool>(player, Key::READINESS).value_or(false));
    record->SetExperience(Read<std::int64_t>(player, Key::EXPERIENCE).value_or(0));
    record->SetBattlesCount(Read<std::int64_t>(player, Key::BATTLES_COUNT).value_or(0));
    record->SetSocial(Read<std::string>(player, Key::SOCIAL));
    record->SetUID(Read<std::string>(player, Key::UID));
    return record;
}

realtime::Table PhotonPlayerModel::GetPlayerParameters() const {
    return {{NameOfKey(Key::SOLDIER_ID), _soldierID},       {NameOfKey(Key::FUEL), _fuel},
            {NameOfKey(Key::EXPERIENCE), _experience},      {NameOfKey(Key::READINESS), IsReady()},
            {NameOfKey(Key::BATTLES_COUNT), _battlesCount}, {NameOfKey(Key::SOCIAL), TextOrNull(_social)},
            {NameOfKey(Key::UID), TextOrNull(_uid)}};
}
