#include "VeteranInMenu.h"
#include "engine/interface/Ui.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/store/StoreSheet.h"

namespace {

/// A veteran's game with the store's sheet open.
struct AtTheSheet : VeteranInMenu {
    engine::Task<bool> purchase = IapManager::Instance->BuyProductId("novaru.550_gold");
};

/// From a run's first "Pay" to the new balance, in real time at 50 frames a second.
void BankFirstPurchase(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    for (auto _ : state) {
        AtTheSheet game;
        for (int frame = 0; frame < 60; ++frame)
            game.loop.RunFrameAhead(FRAME);  // the hangar first sends its own requests
        const int gold = ProfileInfo::Instance->Gold();
        const auto start = Clock::now();
        platform::StoreSheet::Instance->Owner().Below<ui::TouchItem>("btnStorePay").Click();
        while (ProfileInfo::Instance->Gold() == gold) {
            std::this_thread::sleep_for(std::chrono::duration<double>(FRAME));
            game.loop.RunFrame(FRAME);
        }
        state.SetIterationTime(std::chrono::duration<double>(Clock::now() - start).count());
    }
}

BENCHMARK(BankFirstPurchase)->UseManualTime()->Iterations(3);
const bool HAS_AIM = (Aim::Under("BankFirstPurchase", 300), true);

}  // namespace
