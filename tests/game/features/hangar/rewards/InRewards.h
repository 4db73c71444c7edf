/*
 * Gives the reward tests a hangar fixture whose helpers set up rewards, make single requests fail
 * and wait for pages.
 */
#pragma once
#include <gmock/gmock.h>

#include "../lobby/InHangar.h"
#include "backend/World.h"

/// A veteran's game, whose profile a test changes on the server and in the client alike.
struct InRewards : InHangar {
    InRewards() { Veteran(); }

    void MakeRewardsDue() { server.Configure(resources.ReadJson("server/rewards-due.json")["server"]); }
    // Merges into the server's account first, then replaces each given member by the server's
    // merged value before the client applies it. So both sides hold the same member even when a
    // test names only a part of it, such as one field of DailyBattleBonus.
    void Change(std::string_view members) {
        engine::Json changes = engine::Json::Parse(members);
        const int playerId = Profile().profileId;
        server.Visit([&](backend::World& world) {
            backend::Account account = world.accounts.FindById(playerId).value();
            account.profile.Merge(changes);
            world.accounts.Store(account);
            for (auto& [name, value] : changes.EditMembers()) value = account.profile[name];
        });
        Profile().ApplyProfileChanges(changes);
    }
    void FailOnce(const std::string& path) { server.Script(path, backend::Fault::Status(404).Times(1)); }
    void DismissFailure() {
        EXPECT_THAT(Read(), testing::Contains("text: The reward could not be collected. Please try again."));
        Take("--click okButton --wait 0.5");
    }
    void WaitFor(std::string_view page) {
        RunUntil([page] { return Page() == page; }, 5);
    }
};
