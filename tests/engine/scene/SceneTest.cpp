#include "support/Stage.h"

namespace {
/// Writes down what happens to it.
class Writer : public engine::Component {
public:
    std::string doing;               // what it does when it wakes
    static inline std::string when;  // "a wakes": then it acts, once
    static inline void (*act)(engine::SceneObject& owner);

protected:
    void OnInjected() override { Write("injected"); }
    void OnWake() override {
        Write("wakes");
        if (doing == "hide") Owner().SetActive(false);
        if (doing == "vanish") Owner().DestroyNow();
        if (doing == "fail") throw std::runtime_error("on purpose");
    }
    void OnEnabled() override { Write("enabled"); }
    void OnStart() override { Write("starts"); }
    void OnPhysicsStep() override { Write("steps"); }
    void OnFrame() override {
        Write("frame");
        if (doing == "die") {
            Owner().DestroyNow();
            doing = "memory is still there";
        }
    }
    void OnLateFrame() override { Write("late"); }
    void OnDisabled() override { Write("disabled"); }
    void OnDestroyed() override { Write("destroyed"); }

private:
    void Write(std::string_view what) {
        auto line = fmt::format("{} {}", Name(), what);
        engine::LogLine(line);
        if (line == when) when.clear(), act(Owner());
    }
};

std::string TakeLog(Stage& stage) { return fmt::format("{}", fmt::join(std::exchange(stage.log, {}), ", ")); }

struct Button {
    engine::Ref<engine::SceneObject> label;
    int price = 0;
};
NAMED_ENUM(Colour, int, Red = 3, Green)

class Kiosk : public engine::Component {
public:
    Button buy;
    std::vector<engine::Ref<Writer>> cells;
    Colour colour = Colour::Red;
    glm::vec3 offset{};
};
class TankKiosk : public Kiosk {
public:
    engine::Ref<Kiosk> next;
    int sold = 0;
    void Sell(Colour, int count) { sold += count; }
    void Close() { sold = 0; }
};
/// Hears the bell while it is enabled, and rings it when it is switched off.
class Hearer : public engine::Component {
public:
    static inline engine::Event<> bell;
    int count = 0;

protected:
    void OnEnabled() override { WhileEnabled(bell.Add(engine::On<&Hearer::Count>(this))); }
    void OnDisabled() override { bell.Raise(); }

private:
    void Count() { ++count; }
};
class Unlisted : public engine::Component {};
class Heir : public Unlisted {};
class Needy : public engine::Component {
    engine::Inject<struct Missing, "chat"> _missing;
};
}  // namespace

COMPONENT(Writer, doing);
RECORD(Button, label, price);
COMPONENT(Kiosk, buy, cells, colour, offset);
COMPONENT(TankKiosk, next, Close);
REMOTE_CALLS(TankKiosk, Sell);
COMPONENT(Hearer);
COMPONENT(Heir);
COMPONENT(Needy);

TEST(Scene, ASubscriptionWhileEnabledEndsBeforeOnDisabled) {
    Stage stage;
    auto& hearer = *stage.Load("a: Hearer").Get<Hearer>();
    for (const bool isEnabled : {true, false, true}) {
        hearer.SetEnabled(isEnabled);
        Hearer::bell.Raise();
    }
    EXPECT_EQ(hearer.count, 2);
}

TEST(Scene, CallsComponentsInTheirOrder) {
    Stage stage;
    auto& a = stage.Load("a: Writer\n  b: Writer enabled=false\n  c active=false: Writer");
    EXPECT_EQ(TakeLog(stage), "a injected, b injected, c injected, a wakes, a enabled, b wakes");
    stage.loop.RunFrame(0.02);
    EXPECT_EQ(TakeLog(stage), "a starts, a frame, a late");
    a.Below("c")->SetActive(true);
    a.Below("b")->Get<Writer>()->SetEnabled(true);
    TakeLog(stage);
    stage.loop.RunFrame(0.02);  // in order of creation, although c was switched on first
    EXPECT_EQ(TakeLog(stage), "a steps, c starts, b starts, a frame, b frame, c frame, a late, b late, c late");
    a.SetActive(false);
    EXPECT_EQ(TakeLog(stage), "a disabled, b disabled, c disabled");
    a.DestroyNow();
    EXPECT_EQ(TakeLog(stage), "a destroyed, b destroyed, c destroyed");
}

