#include "Customer.h"
#include "game/state/profile/LevelCurve.h"

using engine::Json;

namespace {

struct WheelPaths : Customer {
    Json Roll() { return caller.Post("/gamble/wheel/roll", {})["profileChanges"]["WheelOfFortune"]["sector"]; }
    void SetSectors(std::string_view sectors) {
        server.Visit(
            [&](backend::World& world) { world.options.Edit("WheelOfFortune").Set("sectors", Json::Parse(sectors)); });
    }
};

}  // namespace

TEST_F(WheelPaths, GearThatThePlayerCannotUseIsDrawnOnlyIfThereIsNothingElse) {
    SetSectors(R"([{"type":"cam","camouflage":{"id":7,"lifetime":3600},"chance":1000000000},
        {"type":"decal","decal":{"id":8,"lifetime":3600},"chance":1000000000},
        {"type":"money","money":{"currency":"silver","value":100},"chance":1}])");
    EXPECT_EQ(Roll(), 3);
    Give(fmt::format(R"({{"VipExpiration":2000000000,"Experience":{}}})", LevelCurve::ExperienceForLevel(12)));
    EXPECT_EQ(Roll(), 2);
    SetSectors(R"([{"type":"cam","camouflage":{"id":7,"lifetime":3600},"chance":1}])");
    EXPECT_EQ(Roll(), 1);
}
