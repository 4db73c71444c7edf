#include "platform/store/PaidPurchases.h"

#include "support/Fuzz.h"

using namespace platform;

constexpr auto ONE_DAMAGED = R"([{"id":7},{"id":"a","product":"gold","state":"PAID","token":"t"}])";

TEST(PaidPurchases, ADamagedRecordCostsNoOther) {
    const std::vector<BillingPurchase> purchases = PaidPurchases::Parse(ONE_DAMAGED);
    ASSERT_EQ(purchases.size(), 1u);
    EXPECT_EQ(purchases[0].purchaseToken, "t");
}

FUZZ(PaidPurchases, Parse, ONE_DAMAGED) {
    for (const BillingPurchase& purchase : PaidPurchases::Parse(input)) EXPECT_TRUE(purchase.state);
}
