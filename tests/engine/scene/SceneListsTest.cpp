#include "support/Stage.h"

namespace {
/// A shelf of boxes of things, for lists of references and of records.
class Shelf : public engine::Component {
public:
    struct Thing {
        engine::Ref<engine::SceneObject> object;
        int count = 1;
    };
    struct Box {
        std::string name;
        std::vector<Thing> things;
    };
    std::vector<engine::Ref<engine::SceneObject>> lamps;
    std::vector<Box> boxes;
};
}  // namespace

RECORD(Shelf::Thing, object, count);
RECORD(Shelf::Box, name, things);
COMPONENT(Shelf, lamps, boxes);

TEST(SceneText, FillsListsAndCopiesPointIntoTheCopy) {
    Stage stage;
    auto& model = stage.Load(R"(
shelf: Shelf lamps=c,group/*
  + boxes name=empty
  + boxes name=full
    + things object=a
    + things object=b count=3
  group
    a
    b
  c)");
    auto& copy = model.CopyTo(*model.Parent());
    auto& shelf = *copy.Get<Shelf>();
    EXPECT_THAT(shelf.lamps, testing::ElementsAre(copy.Below("c"), copy.Below("a"), copy.Below("b")));
    ASSERT_EQ(shelf.boxes.size(), 2u);
    EXPECT_EQ(shelf.boxes[1].name, "full");
    EXPECT_THAT(shelf.boxes[1].things,
                testing::ElementsAre(testing::FieldsAre(copy.Below("a"), 1), testing::FieldsAre(copy.Below("b"), 3)));

    const std::pair<std::string_view, std::string_view> REFUSALS[] = {
        {"a: Shelf lamps=a,b", "line 1: a: Shelf.lamps finds nobody fitting at \"b\""},
        {"a: Shelf\n  + crates", "line 2: a: there is no list crates"},
        {"a: Shelf\n  + boxes weight=2", "line 2: a: boxes has no field weight"},
        {"a: Shelf\n  + boxes\n    + things count=x", "line 3: a: Shelf.boxes.0.things.0.count cannot be \"x\""},
        {"a: Shelf\n  + boxes\n    + things", "Shelf.boxes.0.things.0.object finds nobody"},
    };
    for (auto [text, refusal] : REFUSALS)
        EXPECT_THAT([&] { stage.Load(text); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(refusal)));
}
