#include <random>

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "support/Stage.h"

namespace {
/// Writes down what it hears.
class Ear : public engine::Component {
public:
    void HearDown(ui::TouchItem::Sender item) { engine::LogLine(item->Name() + " down"); }
    void HearUp(ui::TouchItem::Sender item) { engine::LogLine(item->Name() + " up"); }
    void HearClick(ui::TouchItem::Sender item) { engine::LogLine(item->Name() + " click"); }
    void HearRelease(ui::TouchItem::Sender item) { engine::LogLine(item->Name() + " release"); }
    void HearGroup(engine::Ref<ui::ToggleGroup> group) { engine::LogLine(fmt::format("group {}", group->Index())); }
    void HearScroll() { engine::LogLine("scroll"); }
    void CutText(engine::Ref<ui::TextInput> input) { input->SetText(input->Text().substr(0, 2)); }

    void Follow(ui::TouchItem& item) {
        item.onDown.Add(engine::On<&Ear::HearDown>(this));
        item.onUp.Add(engine::On<&Ear::HearUp>(this));
        item.onClick.Add(engine::On<&Ear::HearClick>(this));
        item.onRelease.Add(engine::On<&Ear::HearRelease>(this));
    }
};

constexpr const char* STRIP_OF_CELLS = R"(
page: Ear
  strip size=500,240: Gallery/Strip
    a: Cell
    b: Cell
    c: Cell
    d: Cell
    e: Cell)";

std::string TakeLog(Stage& stage) { return fmt::format("{}", fmt::join(std::exchange(stage.log, {}), ", ")); }

bool IsAt(const engine::SceneObject& object, glm::vec2 point) {
    return glm::length(glm::vec2(object.WorldPosition()) - point) < .01f;
}
}  // namespace

COMPONENT(Ear, HearClick, HearGroup, HearScroll, CutText);

TEST(Placement, FollowsTheScreenInsideTheCall) {
    Stage stage;
    auto& page = stage.Show(R"(
page: Group
  back size=140,96 at=32,-24 align=UpperLeft
  plate size=452,230 at=-32,288 align=LowerRight
    line stretch=1,0 size=-24,3 align=UpperRight)");
    auto &back = *page.Below("back"), &line = *page.Below("line");
    EXPECT_TRUE(IsAt(back, {-960 + 32 + 70, 540 - 24 - 48}));
    stage.Get<ui::Interface>().SetPixels({2400, 1080});
    EXPECT_TRUE(IsAt(back, {-1200 + 32 + 70, 540 - 24 - 48}));
    stage.Get<ui::Interface>().SetPixels({1024, 768});
    EXPECT_EQ(page.Size(), glm::vec2(1920, 1440));
    EXPECT_TRUE(IsAt(back, {-960 + 32 + 70, 720 - 24 - 48}));

    float right = ui::RectOf(line).max.x;
    line.Parent()->MoveCorners({-100, 0}, {0, 20});
    EXPECT_EQ(line.Size(), glm::vec2(528, 3));
    EXPECT_FLOAT_EQ(ui::RectOf(line).max.x, right);
    EXPECT_FLOAT_EQ(ui::RectOf(*line.Parent()).min.y, -720 + 288);
}

TEST(Placement, KeepsTheWorldOrTheLocalPlaceUnderANewParent) {
    Stage stage;
    auto& scene = stage.Load("scene\n  a at=100,50 scale=2 rotation=0,0,90\n    child at=10,0,5\n  b at=-30,0 scale=4");
    auto &child = *scene.Below("child"), &b = *scene.Below("b");
    EXPECT_TRUE(IsAt(child, {100, 70}));
    child.SetParent(b);
    EXPECT_TRUE(IsAt(child, {100, 70}));
    EXPECT_FLOAT_EQ(child.WorldPosition().z, 10);
    EXPECT_FLOAT_EQ(child.Place().scale.x, .5f);
    child.SetPosition({1, 0, 0});
    child.SetParent(*scene.Below("a"), engine::Keep::Local);
    EXPECT_TRUE(IsAt(child, {100, 52}));
    EXPECT_THROW(scene.SetParent(child), std::logic_error);
}

