#include "game/features/hangar/shops/Checkout.h"

#include "InShop.h"
#include "game/features/hangar/shops/boxes/HangarBuyingBox.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/WaitingIndicatorBase.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"

using backend::Fault;

TEST_F(InShop, OrdersKeepTheHangarBusyAndTheButtonWaitingUntilEachIsAnswered) {
    Open();
    Take("--click btnVehicle_2");
    auto& checkout = Get<Checkout>();
    ActivatedUpDownButton& button = *MenuController::CurrentActionBox()->BtnBuy();
    server.Script("/shop/buyDecal", Fault::Delay(2));
    auto installation = checkout.Place({.path = "/shop/installTank", .fields = {{"tankId", 1}}, .button = &button});
    auto weapon =
        checkout.Place({.path = "/shop/buyDecal", .fields = {{"tankId", 1}, {"decalId", 1}}, .isQuiet = true});
    EXPECT_TRUE(checkout.IsBusy() && NovaruSplashScreen::Instance->WaitingIndicator()->IsShowed());
    EXPECT_FALSE(button.Activated());
    EXPECT_TRUE(Await(std::move(installation)));
    EXPECT_FALSE(NovaruSplashScreen::Instance->WaitingIndicator()->IsShowed());
    EXPECT_TRUE(button.Activated() && checkout.IsBusy());
    EXPECT_TRUE(Await(std::move(weapon)));
    EXPECT_FALSE(checkout.IsBusy());
}
