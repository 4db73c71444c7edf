// What the server's answers may hold while the hangar shows them.
#include "game/features/hangar/statistics/PlayerInfo.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"
#include "support/Fuzz.h"
#include "support/Game.h"

using engine::Json;

namespace {
// One answer with a plausible value for every part. It mixes forms on purpose for the parser: one
// crewId is text and the other a number, and the overall statistics are JSON inside a string.
constexpr const char* CHANGES = R"({
    "player": {"id": 9, "experience": 2000, "country": "Peru", "tanks": [1, 2], "clan": {"name": "Foxes"}, "isFriend": true,
        "battleStats": {"battlesCount": 1200, "totalHits": 5}},
    "Gold": 12, "Silver": 3400, "Experience": 2400, "Fuel": 4.5, "MaxFuel": 10, "VipExpiration": 2100000000, "NickName": "Ada",
    "Rozar": {"1": {"tankId": 1}, "3": {"tankId": 3, "awaitedModule": "Armor", "moduleReadyTime": 5.5, "crew": {"crewId": "2"},
        "moduleLevels": {"Armor": 2}, "ownedDecals": [{"id": 2, "lifetime": 24, "deathTime": 9}]}},
    "Crews": {"1": {"crewId": 1, "level": 2}}, "Consumables": {"0": {"id": 1, "count": 4}}, "CurrentTank": 3,
    "DailyTasks": {"tasks": [{"slotIndex": 0, "action": "kill", "amount": 5, "progress": 2, "difficulty": 1,
        "expirationTime": 2100000000, "reward": {"base": {"currency": "Silver", "value": 5}}}]},
    "Notifications": [{"id": 1, "header": "h", "text": "t", "buttons": [{"button": "Close"}]}],
    "DailyBattleBonus": {"day": 3, "missed": 1, "isAvailable": true}, "WheelOfFortune": {"attempts": 2},
    "FlashSale": {"id": 5, "startTime": 1, "endTime": 2100000000}, "Kits": {"base": 1}, "League": "gold", "LastLeague": 1,
    "NovaruOffers": {"a": {"status": "INSTALLED"}}, "Platoons": [{"id": 1, "members": [{"playerId": 1}]}],
    "OverallBattleStatisticsJson": "{\"BattlesCount\":7.5}", "ClanInfo": {"id": 3, "name": "Foxes"}, "UnreadMessages": 2
})";

std::vector<std::string> EachChange() {
    // The first seed is the whole answer; the others hold one top-level member each, such as
    // {"Gold":12}, so that a mutation can work on one part alone.
    std::vector<std::string> changes{CHANGES};
    const Json all = Json::Parse(CHANGES);
    for (const auto& [name, value] : all.Members()) changes.push_back(Json::Object({{name, value}}).ToText());
    return changes;
}
}  // namespace

FUZZ(Hangar, ServersAnswers, EachChange()) {
    const auto answer = Json::TryParse(input);
    // Text that is no JSON object never reaches the hangar.
    if (!answer || !answer->IsObject()) return;
    static Game game;
    // The game is started for the first input and kept for the rest. A missing PlayerInfo shows
    // that the menu has not been reached yet.
    if (!PlayerInfo::Instance) game.Veteran().Take("--until menu --wait 1");
    // Stands outside the try block, so an exception from here fails the run, whatever its type.
    game.Get<ProfileInfo>().ApplyProfileChanges(*answer);
    game.RunFrames(2);
    try {
        PlayerInfo::Instance->FillData(*answer, "Ann", 5);
    } catch (const engine::JsonError& refusal) {
        EXPECT_STRNE(refusal.what(), "");
    }
    // Gives the screens two frames to show what they were just given, so that trouble in drawing
    // it belongs to this input.
    game.RunFrames(2);
    // The next input starts from the main menu with empty records, so messages neither pile up nor
    // pass from one input to another.
    GUIPager::ToMainMenu();
    game.log.clear();
    game.errors.clear();
}