TEST(TextMesh, IsMeasuredInsideTheCall) {
    Stage stage;
    auto& text = *stage.Show("text: TextMesh fontSize=100 text=Бой").Get<ui::TextMesh>();
    auto& size = text.Owner().Size();
    glm::vec2 one = size;
    EXPECT_GT(one.x, 100);
    EXPECT_EQ(text.Measure("^CFF0000FFБ^C00FF00FFой"), one);  // codes take no room
    text.SetText("Бой Бой Бой");
    EXPECT_GT(size.x, 3 * one.x);

    const float whole = size.x;
    text.SetWidest(whole * .9f);  // smaller,
    EXPECT_NEAR(size.x, whole * .9f, .1f);
    EXPECT_NEAR(size.y, one.y * .9f, .1f);
    text.SetWidest(whole * .7f);  // then in two lines
    EXPECT_LT(size.x, whole * .7f);
    EXPECT_GT(size.y, one.y * 1.5f);
    text.SetWidest(one.x / 2);  // but never a cut word
    EXPECT_NEAR(size.x, one.x / 2, .1f);
    EXPECT_EQ(text.Measure("").x, 0);
    EXPECT_GT(text.Measure("\xD0").x, 0);  // half a letter
    EXPECT_EQ(ui::WithoutCodes("^C"), "^^C");
    EXPECT_EQ(text.Measure("^^"), text.Measure("^"));
}

TEST(Layout, FollowsItsChildren) {
    Stage stage;
    auto& row = stage.Show("row: Layout gap=10,5\n  a size=100,50\n  b size=100,50\n  c size=100,50");
    EXPECT_EQ(row.Size(), glm::vec2(320, 50));
    EXPECT_TRUE(IsAt(*row.Below("c"), {110, 0}));
    row.Below("b")->SetActive(false);
    EXPECT_EQ(row.Size(), glm::vec2(210, 50));
    row.Below("a")->SetSize({200, 80});
    EXPECT_TRUE(IsAt(*row.Below("c"), {105, 0}));
    row.Below("c")->SetIndex(0);
    EXPECT_TRUE(IsAt(*row.Below("c"), {-105, 0}));
    row.Below("a")->DestroyNow();
    EXPECT_EQ(row.Size(), glm::vec2(100, 50));

    auto& grid = stage.Show(
        "grid: Layout columns=3 gap=10,5\n  a size=100,50\n  b size=100,50\n  c size=100,50\n  d size=60,50 "
        "align=Left");
    EXPECT_EQ(grid.Size(), glm::vec2(320, 105));
    EXPECT_TRUE(IsAt(*grid.Below("d"), {-160 + 30, -27.5f}));
}

