/*
 * Reads an entity's id from the digits that end its name: kit3_12 gives 12, while 12_kit and a
 * number too large for an int give none.
 */
#include "game/state/catalogue/items/AbstractBodyKitEntity.h"
#include "support/Stage.h"

TEST(BodyKitEntity, ItsIdIsReadFromTheEndOfItsName) {
    Stage stage;
    const std::pair<const char*, std::optional<int>> cases[] = {
        {"kit3_12", 12}, {"7", 7}, {"12_kit", {}}, {"kit_99999999999", {}}};
    for (const auto& [name, id] : cases)
        EXPECT_EQ(stage.Load(fmt::format("{}: AbstractBodyKitEntity", name)).Get<AbstractBodyKitEntity>()->ParsedId(),
                  id)
            << name;
}
