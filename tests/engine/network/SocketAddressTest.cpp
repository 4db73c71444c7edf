#include "engine/network/SocketAddress.h"

#include <gtest/gtest.h>

TEST(SocketAddress, CountsAnIPv4AddressAndTheFirstHalfOfAnIPv6AddressAsOneSender) {
    const std::pair<const char*, const char*> cases[] = {{"192.0.2.7", "192.0.2.7"},
                                                         {"[::ffff:192.0.2.7]", "192.0.2.7"},
                                                         {"[2001:db8:1:2:3:4:5:6]", "2001:db8:1:2::"},
                                                         {"2001:db8:1:2:ffff::1", "2001:db8:1:2::"},
                                                         {"fe80::1%eth0", "fe80::"},
                                                         {"", ""}};
    for (const auto& [address, network] : cases) EXPECT_EQ(engine::NetworkOf(address), network) << address;
}