/// Whatever was done, and in which order: a copy, which works everything out anew, lies just the same.
TEST(Placement, IsAsIfWorkedOutAnew) {
    Stage stage;
    std::mt19937 random(7);
    auto pick = [&](std::size_t count) { return random() % count; };
    auto& root = stage.Show(R"(
root size=800,600
  row align=UpperLeft: Layout gap=10,5 widest=-20
    a size=100,50
    text: TextMesh text=Бой
    grid: Layout columns=2 gap=3,3
      b size=30,40 align=Left
      c size=50,20 scale=0.5
  plate stretch=1,0.5 size=-40,10 align=Lower
    label align=Right: TextMesh text="Сапёр подрывник" widest=-300
    d size=20,20 align=UpperRight rotation=0,0,30)");
    std::vector<engine::SceneObject*> all;
    std::function<void(engine::SceneObject&, std::vector<engine::SceneObject*>&)> collect = [&](auto& object,
                                                                                                auto& to) {
        to.push_back(&object);
        for (auto* child : object.Children()) collect(*child, to);
    };
    for (int step = 0; step < 3000; ++step) {
        all.clear();
        collect(root, all);
        auto& object = *all[1 + pick(all.size() - 1)];
        switch (pick(6)) {
            case 0: object.SetActive(!object.IsActive()); break;
            case 1: object.SetIndex(pick(4)); break;
            case 2: root.SetSize({400 + pick(800), 600}); break;
            case 3:
                if (!object.Get<ui::Layout>()) object.SetScale(glm::vec3(.5f + float(pick(3)) / 2));
                break;
            case 4:
                if (auto* text = object.Get<ui::TextMesh>()) text->SetText(std::string(pick(30), 'x') + " Бой");
                else if (!object.Get<ui::Layout>()) object.SetSize({pick(200), pick(100)});
                break;
            default:
                if (object.Parent()->Get<ui::Layout>() && object.Children().empty()) object.DestroyNow();
                if (auto* row = root.Below("row")) row->AddChild("new").SetSize({pick(100), pick(100)});
                break;
        }
        auto& copy = root.CopyTo(*root.Parent());
        std::vector<engine::SceneObject*> anew;
        all.clear();
        collect(root, all);
        collect(copy, anew);
        for (std::size_t i = 0; i < all.size(); ++i) {
            glm::vec2 size = all[i]->Size() - anew[i]->Size(),
                      place = all[i]->WorldPosition() - anew[i]->WorldPosition();
            ASSERT_LT(glm::length(size) + glm::length(place), .1f) << "step " << step << ": " << all[i]->Name();
        }
        copy.DestroyNow();
        stage.loop.RunFrame(0);
    }
}

TEST(TouchItem, IsFoundByCanvasDepthAndClipping) {
    Stage stage;
    auto& low = stage.Load(R"(
low: Canvas
  near at=0,0,-1 size=100,100: TouchItem
  far size=100,100: TouchItem
  window at=300,0 size=100,100 clips=true
    wide size=400,50: TouchItem)");
    auto& interface = stage.Get<ui::Interface>();
    auto found = [&](glm::vec2 point) {
        auto* item = interface.Find(point);
        return item ? item->Name() : "";
    };
    EXPECT_EQ(found({0, 0}), "near");
    EXPECT_EQ(found({340, 0}), "wide");
    EXPECT_EQ(found({360, 0}), "");
    stage.Load("high: Canvas order=1\n  top size=50,50: TouchItem");
    EXPECT_EQ(found({0, 0}), "top");
    EXPECT_EQ(found({30, 0}), "near");
    low.SetActive(false);
    EXPECT_EQ(found({30, 0}), "");
}

TEST(TouchItem, TellsWhatFingersDo) {
    Stage stage;
    auto& page =
        stage.Show("page: Ear\n  a size=100,100: PlainButton click=HearClick\n  b size=100,100 at=200,0: PlainButton");
    auto& ear = *page.Get<Ear>();
    auto &a = *page.Below("a"), &b = *page.Below("b");
    ear.Follow(*a.Get<ui::Button>());
    ear.Follow(*b.Get<ui::Button>());
    auto& interface = stage.Get<ui::Interface>();

    stage.Tap(a);
    EXPECT_EQ(TakeLog(stage), "a down, a up, a click, a click, a release");
    stage.Swipe(a, {200, 0});  // slid off, and lifted over another
    EXPECT_EQ(TakeLog(stage), "a down, a up, a release");
    stage.Press(1, {0, 0});
    stage.Press(2, {200, 0});  // ignored
    interface.SetEnabled(false);
    interface.Release(1);
    stage.Tap(b);
    EXPECT_EQ(TakeLog(stage), "a down, a up, a release");
    interface.SetEnabled(true);
    b.Get<ui::Button>()->SetEnabled(false);
    stage.Tap(b);
    EXPECT_EQ(TakeLog(stage), "");
    interface.AllowSeveralFingers(true);
    b.Get<ui::Button>()->SetEnabled(true);
    stage.Press(1, {0, 0});
    stage.Press(2, {200, 0});
    a.SetActive(false);
    interface.Release(2);
    interface.Release(1);
    EXPECT_EQ(TakeLog(stage), "a down, b down, a up, a release, b up, b click, b release");
}

