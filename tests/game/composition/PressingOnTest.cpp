// A player whose hand goes on clicking at one place, whatever comes up under it. Only his first click is meant.
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/interface/controls/Clicks.h"
#include "game/composition/steps/Tapping.h"
#include "game/ui/pages/GUIPager.h"
#include "support/Game.h"

namespace {

constexpr double SECONDS = 1.5, BETWEEN_PRESSES = .2;

/// From the main menu, and each with buttons that open something.
constexpr const char* PAGES[] = {"--wait 0.1",
                                 "--click btnToBattle",
                                 "--click btnToBattle --click scnb_Marrowgate_1",
                                 "--click btnShopWindow --click btnVehicle_2",
                                 "--click btnArmory",
                                 "--click btnWeapon --click btnBodykit_2",
                                 "--click btnBank --click btnGoldMode",
                                 "--click btnStatistics",
                                 "--click btnQuests",
                                 "--click btnSettings"};
const std::set<std::string_view> EXITS{"btnToBattle"};  // out of the hangar

/// A press on it changes nothing.
bool IsBackground(const ui::TouchItem& item) {
    const bool isBackdrop = glm::all(glm::greaterThanEqual(item.Owner().Size(), ui::Interface::NATIVE_SIZE));
    return isBackdrop || dynamic_cast<const ui::ScrollArea*>(&item);
}

struct PressingOn : Game, testing::TestWithParam<double> {
    PressingOn() {
        Veteran().Take("--until menu");
        ui::onAnyClick->Add(engine::On([this](ui::TouchItem::Sender item) {
            if (IsBackground(*item)) return;
            clicked.emplace_back(item.Get(), item->Name());
            if (clicked.size() == 1) place = engine::Screen::Current().ToPixels(ui::RectOf(item->Owner()).Middle());
        }));
    }

    void Open(std::string_view steps) {
        Stage::Run(.5);
        if (steps::TryToTap("btnStoreCancel")) Stage::Run(.5);
        GUIPager::ToMainMenu();
        Take(steps);
    }

    void PressOn(std::string_view name) {
        clicked.clear();
        for (int patience = 0; clicked.empty() && patience < 100; ++patience) steps::TryToTap(name), RunFrames();
        if (clicked.empty()) return;
        for (double next = 0, time = 0; time < SECONDS; time += GetParam()) {
            for (; next <= time; next += BETWEEN_PRESSES)
                for (const auto phase : {engine::Touch::Phase::Began, engine::Touch::Phase::Ended})
                    engine::Input::Current().ReportFinger(0, phase, place);
            loop.RunFrameAhead(GetParam());
        }
    }

    std::vector<std::pair<const ui::TouchItem*, std::string>> clicked;
    glm::vec2 place{0};
};

}  // namespace

TEST_P(PressingOn, ClicksNothingThatCameUpUnderTheHand) {
    for (const char* page : PAGES) {
        Open(page);
        const std::vector<std::string> names = steps::TappableNames();
        for (const std::string& name : std::set(names.begin(), names.end())) {
            if (EXITS.contains(name)) continue;
            Open(page);
            PressOn(name);
            for (const auto& item : clicked) EXPECT_EQ(item, clicked.front()) << page << ", " << name;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, PressingOn, testing::Values(.02, .25),
                         [](const auto& info) { return info.param < .1 ? "AtFullSpeed" : "AtFourFramesASecond"; });