TEST(Scene, StartsWhatAFrameHasMadeBeforeThatFrameIsDrawn) {
    Stage stage;
    stage.Load("a: Writer\n  b active=false: Writer");
    TakeLog(stage);
    Writer::when = "a frame";
    Writer::act = [](engine::SceneObject& a) { a.Child("b")->SetActive(true); };
    stage.loop.RunFrame(0.01);
    EXPECT_EQ(TakeLog(stage), "a starts, a frame, b wakes, b enabled, b starts, a late, b late");
}

TEST(Scene, GoesOnWhenACallbackHidesFailsOrDestroys) {
    Stage stage;
    auto& a =
        stage.Load("a: Writer doing=hide, Writer\nb: Writer doing=fail\nc: Writer doing=die\nd: Writer doing=vanish");
    EXPECT_EQ(std::ranges::count(stage.log, "Writer::OnWake: on purpose"), 1);
    engine::Ref<engine::SceneObject> c = a.Parent()->Below("c");
    TakeLog(stage);
    stage.loop.RunFrame(0.01);
    EXPECT_EQ(TakeLog(stage), "b starts, c starts, b frame, c frame, c disabled, c destroyed, b late");
    EXPECT_FALSE(c);
    a.SetActive(true);  // its second component wakes only now
    EXPECT_EQ(TakeLog(stage), "a enabled, a wakes, a enabled");
}

TEST(Scene, KeepsTheOrderWhateverCallbacksDo) {
    using Object = engine::SceneObject;
    struct Case {
        std::string_view text, when;
        void (*act)(Object& owner);
        void (*then)(Object& a);
        std::string_view log;
    };
    const Case CASES[] = {
        {"a: Writer", "a wakes", [](Object& a) { a.SetActive(false), a.SetActive(true), engine::LogLine("is awake"); },
         [](Object&) {}, "a injected, a wakes, is awake, a enabled"},
        {"a: Writer\n  b", "a injected", [](Object& a) { a.Below("b")->Add<Writer>(); }, [](Object&) {},
         "a injected, b injected, a wakes, a enabled, b wakes, b enabled"},
        {"a: Writer", "a disabled", [](Object& a) { a.DestroyNow(); }, [](Object& a) { a.Get<Writer>()->DestroyNow(); },
         "a injected, a wakes, a enabled, a disabled, a destroyed"},
        {"a\n  b: Writer\n  c: Writer", "b disabled", [](Object& b) { b.Parent()->DestroyNow(); },
         [](Object& a) { a.SetActive(false); },
         "b injected, c injected, b wakes, b enabled, c wakes, c enabled, b disabled, b destroyed, c disabled, c "
         "destroyed"},
        {"a: Writer",
         "",
         {},
         [](Object& a) { a.CopyTo(a); },
         "a injected, a wakes, a enabled, a injected, a wakes, a enabled"},
    };
    for (auto& [text, when, act, then, log] : CASES) {
        Stage stage;
        Writer::when = when;
        Writer::act = act;
        then(stage.Load(text));
        EXPECT_EQ(TakeLog(stage), log);
    }
}

TEST(Scene, LosesNothingThatJoinsWhatIsDestroyed) {
    Stage stage;
    struct : engine::Ending {
        void OnEnd() override { late = &object->AddChild("late"); }
        engine::SceneObject* object;
        engine::Ref<engine::SceneObject> late;
    } ending;
    engine::Container scene(&stage.services);
    ending.object = &scene.Root().Load("a: Writer");
    ending.object->Get<Writer>()->EndsWithThis(ending);
    ending.object->Parent()->DestroyNow();  // the whole scene
    EXPECT_FALSE(ending.late);
    EXPECT_THROW(ending.object->AddChild("later"), std::runtime_error);
    stage.Run(0.02);
    EXPECT_THROW(scene.Root(), std::runtime_error);
}

TEST(Scene, TakesNoDestroyedObjectBackIn) {
    Stage stage;
    auto& list = stage.Load("list\n  a\n  b\n  c");
    auto& gone = *list.Child("a");
    gone.DestroyNow();
    gone.SetIndex(1);
    gone.SetParent(list);
    EXPECT_EQ(list.Children(), (std::vector{list.Child("b"), list.Child("c")}));
}

TEST(Scene, DestroysAtTheEndOfTheFrame) {
    Stage stage;
    engine::Ref<Writer> writer = stage.Load("a: Writer").Get<Writer>();
    writer->Owner().Destroy();
    EXPECT_TRUE(writer->Owner().IsBeingDestroyed());
    EXPECT_TRUE(writer);
    stage.loop.RunFrame(0.01);
    EXPECT_TRUE(TakeLog(stage).ends_with("a frame, a late, a disabled, a destroyed"));
    try {
        writer->Name();
        FAIL();
    } catch (const std::runtime_error& failure) {
        EXPECT_STREQ(failure.what(), "there is no Writer");
    }
}