TEST(TouchItem, TakesNoPressThatWasMeantForWhatLayThereBefore) {
    Stage stage;
    auto& pages = stage.Show(R"(
pages
  sell size=300,100: MainButton
  box size=200,80: MainButton
  fire size=100,100 at=400,0: TouchItem guard=Off)");
    auto& interface = stage.Get<ui::Interface>();
    auto &sell = pages.Below<ui::TouchItem>("sell"), &box = pages.Below<ui::TouchItem>("box");
    int boxes = 0, sales = 0, shots = 0;
    box.onClick.Add(engine::On([&] { ++boxes, box.Owner().SetActive(false); }));
    sell.onClick.Add(engine::On([&] { ++sales; }));
    pages.Below<ui::TouchItem>("fire").onClick.Add(engine::On([&] { ++shots; }));
    const auto tapAfter = [&](double seconds, const glm::vec2& point) {
        stage.Run(seconds);
        interface.Press(0, point);
        interface.Release(0);
        return std::array{boxes, sales, shots};
    };
    using Counts = std::array<int, 3>;
    EXPECT_EQ(tapAfter(.1, {0, 0}), (Counts{0, 0, 0})) << "it has just come to the screen";
    EXPECT_EQ(tapAfter(0, {400, 0}), (Counts{0, 0, 1})) << "what one fights with answers at once";
    EXPECT_EQ(tapAfter(.3, {0, 0}), (Counts{1, 0, 1}));
    for (const double seconds : {.4, .3, .3})
        EXPECT_EQ(tapAfter(seconds, {0, 0}), (Counts{1, 0, 1})) << "a double click, or one who clicks on";
    EXPECT_EQ(tapAfter(.5, {0, 0}), (Counts{1, 1, 1}));

    const auto showAnew = [&] {
        for (const bool isShown : {false, true}) sell.Owner().SetActive(isShown);
    };
    tapAfter(.1, {400, 0});
    showAnew();
    EXPECT_EQ(tapAfter(.2, {0, 0}), (Counts{1, 2, 2})) << "he has called it, and knows where it comes";
    stage.Run(.5);
    showAnew();
    EXPECT_EQ(tapAfter(.2, {0, 0}), (Counts{1, 2, 2})) << "it came by itself, and nobody has seen it yet";
    EXPECT_EQ(tapAfter(.2, {0, 0}), (Counts{1, 3, 2}));
}

TEST(TouchItem, TakesNoSecondHalfOfADoubleClickThatHasDestroyedWhatCoveredIt) {
    Stage stage;
    auto& pages = stage.Show(R"(
pages
  sell size=300,100: MainButton
  sheet
    pay size=300,100: MainButton)");
    auto& interface = stage.Get<ui::Interface>();
    int sales = 0;
    pages.Below<ui::TouchItem>("sell").onClick.Add(engine::On([&] { ++sales; }));
    pages.Below<ui::TouchItem>("pay").onClick.Add(engine::On([&] { pages.Below("sheet")->Destroy(); }));
    for (const double seconds : {1., .2, .3}) {
        stage.Run(seconds);
        interface.Press(0, {0, 0});
        interface.Release(0);
    }
    EXPECT_EQ(pages.Below("sheet"), nullptr);
    EXPECT_EQ(sales, 0);
}

