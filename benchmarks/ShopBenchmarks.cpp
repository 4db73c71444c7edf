#include "VeteranInMenu.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Screen.h"
#include "engine/window/Window.h"
#include "game/features/hangar/crews/CrewsVM.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/bodykits/PatternShop.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/ui/indicators/DeltaProgressBar.h"
#include "game/ui/pages/GUIPager.h"

namespace {
constexpr int MEDIUM = 2, SOLDIERS = 12;
constexpr double LONGEST_FRAME_MS = 33;

/// CPU time says more than real time on a busy machine.
double Milliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

/// A veteran's game at 1280 by 720, in the unit shop.
struct OpenShop : VeteranInMenu {
    OpenShop() {
        engine::Screen::Current().SetSize({1280, 720});
        engine::Quality::Current().SetLevel(MEDIUM);
        window = &services.Create<window::Window>();
        window->Open("", false);
        GUIPager::SetActivePage("VehicleShopWindow");
        for (int frame = 0; frame < 30; ++frame) DrawFrame();
    }

    /// Returns the seconds that the frame took.
    double DrawFrame() {
        const auto start = std::chrono::steady_clock::now();
        loop.RunFrameAhead(FRAME);
        window->DrawAndWait();
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    }

    window::Window* window = nullptr;
};

/// From a click on a cell until its soldier is painted and armed and the bars show him, at 50 frames a second or as
/// many as the machine manages.
void HangarShopSelection(benchmark::State& state) {
    OpenShop shop;
    double longestFrame = 0, longestOnMainThread = 0;
    for (int round = 0; auto _ : state) {
        const int unitId = ++round % SOLDIERS + 1;
        const float armor = Shop::TryGetVehicle(unitId)->Info().baseArmor;
        VehicleUpgrades& upgrades = Shop::TryGetVehicle(unitId)->Upgrades();
        upgrades.OwnedCamouflages().emplace_back(1, 1);
        upgrades.SetCamouflageId(1);
        VehicleShop::Instance->OnCellSelected(unitId);
        double seconds = 0;
        while (MenuController::Instance->armorBar->SecondaryValue != armor) {
            const double start = Milliseconds(CLOCK_THREAD_CPUTIME_ID), frame = shop.DrawFrame();
            longestOnMainThread = std::max(longestOnMainThread, Milliseconds(CLOCK_THREAD_CPUTIME_ID) - start);
            longestFrame = std::max(longestFrame, frame * 1000);
            seconds += std::max(frame, FRAME);
        }
        state.SetIterationTime(seconds);
    }
    state.SetLabel(fmt::format("longest frame {:.0f} ms ({:.0f} on the main thread) of {}: {}", longestFrame,
                               longestOnMainThread, LONGEST_FRAME_MS,
                               longestFrame < LONGEST_FRAME_MS ? "met" : "MISSED"));
}

void HangarIdleInTheShop(benchmark::State& state) {
    OpenShop shop;
    const double start = Milliseconds(CLOCK_PROCESS_CPUTIME_ID);
    for (auto _ : state) shop.DrawFrame();
    state.SetLabel(fmt::format("{:.1f} ms of CPU time on all threads",
                               (Milliseconds(CLOCK_PROCESS_CPUTIME_ID) - start) / double(state.iterations())));
}

/// Opens the three pages for gear in turn, until the first frame of each is drawn.
void HangarGearPageOpening(benchmark::State& state) {
    constexpr std::array PAGES{"PatternShop", "DecalShop", "Armory"};
    OpenShop shop;
    for (std::size_t round = 0; auto _ : state) {
        GUIPager::SetActivePage(PAGES[round++ % PAGES.size()]);
        shop.DrawFrame();
    }
}

/// From a click on a pattern to the end of the frame that shows it.
void HangarPatternTrial(benchmark::State& state) {
    constexpr int PATTERNS = 8;
    OpenShop shop;
    GUIPager::SetActivePage("PatternShop");
    for (int round = 0; auto _ : state) {
        PatternShop::Instance->OnCellSelected(++round % PATTERNS + 1);
        shop.DrawFrame();
    }
}

/// Until the frame that shows the selector and the panels is drawn.
void HangarCrewPageOpening(benchmark::State& state) {
    OpenShop shop;
    std::vector<std::size_t> components;
    for (auto _ : state) {
        GUIPager::ToMainMenu();
        shop.DrawFrame();
        const auto start = std::chrono::steady_clock::now();
        GUIPager::SetActivePage("CrewsShopWindow");
        shop.DrawFrame();
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        components.push_back(
            GUIPager::Instance->Owner().Top().GetAllBelow<engine::Component>(engine::Inactive::Too).size());
    }
    state.SetLabel(
        fmt::format("{} components after the first opening, {} after the last", components.front(), components.back()));
}

/// A selection with its panels and bars, without drawing.
void HangarCrewSelection(benchmark::State& state) {
    constexpr int CREWS = 3;
    OpenShop shop;
    GUIPager::SetActivePage("CrewsShopWindow");
    shop.DrawFrame();
    for (int round = 0; auto _ : state) Novaru::Core::Crews::Views::CrewsVM::Instance->SetCurrent(++round % CREWS + 1);
}

BENCHMARK(HangarCrewPageOpening)->UseManualTime()->Iterations(50);
BENCHMARK(HangarCrewSelection)->Iterations(300);
const bool HAVE_CREW_AIMS = (Aim::Under("HangarCrewPageOpening", 50), Aim::Under("HangarCrewSelection", 2), true);
BENCHMARK(HangarGearPageOpening)->Iterations(30);
BENCHMARK(HangarPatternTrial)->Iterations(200);
const bool HAS_GEAR_AIM = (Aim::Under("HangarGearPageOpening", 50), true);
BENCHMARK(HangarShopSelection)->UseManualTime()->Iterations(2 * SOLDIERS);
BENCHMARK(HangarIdleInTheShop)->Iterations(600);
const bool HAVE_AIMS = (Aim::Under("HangarShopSelection", 250), Aim::Under("HangarIdleInTheShop", 12), true);
}  // namespace
