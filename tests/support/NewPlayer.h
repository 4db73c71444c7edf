#pragma once
#include "engine/text/Format.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Game.h"

/// The game of a player who has not got the tutorials behind him, as the player of every other `Game` has.
class NewPlayer : public Game {
public:
    /// A new account has accomplished the tutorials before this one.
    explicit NewPlayer(Tutorials next = Tutorials::battleTutorial, const engine::Path& dataFolder = {})
        : Game(dataFolder) {
        using engine::Json;
        Json accomplished = Json::Object();
        for (const Tutorials each : engine::ValuesOf<Tutorials>()) accomplished.Set(engine::ToText(each), each < next);
        const Json profile = Json::Object({{"CompletedTutorials", accomplished}});
        settings.LayOver(Json::Object({{"server", Json::Object({{"newProfile", profile}})}}));
        if (next != Tutorials::battleTutorial) server.Configure(settings["server"]);
    }

    ProfileInfo& Profile() { return Get<ProfileInfo>(); }
    /// The profile as the server holds it.
    engine::Json Account() { return server.ProfileOf(Profile().profileId); }
};
