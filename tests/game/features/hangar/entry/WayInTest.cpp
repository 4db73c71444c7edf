#include "../lobby/InHangar.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/storage/PrefsExtensions.h"
#include "game/features/hangar/entry/HangarBattleEntry.h"
#include "game/features/hangar/entry/MapFramesCreator.h"
#include "game/features/hangar/entry/MapSelector.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/state/network/requests/INetworkProcessor.h"
#include "game/state/profile/BattleInventory.h"
#include "game/state/project/ProjectData.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/FakeAds.h"

using namespace Novaru::Global::Messages;
using namespace testing;
using enum MapId;

namespace {

constexpr const char* TO_CONSUMABLES = "--until menu --click btnToBattle --click scnb_Marrowgate_1";

struct WayIn : InHangar {
    void Configure(std::string_view json) { server.Configure(engine::Json::Parse(json)); }
    static bool IsMapLoading() { return *SceneLoader::PreviousScene == "scnb_Marrowgate_1"; }
    static BattleInventory::Slots Slots() { return *BattleInventory::battleInventoryList; }
    BattleInventory::Slots StoredSlots() {
        BattleInventory::LoadInventory(Profile());
        return Slots();
    }
    void Store(const BattleInventory::Slots& slots) {
        *BattleInventory::battleInventoryList = slots;
        BattleInventory::SaveInventory(Profile());
    }
};

TEST_F(WayIn, ANewPlayersFirstClickLeadsStraightIntoTheFirstMap) {
    Configure(R"({"newProfile": {"EULA": true}})");
    Take("--until menu --click btnToBattle");
    RunUntil(IsMapLoading, 5);
    EXPECT_TRUE(PrefsExtensions::GetBool("DidFirstBattlePlayed"));
}

TEST_F(WayIn, WithoutAnOpenMapTheFirstClickShowsTheLocks) {
    Configure(R"({"newProfile": {"EULA": true}, "options": {"Maps": [{"mapId": 701, "mapLevel": 2, "isEnabled": true},
        {"mapId": 702, "mapLevel": 1, "isEnabled": false}, {"mapId": 1000, "mapLevel": 1, "isEnabled": true}]}})");
    Take("--until menu --click btnToBattle");
    EXPECT_THAT(Read(), AllOf(IsSupersetOf({"page: MapSelection", "text: From level 2", "text: Coming soon"}),
                              Not(Contains("button: scnb_Marrowgate_1"))));
    EXPECT_THAT(MapFramesCreator::Instance->ShownMaps(), ElementsAre(scnb_Marrowgate_1, scnb_Marrowgate_2));
    EXPECT_FALSE(PrefsExtensions::GetBool("DidFirstBattlePlayed"));

    Profile().SetExperience(600);
    EXPECT_THAT(Read(), Contains("button: scnb_Marrowgate_1"));
}

TEST_F(WayIn, ThePicturesOfTheMapsAreLoadedWithTheirPage) {
    Veteran().Play("menu");
    const auto hasPicture = [] {
        const MapSelector& frame = *MapFramesCreator::GetMapItemById(scnb_Marrowgate_1);
        return bool(frame.Owner().Below("face/picture/mapPreview")->Get<ui::Sprite>()->Image());
    };
    Run(1);
    EXPECT_FALSE(hasPicture());
    Take("--click btnToBattle");
    RunUntil(hasPicture, 5);
}

TEST_F(WayIn, TheChosenMapIsStillChosenWhenThePageOpensAgain) {
    const auto isChosen = [](MapId map) {
        return MapFramesCreator::GetMapItemById(map)->Owner().Below("sprIsOn")->IsActive();
    };
    Veteran().Take("--until menu --click btnToBattle --click scnb_Marrowgate_3 --click scnb_Marrowgate_3");
    EXPECT_EQ(Page(), "ConsumablesPage");
    for (const char* way : {"--click btnBack", "--click btnBack --click btnToBattle"}) {
        Take(way);
        EXPECT_TRUE(isChosen(scnb_Marrowgate_3)) << way;
        EXPECT_FALSE(isChosen(scnb_Marrowgate_1)) << way;
    }
    Take("--click scnb_Marrowgate_5 --click btnBack --click btnToBattle");
    EXPECT_TRUE(isChosen(scnb_Marrowgate_5)) << "picked, but not gone on with";
}

