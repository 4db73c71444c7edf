#pragma once
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Game.h"

/// A game whose options are loaded, with the profile of a first start.
class ProfileFixture : public testing::Test {
protected:
    /// The least that the server's copy of a profile must hold, with these members laid over it.
    static engine::Json DataWith(std::string_view members = "{}") {
        engine::Json data = engine::Json::Parse(R"({"Gold":12,"Silver":3400,"NickName":"Ada","Experience":0,"Fuel":4.5,
            "MaxFuel":10,"LastVisit":100,"CurrentTank":1,"Rozar":{"1":{"tankId":1}}})");
        const engine::Json changes = engine::Json::Parse(members);
        for (const auto& [key, value] : changes.Members()) data.Set(key, value);
        return data;
    }
    bool Load(std::string_view members = "{}") { return profile.ApplyLoadedData(DataWith(members), 77); }
    void Merge(std::string_view changes) { profile.ApplyProfileChanges(engine::Json::Parse(changes)); }
    static int UnixNow() { return int(GameData::CorrectedCurrentTimeStamp().seconds); }

    Game game;
    ProfileInfo& profile = game.Until("options").Get<ProfileInfo>();
};
