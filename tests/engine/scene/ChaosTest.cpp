#include <random>

#include "support/Stage.h"

using namespace engine;

namespace {
std::mt19937 dice;
constexpr int PLACES = 20;
int Roll(int sides) { return int(dice() % unsigned(sides)); }
void Act();

/// Does anything at any time, and checks what its callbacks promise.
class Soul : public Component {
public:
    Soul() {
        ++count;
        souls[Roll(PLACES)] = this;
    }
    ~Soul() override { --count; }
    void Hear() { Enter(!IsDestroyed()); }
    Task<> Wait(int how) {
        Finally clean(Act);
        if (how == 0) co_await Seconds(0.05);
        if (how == 1) co_await Until([] { return Roll(4) == 0; });
        if (how == 2) co_await AnyOf(answer, Wait(Roll(4)), RealSeconds(0.05));
        if (how == 3) co_await AllOf(EndOfFrame(), Wait(Roll(4)));
        Enter(!IsDestroyed());
    }
    Flow Live(CancelToken) { co_await Wait(Roll(4)); }
    Routine March() {
        co_await Wait(Roll(4));
        Enter(Owner().IsActiveInScene());
    }
    static inline int count = 0;
    static inline std::array<Ref<Soul>, PLACES> souls;
    Ref<Soul> next;
    Event<> event;
    Completion<int> answer;
    CancelSource source;
    std::optional<Task<>> task;
    Routine march;

protected:
    void OnInjected() override { Enter(!std::exchange(_isInjected, true)); }
    void OnWake() override {
        Finally ready([this] { _isReady = true; });
        Enter(_isInjected && !std::exchange(_isAwake, true));
    }
    void OnEnabled() override { Enter(_isReady && !_isGone && !std::exchange(_isOn, true)); }
    void OnStart() override { Enter(_isOn && !std::exchange(_isStarted, true)); }
    void OnFrame() override { Enter(_isOn && _isStarted); }
    void OnDisabled() override { Enter(!_isGone && std::exchange(_isOn, false)); }
    void OnDestroyed() override { Enter(_isAwake && !_isOn && !std::exchange(_isGone, true)); }

private:
    void Enter(bool isRight) {
        EXPECT_TRUE(isRight);
        Act();
    }
    bool _isInjected = false, _isAwake = false, _isReady = false, _isOn = false, _isStarted = false, _isGone = false;
};

void (*const DEEDS[])(Soul& soul, Soul& other) = {
    [](Soul& soul, Soul&) { soul.Owner().Load("a: Soul next=b\n  b: Soul next=a enabled=false\n    c: Soul next=a"); },
    [](Soul& soul, Soul& other) { soul.Owner().CopyTo(other.Owner(), [](SceneObject&) { Act(); }); },
    [](Soul& soul, Soul&) { soul.Owner().Add<Soul>(); },
    [](Soul& soul, Soul&) { soul.Owner().SetActive(Roll(2)); },
    [](Soul& soul, Soul&) { soul.SetEnabled(Roll(2)); },
    [](Soul& soul, Soul&) { soul.Owner().Destroy(); },
    [](Soul& soul, Soul&) { soul.Owner().DestroyNow(); },
    [](Soul& soul, Soul&) { soul.DestroyNow(); },
    [](Soul& soul, Soul& other) { soul.Live(other.source.Token()); },
    [](Soul& soul, Soul&) { soul.source.Cancel(); },
    [](Soul& soul, Soul&) { soul.march = soul.March(); },
    [](Soul& soul, Soul&) { soul.march.Stop(); },
    [](Soul& soul, Soul&) { soul.task.emplace(soul.Wait(Roll(4))); },
    [](Soul& soul, Soul&) { soul.answer.Set(1); },
    [](Soul& soul, Soul& other) { soul.event.Add(On<&Soul::Hear>(&other)); },
    [](Soul& soul, Soul& other) { soul.event.Remove(On<&Soul::Hear>(&other)); },
    [](Soul& soul, Soul&) { soul.event.Raise(); },
    [](Soul& soul, Soul&) { CallRepeatedly(On<&Soul::Hear>(&soul), 0, 0.05); },
    [](Soul& soul, Soul&) { StopCalling(On<&Soul::Hear>(&soul)); },
    [](Soul&, Soul&) { throw std::runtime_error("on purpose"); },
};

void Act() {
    static int depth = 0;
    auto &soul = Soul::souls[Roll(PLACES)], &other = Soul::souls[Roll(PLACES)];
    if (depth == 5 || !soul || !other) return;
    ++depth;
    Finally leave([] { --depth; });
    DEEDS[Roll(std::size(DEEDS))](*soul, *other);
}
}  // namespace

COMPONENT(Soul, next);

TEST(Random, WhateverAnybodyDoesAtAnyTimeIsStood) {
    for (unsigned seed = 0; seed < 50; ++seed) {
        dice.seed(seed);
        {
            Stage stage;
            for (int i = 0; i < 100; ++i) {
                if (Soul::count < 30) stage.Load("a: Soul next=a");
                stage.loop.RunFrame(0.02);
            }
        }
        ASSERT_EQ(Soul::count, 0) << "seed " << seed;
    }
}
