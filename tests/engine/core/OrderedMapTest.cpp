#include "engine/core/OrderedMap.h"

#include <gtest/gtest.h>

TEST(OrderedMap, KeysThatWereMadeToCollideDoNot) {
    const std::string_view text = "<406XR3R0Y-c.M1&", twin = ";)M);+WJ1d_Eu6zc";
    EXPECT_EQ(std::hash<std::string_view>()(text), std::hash<std::string_view>()(twin));
    EXPECT_NE(engine::SecretHash(text), engine::SecretHash(twin));
    using Key = std::variant<std::uint8_t, std::string>;  // of the properties that players give each other
    EXPECT_NE(engine::SecretHash(Key(std::string(text))), engine::SecretHash(Key(std::string(twin))));
}