TEST_F(WayIn, TheMapInTheMiddleHasANeighbourOnEachSide) {
    Veteran().Take("--until menu --click btnToBattle");
    const std::vector<MapId> maps = MapFramesCreator::Instance->ShownMaps();
    const MapId last = maps.at(maps.size() - 2);  // the list ends with random_map
    using Neighbours = std::pair<MapId, MapId>;
    for (const auto& [steps, neighbours] : std::initializer_list<std::pair<const char*, Neighbours>>{
             {"", {random_map, scnb_Marrowgate_2}},
             {"--click random_map", {last, scnb_Marrowgate_1}},
             {"--click scnb_Marrowgate_5", {scnb_Marrowgate_4, scnb_Marrowgate_6}}}) {
        Take(steps);
        const auto middleOf = [](MapId map) {
            return ui::RectOf(MapFramesCreator::GetMapItemById(map)->Owner()).Middle().x;
        };
        EXPECT_THAT(middleOf(neighbours.first), AllOf(Gt(-960), Lt(-400))) << steps;
        EXPECT_THAT(middleOf(neighbours.second), AllOf(Gt(400), Lt(960))) << steps;
    }
    Take("--click scnb_Marrowgate_1 --wait 1");
    const ui::Rect next = ui::RectOf(MapFramesCreator::GetMapItemById(scnb_Marrowgate_3)->Owner());
    EXPECT_THAT(next.min.x, Lt(900)) << "the edge of a map shows that there are more";
}

TEST_F(WayIn, OnlyAMapInTheMiddleOffersToGoOn) {
    Veteran().Take("--until menu --click btnToBattle --wait 1");
    const engine::SceneObject& offer = *MapFramesCreator::GetMapItemById(scnb_Marrowgate_1)->Owner().Below("sprIsOn");
    EXPECT_TRUE(offer.IsActive());
    engine::Input& input = engine::Input::Current();
    input.ReportMouse(engine::Screen::Current().ToPixels({0, -120}));
    input.ReportAxis(engine::Axis::MouseWheel, -2);
    RunFrames(3);
    EXPECT_FALSE(offer.IsActive());
    Take("--click scnb_Marrowgate_1 --wait 1");
    EXPECT_TRUE(offer.IsActive());
    EXPECT_EQ(Page(), "MapSelection");
}

TEST_F(WayIn, ADoubleClickMeansOneMapWhetherItSlidesOrNot) {
    Veteran().Take("--until menu --click btnToBattle --wait 1");
    engine::Input& input = engine::Input::Current();
    const auto frameOf = [](MapId map) { return ui::RectOf(MapFramesCreator::GetMapItemById(map)->Owner()).Middle(); };
    const auto clickTwiceOn = [&](const glm::vec2& place, double pause) {
        for (int click = 0; click < 2; ++click) {
            input.ReportFinger(1, engine::Touch::Phase::Began, engine::Screen::Current().ToPixels(place));
            input.ReportFinger(1, engine::Touch::Phase::Ended, engine::Screen::Current().ToPixels(place));
            Run(pause);
        }
        Run(.5);
        return std::pair(Page(), Profile().lastMapId);
    };
    input.ReportMouse({1, 1});  // it rests beside the touch screen
    const auto chosen = [](MapId map) { return std::pair(std::string("ConsumablesPage"), int(map)); };
    EXPECT_EQ(clickTwiceOn(frameOf(scnb_Marrowgate_2), .1), chosen(scnb_Marrowgate_2)) << "while it slides";
    Take("--click btnBack --wait 1");
    EXPECT_EQ(clickTwiceOn(frameOf(scnb_Marrowgate_3), .32), chosen(scnb_Marrowgate_3)) << "another lies there now";
    Take("--click btnBack --wait 1");

    const glm::vec2 place = frameOf(scnb_Marrowgate_4);
    input.ReportMouse(engine::Screen::Current().ToPixels(place));
    RunFrames(2);
    for (int click = 0; click < 2; ++click) Take("--hold Mouse0 0.1 --wait 1");
    EXPECT_EQ(Page(), "MapSelection") << "who waits sees that another lies there, and brings that to the middle";
    EXPECT_NE(frameOf(scnb_Marrowgate_4).x, 0);
}

