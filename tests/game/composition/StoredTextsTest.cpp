// What the game has stored on the device, and somebody or something has changed since.
#include "engine/input/InputMap.h"
#include "game/features/hangar/chat/FriendMessageManager.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/ui/controls/SmartControl.h"
#include "platform/networks/StandInLogin.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

FUZZ(StoredTexts, Read, R"({"localPosition":{"x":1,"y":-2.5,"z":0},"localScale":{"x":1,"y":1,"z":1},"isSet":false})",
     R"({"BattlesCount":5,"TotalHits":70,"TotalShoots":100,"TotalMileage":9223372036854775807})",
     R"({"5":17,"9":"18"})", R"({"name":"Ann","userId":5,"token":"t","issued":17000000000000})",
     R"(<ControllerMap category="0"><ActionElementMap actionId="3" keyCode="L"/></ControllerMap>)") {
    // Built once for the process and shared by the inputs, so what one input leaves behind is
    // there for the next.
    static Stage stage;
    static auto& keys = stage.Add<engine::InputMap>();
    const std::string text(input);
    // The same text goes under both keys and into the readers below, so a seed written for one
    // format is a foreign format to the others.
    stage.preferences.SetString(std::string(FriendMessageManager::LAST_MESSAGE_IDS_PREFS_KEY), text);
    stage.preferences.SetString("standInLogin.vk", text);

    const FriendMessageManager messages;
    if (const auto login = platform::StandInLogin::Kept("vk")) EXPECT_GT(login->userId, 0);
    if (const auto layout = NV::SmartControls::TransformClass::FromJson(text))
        EXPECT_TRUE(engine::IsFinite(layout->localPosition) && engine::IsFinite(layout->localScale));
    keys.ImportXml(text);
    BattleStatistics::SetOverallBattleStatsDictionary(text);
    // The second seed already holds the largest signed 64-bit integer as its mileage, so there is
    // no room above it when these 5 arrive.
    BattleStatistics::Set("Mileage", 5);
    BattleStatistics::CalcOverallBattleStatistics();
    // The stage outlives the input, and its log would otherwise grow with each one.
    stage.log.clear();
}
