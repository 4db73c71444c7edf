#include "Aim.h"

namespace {
class Idler : public engine::Component {
public:
    void Hear(int) { ++heard; }
    void Ring() { ++heard; }
    int heard = 0;

protected:
    void OnFrame() override {}
};

class Slot : public engine::Component {
public:
    std::string caption = "a caption of some length";
    int price = 7;
    engine::Ref<Slot> next;
};
}  // namespace

COMPONENT(Idler);
COMPONENT(Slot, caption, price, next);

static void FrameOf10000Components(benchmark::State& state) {
    Bench bench;
    for (int i = 0; i < 10'000; ++i) bench.scenes.Root().AddChild("idler").Add<Idler>();
    bench.loop.RunFrame(0.01);
    for (auto _ : state) bench.loop.RunFrame(0);
}
AIM(FrameOf10000Components, Under, 0.1);

static engine::Flow WakeEverySecond(double first) {
    for (co_await engine::Seconds(first);;) co_await engine::Seconds(1);
}
static void FrameWith100Of100000FlowsWaking(benchmark::State& state) {
    Bench bench;
    for (int i = 0; i < 100'000; ++i) WakeEverySecond(i / 100'000.);
    for (auto _ : state) bench.loop.RunFrame(0.001);
}
AIM(FrameWith100Of100000FlowsWaking, Under, 0.1);

static void EventWith1000Listeners(benchmark::State& state) {
    Bench bench;
    engine::Event<int> event;
    for (int i = 0; i < 1'000; ++i)
        event.Add(engine::On<&Idler::Hear>(&bench.scenes.Root().AddChild("idler").Add<Idler>()));
    for (auto _ : state) event.Raise(1);
}
BENCHMARK(EventWith1000Listeners);

static void CopyOfATemplateWith50Objects(benchmark::State& state) {
    Bench bench;
    std::string text = "window active=false\n";
    for (int i = 0; i < 49; ++i) text += fmt::format("  slot{}: Slot next=slot{}\n", i, (i + 1) % 49);
    auto& window = bench.scenes.Root().Load(text);
    for (auto _ : state) {
        window.CopyTo(bench.scenes.Root(), [](engine::SceneObject& copy) { copy.SetActive(true); }).DestroyNow();
        bench.loop.RunFrame(0);
    }
}
AIM(CopyOfATemplateWith50Objects, Under, 0.05);

static void EndOf10000SiblingsListenersAndCalls(benchmark::State& state) {
    Bench bench;
    engine::Event<int> event;
    for (auto _ : state) {
        state.PauseTiming();
        std::vector<Idler*> idlers;
        for (int i = 0; i < 10'000; ++i) {
            Idler* idler = idlers.emplace_back(&bench.scenes.Root().AddChild("idler").Add<Idler>());
            event.Add(engine::On<&Idler::Hear>(idler));
            engine::CallLater(engine::On<&Idler::Ring>(idler), 0);
        }
        state.ResumeTiming();
        for (Idler* idler : idlers) {
            event.Remove(engine::On<&Idler::Hear>(idler));
            engine::StopCalling(engine::On<&Idler::Ring>(idler));
            idler->Owner().Destroy();
        }
        bench.loop.RunFrame(0);
    }
}
AIM(EndOf10000SiblingsListenersAndCalls, Under, 16);