TEST_F(WayIn, AMapWhoseWayToTheMiddleTheWheelHasCutOpensNoPageLater) {
    Veteran().Take("--until menu --click btnToBattle --wait 1");
    engine::Input& input = engine::Input::Current();
    auto& interface = Get<ui::Interface>();
    const float y = Find("scnb_Marrowgate_1").WorldPosition().y;
    const auto click = [&](float x) {
        input.ReportMouse(engine::Screen::Current().ToPixels({x, y}));
        Run(.6);
        for (const bool isHeld : {true, false}) input.ReportKey(engine::Key::MouseLeft, isHeld);
        Run(.04);
    };
    click(interface.Size().x / 2 - 30);
    input.ReportAxis(engine::Axis::MouseWheel, 1);
    Run(.4);
    float gap = 0;  // between two maps
    while (!dynamic_cast<ui::ScrollArea*>(interface.Find({gap, y}))) gap += 4;
    click(gap);
    auto& strip = *Find("scnb_Marrowgate_1").GetAbove<ui::ScrollArea>();
    for (float value = 0; value < 1; value += .004f) strip.SetValue(value), RunFrames();
    EXPECT_EQ(GUIPager::ActivePageName(), "MapSelection");
}

TEST_F(WayIn, TheRowOfMapsHasNoEnd) {
    Veteran().Take("--until menu --click btnToBattle --wait 1");
    engine::Input& input = engine::Input::Current();
    const glm::vec2 aside = engine::Screen::Current().ToPixels(ui::RectOf(Find("scnb_Marrowgate_2")).Middle());
    for (const auto phase : {engine::Touch::Phase::Began, engine::Touch::Phase::Ended})
        input.ReportFinger(1, phase, aside);
    RunFrames(2);  // then the wheel cuts that map's way to the middle
    input.ReportMouse(engine::Screen::Current().ToPixels({0, -120}));
    std::set<std::string> seen;
    for (const float notches : {-6.f, 6.f})
        for (int step = 0; step < 12; ++step) {
            input.ReportAxis(engine::Axis::MouseWheel, notches);
            RunFrames(3);
            std::vector<float> places;
            for (const MapId map : MapFramesCreator::Instance->ShownMaps()) {
                const engine::SceneObject& frame = MapFramesCreator::GetMapItemById(map)->Owner();
                places.push_back(ui::RectOf(frame).Middle().x);
                if (std::abs(places.back()) < 300) seen.insert(frame.Name());
            }
            EXPECT_THAT(places, AllOf(Contains(Lt(-600)), Contains(Gt(600)))) << notches << " " << step;
        }
    EXPECT_EQ(seen.size(), MapFramesCreator::Instance->ShownMaps().size());
    Take("--click scnb_Marrowgate_2 --click scnb_Marrowgate_2");
    EXPECT_EQ(Page(), "ConsumablesPage");
}

TEST_F(WayIn, TheQuestsButtonOpensTheMapsEvenForANewPlayer) {
    Play("menu");
    Click("btnQuestsOk");
    EXPECT_EQ(Page(), "MapSelection");
}

