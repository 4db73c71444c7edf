#include "Aim.h"
#include "backend/LocalServer.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/status/GameStage.h"
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/features/ads/ThirdPartyAdsService.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/config/GameData.h"

namespace {

constexpr double FRAME = 0.02;

/// A veteran's hangar, whose soldier waits for a module that a video can deliver.
struct AwaitedModule : Bench {
    AwaitedModule() {
        settings.LayOver(server.ClientSettings());
        settings.LayOver(resources.ReadJson("server/veteran.json"));
        server.Configure(settings["server"]);
        InstallProject();
        services.Start();
        LoadFirstScene();
        while (!GameStage::Find("menu")->IsReached() || !HasVideo()) loop.RunFrameAhead(FRAME);
        VehicleUpgrades& upgrades = Shop::CurrentVehicle->Upgrades();
        upgrades.awaitedModule = Novaru::Core::UnitsData::Common::ModuleType::Armor;
        upgrades.moduleReadyTime = GameTimeStamp{GameData::CurrentTimeStamp().seconds + 600};
    }
    bool HasVideo() const {
        using namespace Novaru::Core::Enums;
        const auto service =
            services.Get<ThirdPartyAdsManager>().GetServiceByGamePlacementID(GamePlacementID::ModuleDelivery);
        return service && service->HasAdContentForGamePlacement(GamePlacementID::ModuleDelivery, AdsType::Rewarded);
    }

    backend::LocalServer server{DataFolder()};
};

/// A frame of the hangar with a thousand watches over the delivery; the game has one.
void FrameOf1000DeliveryWatches(benchmark::State& state) {
    AwaitedModule game;
    for (int count = 1; count < 1000; ++count) game.scenes.Root().Load("watch: RewardedVideoController");
    for (int frame = 0; frame < 5; ++frame) game.loop.RunFrameAhead(0);
    int offers = 0;
    game.scenes.Services()
        .Get<Novaru::Exchange::IMessageBrokerHangar>()
        .Receive<Novaru::Hangar::Messages::FromRewardedVideoControllerMessage>()
        .Subscribe(engine::On([&offers](const auto& message) { offers += message.HasContent; }));
    game.loop.RunFrameAhead(0);
    if (offers != 1000) state.SkipWithError("not every watch offers the video");
    for (auto _ : state) game.loop.RunFrameAhead(0);
}
AIM(FrameOf1000DeliveryWatches, Under, 5);

}  // namespace