TEST(TouchItem, ThatCostsSomethingTakesNoPressOfAHandThatGoesOn) {
    Stage stage;
    auto& buy = stage.Show("buy size=300,100 active=false: MainButton guard=Strict");
    auto& interface = stage.Get<ui::Interface>();
    int purchases = 0;
    buy.Get<ui::TouchItem>()->onClick.Add(engine::On([&] { ++purchases; }));
    const auto tapAfter = [&](double seconds) {
        stage.Run(seconds);
        interface.Press(0, {0, 0});
        interface.Release(0);
        return purchases;
    };
    tapAfter(1);
    buy.SetActive(true);
    for (int press = 0; press < 7; ++press) EXPECT_EQ(tapAfter(.3), 0) << "he has begun before it was there";
    EXPECT_EQ(tapAfter(.3), 1) << "it has been there for long enough to be seen";
    buy.Get<ui::TouchItem>()->SetEnabled(false);  // while the sale is under way
    stage.Run(.1);
    buy.Get<ui::TouchItem>()->SetEnabled(true);
    EXPECT_EQ(tapAfter(.1), 1) << "a double click buys once";
    EXPECT_EQ(tapAfter(.3), 2) << "the same button as before";

    buy.SetActive(false);
    stage.Run(1);
    buy.SetActive(true);
    EXPECT_EQ(tapAfter(.2), 2) << "too early";
    EXPECT_EQ(tapAfter(.3), 2) << "he goes on";
    EXPECT_EQ(tapAfter(.45), 3) << "he has rested";

    buy.Get<ui::TouchItem>()->Guard();  // now it sells something else
    for (int press = 0; press < 10; ++press) EXPECT_EQ(tapAfter(.3), 3) << "he has bought what he wanted";
    EXPECT_EQ(tapAfter(.45), 4) << "he has rested";
}

TEST(ScrollArea, AFingerThatStopsItPressesNothing) {
    Stage stage;
    auto& page = stage.Show(STRIP_OF_CELLS);
    auto& area = *page.Below("strip")->Get<ui::ScrollArea>();
    auto& interface = stage.Get<ui::Interface>();
    stage.Swipe(*page.Below("b"), {-200, 0});
    stage.RunFrames(2);
    ASSERT_TRUE(area.IsSwiping());
    const auto tap = [&] {
        ui::TouchItem* cell = interface.Find({0, 0});
        interface.Press(0, {0, 0});
        interface.Release(0);
        return dynamic_cast<ui::Toggle&>(*cell).IsOn();
    };
    EXPECT_FALSE(tap());
    stage.RunFrames(2);
    EXPECT_FALSE(area.IsSwiping());
    EXPECT_TRUE(tap());

    area.GlideTo(0, .2f);
    stage.RunFrames(2);
    tap();
    stage.Run(.3);
    EXPECT_EQ(area.Value(), 0) << "a tap does not keep it from its target";

    area.SetValue(.95f);
    stage.Swipe(*page.Below("d"), {-200, 0});
    stage.Run(.1);
    ASSERT_FALSE(area.IsSwiping());
    EXPECT_FALSE(tap()) << "it has run into its end too short a time ago to be seen";
    EXPECT_TRUE(tap());
}

TEST(ScrollArea, WhatItMovesUnderTheHandByItselfTakesNoPressAtFirst) {
    Stage stage;
    auto& page = stage.Show(STRIP_OF_CELLS);
    auto& area = *page.Below("strip")->Get<ui::ScrollArea>();
    int clicks = 0;
    for (auto* cell : area.Content().Children()) cell->Get<ui::Toggle>()->onClick.Add(engine::On([&] { ++clicks; }));
    engine::Input& input = engine::Input::Current();
    const auto moveTo = [&](float x) { input.ReportMouse(engine::Screen::Current().ToPixels({x, 0})); };
    const auto takesClick = [&] {
        const int before = clicks;
        for (const bool isHeld : {true, false}) input.ReportKey(engine::Key::MouseLeft, isHeld);
        stage.RunFrames(2);
        return clicks > before;
    };
    moveTo(0);
    stage.Run(1);
    EXPECT_TRUE(takesClick());
    area.GlideTo(1, .2f);
    for (const double pause : {.1, .2, .3}) {
        stage.Run(pause);
        EXPECT_FALSE(takesClick()) << "another lies there than the one that he has begun to press";
    }
    stage.Run(.45);
    EXPECT_TRUE(takesClick());

    stage.Run(.45);
    area.GlideTo(0, .4f);
    stage.Run(.1);
    moveTo(-200);
    stage.Run(.35);
    EXPECT_TRUE(takesClick()) << "he has seen it glide, and moved his hand to another";

    stage.Run(.45);
    area.Content().Child("a")->DestroyNow();
    stage.RunFrames();
    moveTo(0);
    EXPECT_FALSE(takesClick()) << "his hand was on its way when the others moved up";

    stage.Run(.45);
    input.ReportAxis(engine::Axis::MouseWheel, 3);
    stage.RunFrames(2);
    EXPECT_TRUE(takesClick()) << "he has scrolled himself";
}