TEST_F(WayIn, AFrameIsCentredFirstAndTheRandomMapCostsItsOwnFuel) {
    Veteran();
    Configure(R"({"newProfile": {"Fuel": 1.5}, "options": {"Maps": [
        {"mapId": 701, "mapLevel": 1, "fuelRequired": 1, "isEnabled": true},
        {"mapId": 1000, "mapLevel": 1, "fuelRequired": 3, "isEnabled": true},
        {"mapId": 702, "mapLevel": 30, "fuelRequired": 1, "isEnabled": true}], "HangarController": {"refuellingTime": 2000000000}}})");
    Take("--until menu --click btnToBattle --click btnTeam --click random_map");
    EXPECT_EQ(Page(), "MapSelection");
    EXPECT_TRUE(Get<Novaru::ProjectLayer::ProjectData>().IsTeamMode());

    const auto& voices = Heard<VoiceRequiredMessage>();
    Take("--click random_map --click btnToBattle");
    EXPECT_EQ(Profile().lastMapId, 1000);
    EXPECT_EQ(voices.back().VoiceEventId, 33);
    EXPECT_THAT(Read(), Contains("page: RefillGasTank"));
}

TEST_F(WayIn, ASlowDoubleClickOnAMapBuysNoSupplies) {
    Veteran().Take("--until menu --click btnToBattle --wait 2");
    const glm::vec2 place = glm::vec2(Find("scnb_Marrowgate_1").WorldPosition()) + glm::vec2(160, 0);
    const auto money = [this] { return std::pair(Profile().Gold(), Profile().Silver()); };
    const auto before = money();
    for (int click = 0; click < 2; ++click) {
        Get<ui::Interface>().Press(0, place);
        Get<ui::Interface>().Release(0);
        Run(.6);
    }
    EXPECT_EQ(Page(), "ConsumablesPage");
    Run(1);
    EXPECT_EQ(money(), before);
}

TEST_F(WayIn, OnlyMapsOfThisBuildAreDrawn) {
    Veteran();
    Configure(R"({"options": {"Maps": [{"mapId": 801, "mapLevel": 1, "isEnabled": true},
        {"mapId": 701, "mapLevel": 1, "isEnabled": true}, {"mapId": 702, "mapLevel": 1, "isEnabled": true},
        {"mapId": 1000, "mapLevel": 1, "isEnabled": true}]}})");
    Play("menu");
    EXPECT_THAT(MapFramesCreator::Instance->AvailableMaps(), ElementsAre(scnb_Marrowgate_1, scnb_Marrowgate_2));
}

TEST_F(WayIn, SlotsAreFilledEmptiedAndRemembered) {
    Veteran().Take("--until menu");
    Store({-1, 4, 77});
    EXPECT_THAT(StoredSlots(), ElementsAre(-1, 4, -1));
    Take("--click btnToBattle --click scnb_Marrowgate_1");

    Take("--click Consumable_1 --click Consumable_7 --click Consumable_2");
    EXPECT_THAT(Read(), Contains("text: All three slots are taken."));
    Take("--click Slot_1 --click Consumable_2 --click Consumable_1");
    EXPECT_THAT(Slots(), ElementsAre(-1, 2, 7));
    const auto counts = BattleInventory::GetBattleInventoryDic(Get<GameData>(), Profile());
    EXPECT_EQ(std::tuple(counts.size(), counts.at(2), counts.at(7)), std::tuple(2uz, 5, 2));

    ++Profile().profileId;
    EXPECT_THAT(StoredSlots(), Each(-1)) << "another account";
    --Profile().profileId;
    EXPECT_THAT(StoredSlots(), ElementsAre(-1, 2, 7));
}

TEST_F(WayIn, WhatAPrizeBringsIsPackedAtOnceAsFarAsThereAreFreeSlots) {
    Veteran();
    Configure(R"({"newProfile": {"Consumables": {"1": {"id": 1, "count": 0}}}})");
    Play("menu");
    Store({-1, 1, -1});
    EXPECT_THAT(StoredSlots(), Each(-1));
    const auto own = [this](const std::vector<std::pair<int, int>>& counts) {
        engine::Json consumables = engine::Json::Object();
        for (const auto& [id, count] : counts)
            consumables.Set(std::to_string(id), engine::Json::Object({{"id", id}, {"count", count}}));
        Profile().ApplyProfileChanges(engine::Json::Object({{"Consumables", consumables}}));
    };
    own({{1, 3}, {2, 20}});
    EXPECT_THAT(Slots(), ElementsAre(-1, 1, -1)) << "the medkits where they were, and no old supplies";
    own({{1, 3}, {2, 19}, {4, 1}});
    EXPECT_THAT(Slots(), ElementsAre(4, 1, -1));
    own({{1, 2}, {2, 20}, {4, 1}, {5, 1}});
    EXPECT_THAT(StoredSlots(), ElementsAre(4, 1, 2)) << "for the next start, too";
}