constexpr auto SHOP = R"(
  shop: TankKiosk next=shop colour=Green offset="1 -2.5 3" buy.price=7
    buy
      label
    cells
      first: Writer
      second: Writer
  other: Kiosk buy.label=none cells=none
)";

TEST(SceneText, FillsFieldsAndCopiesPointIntoThemselves) {
    Stage stage;
    auto& shop = stage.Load(SHOP);
    auto& copy = shop.CopyTo(*shop.Parent(), [](engine::SceneObject& made) {
        made.SetName("copy");
        made.SetActive(true);
        EXPECT_FALSE(made.IsActiveInScene());  // before it wakes
    });
    for (auto* each : {&shop, &copy}) {
        auto& tanks = *each->Get<TankKiosk>();
        EXPECT_EQ(tanks.buy.label, each->Below("buy/label"));
        EXPECT_EQ(tanks.cells.at(1), each->Below("second")->Get<Writer>());
        EXPECT_EQ(tanks.next, &tanks);
        EXPECT_EQ(std::tuple(tanks.buy.price, tanks.colour, tanks.offset),
                  std::tuple(7, Colour::Green, glm::vec3(1, -2.5, 3)));
    }
    EXPECT_TRUE(TakeLog(stage).ends_with("first wakes, first enabled, second wakes, second enabled"));
    EXPECT_EQ(copy.Name(), "copy");
}

TEST(SceneText, RefusesWithLineObjectAndField) {
    Stage stage;
    const std::pair<std::string_view, std::string_view> CASES[] = {
        {"a\n  b: Shp", "line 2: b: there is no component Shp"},
        {"\na: Writer mood=x", "line 2: a: Writer has no field mood"},
        {"a: TankKiosk buy.price=1x", "line 1: a: TankKiosk.buy.price cannot be \"1x\""},
        {"a: Kiosk colour=Blue", "line 1: a: Kiosk.colour cannot be \"Blue\""},
        {"a: Writer\nb: Kiosk cells=none", "line 2: b: Kiosk.buy.label finds nobody fitting at \"buy/label\""},
        {"a: TankKiosk buy.label=a cells=none next=b\nb", "line 1: a: TankKiosk.next finds nobody fitting at \"b\""},
        {"a: Heir", "line 1: a: Unlisted has no COMPONENT line"},
        {"a: Needy", "line 1: a: Needy needs Missing \"chat\", which nothing binds"},
        {"a at=1,\n|  2\n  | scale=1,1,1\nb: Writer doing=\"x", "line 4: b: a quote is not closed"},
        {"a: Writer doing=\"x", "line 1: a: a quote is not closed"},
        {"", "line 0: : there is no object"},
    };
    for (auto& [text, refusal] : CASES) try {
            stage.Load(text);
            ADD_FAILURE() << text;
        } catch (const std::runtime_error& failure) {
            EXPECT_EQ(std::string(failure.what()), refusal);
        }
    EXPECT_EQ(TakeLog(stage).find("wakes"), std::string::npos);
}

TEST(Component, IsCalledRemotelyOnlyWithWhatIsListedAndFits) {
    Stage stage;
    auto& shop = *stage.Load(SHOP).Get<TankKiosk>();
    using engine::Caller;
    const engine::Value GREEN = 4, UNKNOWN = 5, TWO = 2, FLOAT = 2.f;
    EXPECT_TRUE(CallRemotely(shop, "Sell", std::array{GREEN, TWO}, Caller::OwnerOrMaster));
    EXPECT_FALSE(CallRemotely(shop, "Sell", std::array{UNKNOWN, TWO}, Caller::OwnerOrMaster));
    EXPECT_FALSE(CallRemotely(shop, "Sell", std::array{GREEN, FLOAT}, Caller::OwnerOrMaster));
    EXPECT_FALSE(CallRemotely(shop, "Sell", std::array{GREEN}, Caller::OwnerOrMaster));
    EXPECT_FALSE(CallRemotely(shop, "Close", {}, Caller::OwnerOrMaster));
    EXPECT_FALSE(CallRemotely(shop, "Sell", std::array{GREEN, TWO}, Caller::AnyPlayer));
    EXPECT_EQ(shop.sold, 2);
    EXPECT_TRUE(CallByName(shop, "Close"));
    EXPECT_EQ(shop.sold, 0);
}