TEST(TextInput, CallsAnOnScreenKeyboardForATapOnly) {
    Stage stage;
    auto& page = stage.Show("page\n  name at=0,200: TextField, DefaultField");
    auto& interface = stage.Get<ui::Interface>();
    interface.Type("A");
    EXPECT_TRUE(interface.IsTyping() && !interface.TappedField());
    interface.Press(0, {500, 0});
    interface.Release(0);
    for (int taps : {1, 2}) {
        stage.Tap(*page.Below("name"));
        ASSERT_TRUE(interface.TappedField());
        EXPECT_EQ(interface.TappedField()->Middle(), glm::vec2(0, 200));
        EXPECT_EQ(interface.FieldTaps(), taps) << "the second brings it back";
    }
}

TEST(ToggleGroup, RaisesOnlyWhatChanges) {
    Stage stage;
    auto& page = stage.Show(
        "page: Ear\n  tabs: Layout, ToggleGroup index=1 change=HearGroup\n    a: Tab\n    b: Tab\n    c: Tab");
    auto& group = *page.Below("tabs")->Get<ui::ToggleGroup>();
    auto isOn = [&] {
        std::string all;
        for (auto* toggle : group.Toggles()) all += toggle->IsOn() ? '1' : '0';
        return all;
    };
    EXPECT_EQ(isOn(), "010");
    stage.Tap(*page.Below("c"));
    EXPECT_EQ(isOn(), "001");
    stage.Tap(*page.Below("c"));
    group.SetIndex(2);
    group.SetIndex(0);
    EXPECT_EQ(TakeLog(stage), "group 2, group 0");
}

TEST(ScrollArea, FollowsFingersAndItsContent) {
    Stage stage;
    auto& page = stage.Show(STRIP_OF_CELLS);
    auto& area = *page.Below("strip")->Get<ui::ScrollArea>();
    auto &a = *page.Below("a"), &group = area.Content();
    area.onScroll.Add(engine::On<&Ear::HearScroll>(page.Get<Ear>()));
    EXPECT_EQ(area.ContentLength(), 5 * 200 + 4 * 16);
    EXPECT_EQ(area.MeasuredLength(), area.ContentLength());
    EXPECT_TRUE(IsAt(a, {-150, 0}));

    area.SetValue(1);
    area.SetValue(1);
    EXPECT_EQ(TakeLog(stage), "scroll");
    EXPECT_TRUE(IsAt(*page.Below("e"), {150, 0}));
    page.Below("e")->SetActive(false);
    EXPECT_TRUE(IsAt(*page.Below("d"), {150, 0}));
    area.SetValue(0);

    stage.Swipe(a, {-200, 0});
    EXPECT_EQ(group.Get<ui::ToggleGroup>()->Index(), -1);  // no click
    EXPECT_TRUE(area.IsSwiping());
    float moved = area.Value();
    EXPECT_NEAR(moved, 200 / (848 - 500.f), .01f);
    stage.Run(3);
    EXPECT_GT(area.Value(), moved);  // it rolls out
    EXPECT_FALSE(area.IsSwiping());
}

TEST(ScrollArea, TakesWhatCodePlaces) {
    Stage stage;
    auto& area = *stage.Show("area size=500,240: ScrollArea\n  content\n    item size=100,100").Get<ui::ScrollArea>();
    auto& item = *area.Content().Below("item");
    item.SetPosition({290, 0, 0});
    area.SetContentLength(900);
    EXPECT_TRUE(IsAt(item, {-250 + 290, 0}));
    area.SetValue(.5f);
    EXPECT_TRUE(IsAt(item, {-250 + 290 - 200, 0}));
    area.SetContentLength(100);
    EXPECT_TRUE(IsAt(item, {-250 + 290, 0}));
    EXPECT_EQ(area.MeasuredLength(), 0);  // nothing to be seen
}