TEST_F(WayIn, OnlyAPurchaseThatSucceedsSoundsAndFillsASlot) {
    Veteran().Take(TO_CONSUMABLES);
    const int tries = Get<Novaru::Core::Network::ServerSystem::INetworkProcessor>().DefaultRetryCount();
    server.Script("/shop/buyConsumable",
                  backend::Fault::Refuse(Novaru::Http::Error::CONSUMABLE_NOT_FOUND).Times(tries));
    EXPECT_THAT(SoundsOf([&] { Take("--click btnBuy --wait 10"); }), Not(Contains(Sound::BuyingConsumables)));
    EXPECT_THAT(Read(), Contains(HasSubstr("12001")));
    EXPECT_THAT(Slots(), Each(-1));

    Take("--click okButton");
    server.Script("/shop/buyConsumable", backend::Fault::Drop().Times(1));
    EXPECT_THAT(SoundsOf([&] { Take("--click btnBuy --wait 10"); }), Contains(Sound::BuyingConsumables));
    EXPECT_EQ(std::tuple(Profile().Silver(), Profile().consumableInventory.at(1), Slots()[0]),
              std::tuple(4'999'100, 25, 1));
}

TEST_F(WayIn, WhatOnlyAVipMayBuyLeadsToTheVipShopAndBack) {
    server.Visit([](backend::World& world) {
        for (engine::Json& item : world.options.Edit("TanksData").Edit("consumables").EditItems())
            item.Set("isVip", true);
    });
    Veteran().Take(TO_CONSUMABLES);
    Take("--click btnBuy --click btnYes");
    EXPECT_THAT(Read(), Contains("page: VipAccountShop"));
    EXPECT_EQ(server.Count("/shop/buyConsumable"), 0);
    Take("--click btnBack");
    EXPECT_EQ(Page(), "ConsumablesPage");
}

TEST_F(WayIn, TwoEntriesAreOneAndAnAdvertisementThatNeverClosesOnlyDelaysIt) {
    FakeAds::Use(*this);
    const auto& entries = Veteran().Play("menu").Heard<WentToBattleMessage>();
    for (int click = 0; click < 2; ++click) HangarBattleEntry::Instance->EnterBattle(scnb_Marrowgate_1);
    Run(20);
    EXPECT_FALSE(IsMapLoading());
    RunUntil(IsMapLoading, 5);
    EXPECT_EQ(std::tuple(entries.size(), Profile().FuelRequired(), FakeAds::interstitials), std::tuple(1uz, 1, 1));
}

TEST_F(WayIn, ABattleThatCannotBeginSaysSoAndLeavesTheHangarUsable) {
    Veteran().Play("menu");
    HangarBattleEntry::Instance->EnterBattle(scnb_Marrowgate_1);
    const auto soldier = std::exchange(Shop::CurrentVehicle, {});
    Run(1);
    EXPECT_THAT(Read(), Contains("text: The battle could not begin. Please try again."));
    Shop::CurrentVehicle = soldier;
    Take("--click okButton");
    HangarBattleEntry::Instance->EnterBattle(scnb_Marrowgate_1);
    RunUntil(IsMapLoading, 10);
}

TEST_F(WayIn, TheBackKeyDoesNotAskToQuitOverTheBattleThatIsBeingLoaded) {
    Veteran().Play("menu");
    HangarBattleEntry::Instance->EnterBattle(scnb_Marrowgate_1);
    Run(0.5);
    engine::Input::Current().Player().Tap("Back");
    Run(0.1);
    EXPECT_FALSE(IsMapLoading() || Novaru::MessageBox::MessageBox::IsShown());
}

}  // namespace
