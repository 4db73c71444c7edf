/*
 * Reads players and their social identities from JSON, and hands activity times to
 * `IPlayerActivity::Current`. A `Player` holds no such time itself, so two records with the same
 * id report the same one. Without a tracker a new time is dropped, the known time is 0 and the
 * player counts as offline.
 */
#include "game/common/identity/Player.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/common/data/JsonPrefs.h"
#include "game/common/identity/CutName.h"
#include "game/common/identity/IPlayerActivity.h"

using namespace NV::Models;
using Novaru::Social::SocialPlatform;

std::optional<Social> Social::Create(const JsonPrefs& prefs) {
    // The keys are the platform names in lower case, tried in the order of the enum: if both
    // "facebook" and "mail" hold an id, Facebook wins.
    for (const SocialPlatform platform : engine::ValuesOf<SocialPlatform>())
        if (std::string uid = prefs.ValueString(engine::ToLowerAscii(engine::NameOf(platform))); !uid.empty())
            return Social{platform, std::move(uid)};
    return std::nullopt;
}

std::string Social::ToString() const {
    return fmt::format("[Social: Platform={}, Uid={}]", engine::NameOf(Platform), Uid);
}

Player Player::Create(const JsonPrefs& prefs) {
    Player player{.Id = prefs.ValueInt(PLAYERID_KEY),
                  .NickName = CutName(prefs.ValueString(NICKNAME_KEY)),
                  .Score = prefs.ValueInt(SCORE_KEY),
                  .IsVip = prefs.ValueBool(VIP_KEY),
                  .Social = Models::Social::Create(prefs)};
    // If the value is no JSON object, `Clan` stays empty, which differs from a clan with default
    // values.
    if (const engine::Json clan = prefs.Value(CLAN_KEY); clan.IsObject())
        player.Clan = Models::Clan::Create(JsonPrefs(clan));
    // Comes last because the tracker is given the id and the nickname that were read above.
    player.SetLastActivityTimestamp(prefs.ValueLong(LAST_ACTIVITY_TIMESTAMP_KEY));
    return player;
}

std::int64_t Player::LastActivityTimestamp() const {
    return IPlayerActivity::Current ? IPlayerActivity::Current->LastActivityTimestamp(Id) : 0;
}

void Player::SetLastActivityTimestamp(std::int64_t timestamp) const {
    if (IPlayerActivity::Current) IPlayerActivity::Current->SetLastActivityTimestamp(Id, timestamp, NickName);
}

bool Player::IsOnline() const { return IPlayerActivity::Current && IPlayerActivity::Current->IsOnline(Id); }

std::string Player::ToString() const {
    return fmt::format("[Player: Id={}, NickName={}, Score={}, Social={}, LastActivityTimestamp={}, Vip={}, Clan={}]",
                       Id, NickName, Score, Social ? Social->ToString() : "", LastActivityTimestamp(),
                       engine::ToText(IsVip), Clan ? Clan->ToString() : "");
}
