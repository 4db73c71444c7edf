/*
 * Drives a squad model through additions, updates and removals while recording what it announces,
 * then feeds JSON records and serialized commands to their readers. The two JSON samples serve
 * both the exact expectations and the fuzz target for records, so a change to a sample shifts
 * both. The fuzz targets look at no results: the one for records turns text that isn't JSON into
 * an empty value, and the one for commands tolerates UnreadableBytes and no other exception.
 */
#include "game/features/squads/room/SquadModel.h"
#include "game/features/squads/server/PlatoonRecords.h"
#include "game/features/wire/SendData.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

using namespace testing;
using engine::Json;
using engine::On;

namespace {

using Player = std::shared_ptr<PhotonPlayerModel>;

// Expected to give the members 1 and 2: the owner comes first, "2" is read as a number, "x" is no
// number, the entry with 4 has no nickName, and a bare 5 is no object.
constexpr const char* PLATOON = R"({"id": "7", "player": {"id": 1, "nickName": "Ann"},
    "data": {"players": [{"id": "2", "nickName": "Bob"}, {"id": "x", "nickName": "Eve"}, {"id": 4}, 5]}})";
constexpr const char* INVITE =
    R"({"isInviteAccepted": false, "platoonId": "7", "playerId": 1, "playerNickname": "Ann", "createTime": "101"})";

TEST(SquadModel, TellsEachChangeInOrderUntilItIsDropped) {
    const Stage stage;
    std::vector<std::string> heard;
    // The handler outlives this call, so it holds its own copy of the word, while the list it
    // writes to is shared.
    const auto note = [&](std::string what) {
        return On([&heard, what](const Player& player) { heard.push_back(what + " " + player->NickName()); });
    };
    auto squad = engine::MakeOwned<SquadModel>();
    squad->OnAddPlayer.Add(note("add"));
    squad->OnRemovePlayer.Add(note("remove"));
    squad->OnPlayerUpdated.Add(note("update"));
    squad->IsAllPlayersReadyChanged.Add(On([&](bool isReady) { heard.emplace_back(isReady ? "ready" : "not ready"); }));

    // Both have the id 1 but are separate objects, so whatever the update brings has to be copied
    // onto the player already in the squad.
    const Player ann = std::make_shared<PhotonPlayerModel>(1, "Ann"),
                 news = std::make_shared<PhotonPlayerModel>(1, "Ann");
    squad->AddPlayer(ann);
    // An id that is already present is ignored: no "add Twin" is heard.
    squad->AddPlayer(std::make_shared<PhotonPlayerModel>(1, "Twin"));
    news->SetIsReady(true);
    news->SetFuel(3);
    news->SetUID("42");
    squad->UpdatePlayer(news);
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("add Ann", "update Ann", "ready", "update Ann", "update Ann"));
    // Fuel reaches the squad's own player, but the UID "42" doesn't: an update leaves it as it
    // was.
    EXPECT_EQ(std::pair(ann->Fuel(), ann->UID()), std::pair(std::uint8_t(3), PhotonPlayerModel::Text()));

    // Bob isn't ready, so his arrival ends the squad's readiness and his removal restores it.
    squad->AddPlayer(std::make_shared<PhotonPlayerModel>(2, "Bob"));
    squad->SetCaptain(2);
    squad->RemovePlayer(2);
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("add Bob", "not ready", "remove Bob", "ready"));
    EXPECT_EQ(squad->Captain()->ID, 2);

    // Ann outlives the squad, so the squad must let go of her when it is destroyed. Otherwise her
    // change of readiness would still reach its listeners.
    squad = nullptr;
    ann->SetIsReady(false);
    EXPECT_THAT(heard, IsEmpty());
}

TEST(PlatoonRecords, WhatCannotBeReadIsLeftOut) {
    EXPECT_THAT(PlatoonRecord::Read(Json::Parse(PLATOON)), Optional(FieldsAre(7, 1, ElementsAre(1, 2))));
    EXPECT_FALSE(PlatoonRecord::Read(Json::Parse(R"({"id": 1.5})")));

    // An invite counts only if it was created after the given time: 101 passes against 100 and
    // fails against 101.
    EXPECT_EQ(SquadInvite::Read(Json::Parse(INVITE), 100).value().squadID, 7);
    EXPECT_FALSE(SquadInvite::Read(Json::Parse(INVITE), 101));
    // Null fits none of the keys. True has the wrong type for four of them, and for
    // isInviteAccepted it marks an invite that has already been answered.
    for (const char* key : {"isInviteAccepted", "platoonId", "playerId", "playerNickname", "createTime"}) {
        for (const Json& wrong : {Json(), Json(true)}) {
            Json entry = Json::Parse(INVITE);
            entry.Set(key, wrong);
            EXPECT_FALSE(SquadInvite::Read(entry, 100)) << key;
        }
    }
}

std::string GoToBattleBytes() {
    using namespace PhotonSquad;
    const realtime::Bytes bytes = SendData::Serialize({5, Command::GO_TO_BATTLE, realtime::Array{703, false}});
    return {bytes.begin(), bytes.end()};
}

FUZZ(PlatoonRecords, Read, PLATOON, INVITE) {
    const Json entry = Json::TryParse(input).value_or(Json());
    PlatoonRecord::Read(entry);
    SquadInvite::Read(entry, 0);
}

FUZZ(SquadCommands, Deserialize, GoToBattleBytes()) {
    try {
        PhotonSquad::SendData::Serialize(
            PhotonSquad::SendData::Deserialize(realtime::Bytes(input.begin(), input.end())));
    } catch (const realtime::UnreadableBytes&) {
        SUCCEED() << "refused";
    }
}

}  // namespace
