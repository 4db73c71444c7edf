/*
 * Tests how other players are read from JSON and followed as they come and go, which marks an
 * avatar shows for them, and how calls by id reach pooled callbacks. The player tests share a game
 * that has reached the menu. Creating a player with a recent activity time is enough for the
 * tracker to notice it, so the tests never hand players over themselves; the tracker raises its
 * events later, as the game runs. The callback test uses a bare stage instead.
 */
#include "game/common/data/JsonPrefs.h"
#include "game/features/social/Avatar.h"
#include "game/features/social/web/CallbackPool.h"
#include "game/state/config/ServerClock.h"
#include "game/state/players/PlayerActivity.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Game.h"

using engine::Json;
using engine::On;
using NV::Models::Player;

namespace {

struct OtherPlayers : testing::Test, Game {
    using Game::Run;

    static std::int64_t Now() { return std::int64_t(ServerClock::CorrectedCurrentTimeStamp().seconds); }
    // The age counts back from the corrected server time. A player of 299 seconds is still online
    // and one of 300 is not, so an age also says how long a player has left: 298 leaves about two
    // seconds.
    static Player Seen(int id, std::int64_t secondsAgo) {
        return Player::Create(JsonPrefs(Json::Object({{"id", id}, {"lastActiveTime", Now() - secondsAgo}})));
    }
    /// The marks that the avatar shows.
    static std::string MarksOf(const Avatar& avatar) {
        std::string marks;
        for (const char* mark : {"onlineMark", "offlineMark", "vipMark"})
            if (avatar.Owner().Below(mark)->IsActive()) marks += mark;
        return marks;
    }

    NV::PlayerActivity& tracker = Play("menu").Get<NV::PlayerActivity>();
};

TEST_F(OtherPlayers, AreReadWithTheirFirstIdentityAndNewestActivity) {
    const Player player = Player::Create(JsonPrefs(R"({"id": "7", "nickName": "Kestrel", "score": 5, "isVip": true,
        "lastActiveTime": 100, "vkontakte": "", "mail": "m", "odnoklassniki": "ok", "clan": {"name": "Owls"}})"));
    EXPECT_EQ(std::tuple(player.Id, player.Score, player.IsVip, player.Clan->Name), std::tuple(7, 5, true, "Owls"));
    EXPECT_EQ(player.Social->ToString(), "[Social: Platform=Odnoklassniki, Uid=ok]");
    // The time only moves forward: 50 and -1 leave the 100 that was read, and 150 replaces it.
    for (const auto& [time, kept] : {std::pair{50, 100}, {-1, 100}, {150, 150}}) {
        player.SetLastActivityTimestamp(time);
        EXPECT_EQ(player.LastActivityTimestamp(), kept);
    }
    // A clan that is text instead of an object gives no clan, and without an activity time the
    // player counts as offline.
    const Player unknown = Player::Create(JsonPrefs(R"({"id": 8, "clan": "Owls"})"));
    EXPECT_FALSE(unknown.Social || unknown.Clan || unknown.IsOnline());
    EXPECT_TRUE(Seen(9, 299).IsOnline());
    EXPECT_FALSE(Seen(10, 300).IsOnline());
}

TEST_F(OtherPlayers, ComeOnlineTogetherAndGoOfflineInTurn) {
    std::string events;
    tracker.OnlinePlayer.Add(On([&] { events += "on "; }));
    tracker.OfflinePlayers.Add(On([&](const std::vector<int>& ids) { events += Json::ArrayOf(ids).ToText(); }));
    tracker.OfflinePlayer.Add(On([&] { events += "off "; }));
    // The user's own id goes in too, but must not show up among the online players below.
    Seen(Get<ProfileInfo>().profileId, 0);
    Seen(5, 292);
    Seen(6, 298);
    // Nothing is raised while players are being created; the events need the game to run.
    EXPECT_EQ(events, "");
    Run(1);
    EXPECT_EQ(tracker.OnlinePlayers(), (std::vector{5, 6}));
    Seen(7, 298);
    // The second sighting renews 7, which had about two seconds left. It is thus still online ten
    // seconds into the run, when 6 and 5 have left in the order of their ages.
    Seen(7, 0);
    Run(3);
    EXPECT_EQ(events, "on on [6]off ");
    Run(6);
    EXPECT_EQ(events, "on on [6]off [5]off ");
    EXPECT_EQ(tracker.OnlinePlayers(), std::vector{7});
}

TEST_F(OtherPlayers, HaveTheirMarksOnAnAvatarAndTheOwnFollowVip) {
    auto& avatar = *Find("PlayerAvatar").Get<Avatar>();
    EXPECT_EQ(MarksOf(avatar), "onlineMark");
    Get<ProfileInfo>().SetVipExpirationDate(INT_MAX);
    Get<ProfileInfo>().SetIsPlayerVIP(true);
    EXPECT_EQ(MarksOf(avatar), "onlineMarkvipMark");

    // A player without an activity time gets neither the online nor the offline mark, while one
    // seen 400 seconds ago is marked offline.
    const std::pair<Player, const char*> CASES[] = {{{.Id = 5}, ""},
                                                    {{.Id = 5, .IsVip = true}, "vipMark"},
                                                    {Seen(6, 0), "onlineMark"},
                                                    {Seen(7, 400), "offlineMark"}};
    for (const auto& [player, marks] : CASES) {
        // One avatar serves all cases, so Init must also take off the marks of the player before:
        // the third case no longer shows vipMark.
        avatar.Init(player);
        EXPECT_EQ(MarksOf(avatar), marks) << player.ToString();
    }
}

TEST(CallbackPool, AnswersADisposableOnceAndAPermanentAlways) {
    Stage stage;
    stage.Load("downloader: WebAvatarDownloader");
    CallbackPool& pool = *CallbackPool::instance();
    std::string heard;
    for (const CallbackType type : {CallbackType::DISPOSABLE, CallbackType::PERMANENT}) {
        auto& callback = pool.GetCallback(type);
        callback.action = On([&](const Json& argument, ::Callback&) { heard += argument.StringOr("none"); });
        pool.SetMailruEventId(fmt::format(R"({{"callbackId": {}, "mailruEventId": 9}})", callback.id));
        EXPECT_EQ(callback.mailruEventId, 9);
        pool.CallbackHandler(fmt::format(R"({{"id": {}, "object": "first "}})", callback.id));
        // With no object in the call, a callback that still listens adds "none". Only the
        // permanent one does, which makes "first " and then "first none".
        pool.CallbackHandler(fmt::format(R"({{"id": {}}})", callback.id));
    }
    // Empty text, a call without an id and an id that was not handed out must all pass unheard.
    for (const char* bad : {"", "{}", R"({"id": 99})"}) pool.CallbackHandler(bad);
    EXPECT_EQ(heard, "first first none");

    // With the permanent callback of the loop these eight make nine, and the next one makes the
    // ten that the message names.
    for (int taken = 0; taken < 8; ++taken) pool.GetCallback(CallbackType::PERMANENT);
    EXPECT_FALSE(stage.Logged("total amount of callback"));
    pool.GetCallback(CallbackType::PERMANENT);
    EXPECT_TRUE(stage.Logged("total amount of callback is 10"));
}

}  // namespace