TEST(Slider, IsTheBarOfAnArea) {
    Stage stage;
    auto& page = stage.Show(R"(
page: Group
  list size=100,200: List
    a size=100,396
    b size=100,396
  bar size=12,200: ScrollBar area=list)");
    auto& area = *page.Below("list")->Get<ui::ScrollArea>();
    auto& thumb = *page.Below("thumb");
    EXPECT_EQ(thumb.Size().y, 50);  // 200 of 800 can be seen
    area.SetValue(1);
    EXPECT_TRUE(IsAt(thumb, {0, -75}));
    stage.Swipe(thumb, {0, 75});
    EXPECT_NEAR(area.Value(), .5f, .01f);
    page.Below("b")->SetActive(false);
    EXPECT_NEAR(thumb.Size().y, 200 * 200 / 396., .01);
}

TEST(TextInput, TakesKeysAndItsHandlerMayRewrite) {
    Stage stage;
    auto& page = stage.Show("page: Ear\n  name: TextField longest=4 text=Имя");
    auto& input = *page.Below("name")->Get<ui::TextInput>();
    auto& interface = stage.Get<ui::Interface>();
    interface.Type("x");  // it has no focus
    stage.Tap(input.Owner());
    interface.Type("ёж");
    EXPECT_EQ(input.Text(), "Имяё");
    interface.Edit(ui::EditKey::Backspace);
    interface.Edit(ui::EditKey::Backspace);
    EXPECT_EQ(input.Text(), "Им");
    input.onChange.Add(engine::On<&Ear::CutText>(page.Get<Ear>()));
    interface.Type("\xD1\x8F");
    EXPECT_EQ(input.Text(), "И");
}

TEST(SceneText, PartsTakeFieldsChildrenAndHandlers) {
    Stage stage;
    engine::SceneObject::DefineParts("Buy size=1,2: PlainButton text=Buy\n  badge: Badge");
    auto& page = stage.Show(
        "page: Ear\n  buy size=300,100: Buy text=\"A, b\" icon.image=gold click=HearClick\n    price: Price text=7");
    auto& content = *page.Below("buy/content");
    EXPECT_EQ(page.Below("buy")->Size(), glm::vec2(300, 100));
    EXPECT_EQ(content.Below("label")->Get<ui::TextMesh>()->Text(), "A, b");
    EXPECT_EQ(content.Below("price/number")->Get<ui::TextMesh>()->Text(), "7");
    EXPECT_EQ(content.Below("icon")->Size(), glm::vec2(64, 64));
    EXPECT_TRUE(page.Below("buy/badge"));
    const std::pair<std::string_view, std::string_view> REFUSALS[] = {
        {"a: PlainButton price=1", "line 1: a: PlainButton has no field price"},
        {"\na: PlainButton icon.image=mood", "line 2: a: Sprite.image cannot be \"mood\""},
        {"a: PlainButton click=Fly", "line 1: a: Button.click: nobody above has a method Fly"},
        {"a: Text color=mauve", "line 1: a: TextMesh.color cannot be \"mauve\""},
    };
    for (auto& [text, refusal] : REFUSALS) try {
            stage.Load(text);
            ADD_FAILURE() << text;
        } catch (const std::runtime_error& failure) {
            EXPECT_EQ(std::string(failure.what()), refusal);
        }
}

TEST(Image, IsMadeOnceForEachName) {
    const ui::ImagePointer bar = ui::Image::Named("bar24");
    ASSERT_TRUE(bar);
    EXPECT_EQ(ui::Image::Named("bar24"), bar);
    EXPECT_FALSE(ui::Image::Named(""));
}
