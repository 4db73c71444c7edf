#include "support/Stage.h"

using namespace engine;

namespace {
/// Counts the coroutines that have not ended.
struct Mark {
    Mark() { ++count; }
    Mark(const Mark&) = delete;
    ~Mark() { --count; }
    static inline int count = 0;
};

class Walker : public Component {
public:
    Flow Walk(CancelToken = {}) {
        for (Mark mark;; ++steps) co_await NextFrame();
    }
    Flow Remember(std::shared_ptr<int> memory, Outlives = {}) {
        co_await Seconds(0.1);
        *memory = steps;  // also when the walker is destroyed
    }
    Flow Vanish(Ref<Walker> friendly) {
        Mark mark;
        Finally greet([friendly] { ++friendly->steps; });
        co_await Until([this] {
            if (steps++ > 0) Owner().DestroyNow();
            return false;
        });
    }
    Task<int> Count(int frames) {
        Mark mark;
        for (int i = 0; i < frames; ++i) co_await NextFrame();
        if (frames == 3) throw std::runtime_error("three");
        co_return frames;
    }
    Routine March() {
        Mark mark;
        co_await Rest();
        for (;; ++steps) {
            if (steps == 5) march.Stop();
            co_await NextFrame();
        }
    }
    Routine Rest() { co_await Seconds(0.04); }
    Routine Nod() { co_return; }
    Routine march;
    Completion<int> answer;
    std::optional<Task<int>> count;
    std::shared_ptr<int> memory = std::make_shared<int>();
    bool isStubborn = false;
    int steps = 0;

protected:
    void OnDisabled() override {
        if (isStubborn) Owner().SetActive(true);
    }
};

struct Hasty : Component {
    Hasty() {
        Run();
        throw std::runtime_error("on purpose");
    }
    Flow Run() {
        Mark mark;
        co_await NextFrame();
    }
};

using Notes = std::shared_ptr<std::string>;
template <class Wait> Flow Note(Wait wait, char letter, Notes notes) {
    co_await wait;
    *notes += letter;
}
}  // namespace

COMPONENT(Walker);
COMPONENT(Hasty);

TEST(Coroutine, GoesOnInTheStepThatItWaitsFor) {
    Stage stage;
    stage.loop.clock.scale = 0.5;
    auto notes = std::make_shared<std::string>();
    Completion<int> arrival;
    Note(EndOfFrame(), 'e', notes);
    Note(Seconds(0.02), 's', notes);
    Note(RealSeconds(0.02), 'r', notes);
    Note(PhysicsStep(), 'p', notes);
    Note(arrival, 'a', notes);
    Note(NextFrame(), 'n', notes);
    Note(Until([] { return true; }), 'u', notes);
    Note(Until([notes] { return notes->contains('s'); }), 'U', notes);
    Note(AllOf(Seconds(0.02), NextFrame()), 'A', notes);
    for (int i = 0; i < 3; ++i) {
        *notes += '|';
        stage.loop.RunFrame(0.02);
        arrival.Set(i);
    }
    EXPECT_EQ(*notes, "u|nre|pasA|U");
    EXPECT_EQ(arrival.Take(), 0);
}

TEST(Coroutine, EndsWithItsObjectItsTokenOrTheRun) {
    auto memory = std::make_shared<int>();
    {
        Stage stage;
        auto& walker = stage.Add<Walker>();
        CancelSource source;
        walker.Walk(source.Token());
        walker.Walk();
        walker.Remember(memory);
        stage.Run(0.04);
        source.Cancel();
        EXPECT_EQ(Mark::count, 1);
        stage.Run(0.02);
        EXPECT_EQ(walker.steps, 5);
        walker.Owner().DestroyNow();
        EXPECT_EQ(Mark::count, 0);
        EXPECT_THROW(stage.Add<Hasty>(), std::runtime_error);
        EXPECT_EQ(Mark::count, 0);
        stage.Run(0.1);
        EXPECT_EQ(*memory, 5);
        stage.Add<Walker>().Walk();
    }
    EXPECT_EQ(Mark::count, 0);
}

TEST(Coroutine, MayDestroyItsObjectAndOutliveItsFriends) {
    Stage stage;
    stage.Add<Walker>().Vanish({});
    stage.Run(0.02);
    EXPECT_EQ(Mark::count, 0);
    EXPECT_EQ(stage.log, std::vector<std::string>{"Finally: there is no Walker"});
}

TEST(Coroutine, HearsOfWhatItAwaits) {
    Stage stage;
    auto& walker = stage.Add<Walker>();
    auto first = std::make_shared<std::size_t>();
    auto ask = [](Ref<Walker> walker, int frames, Notes notes) -> Flow {
        Mark mark;
        try {
            *notes += std::to_string(co_await walker->Count(frames));
        } catch (const Cancelled&) {
            *notes += "cancelled";
            throw;
        }
    };
    auto race = [](Ref<Walker> walker, std::shared_ptr<std::size_t> first) -> Flow {
        auto test = [first] { return ++*first > 100; };
        *first = co_await AnyOf(walker->Count(4), Until(test), Seconds(0.02));
    };
    auto notes = std::make_shared<std::string>();
    race(&walker, first);
    ask(&walker, 2, notes);
    ask(&walker, 3, notes);
    ask(&walker, 9, notes);
    stage.Run(0.06);
    EXPECT_EQ(*first, 2u);  // and nobody tests the condition any more
    EXPECT_EQ(*notes, "2");
    ASSERT_EQ(stage.log.size(), 1u);
    EXPECT_TRUE(stage.log[0].ends_with(": three")) << stage.log[0];
    EXPECT_EQ(Mark::count, 3);  // the one that lost the race goes on
    walker.DestroyNow();
    EXPECT_EQ(*notes, "2");  // never inside the call of somebody else
    stage.Run(0.02);
    EXPECT_EQ(*notes, "2cancelled");
    EXPECT_EQ(Mark::count, 0);
    EXPECT_EQ(stage.log.size(), 1u);
}

TEST(Coroutine, StandsThatWhatItAwaitsGoes) {
    Stage stage;
    auto &asked = stage.Add<Walker>(), &counting = stage.Add<Walker>();
    auto notes = std::make_shared<std::string>();
    [](Ref<Walker> asked, Notes notes) -> Flow { *notes += std::to_string(co_await asked->answer); }(&asked, notes);
    [](Ref<Walker> asked) -> Flow {
        co_await EndOfFrame();
        asked->answer.Set(7);
        asked->Owner().Destroy();
    }(&asked);

    counting.count.emplace(counting.Count(2));
    [](Ref<Walker> counting) -> Flow {
        Mark mark;
        co_await *counting->count;
    }(&counting);
    counting.count.reset();
    counting.count.emplace(counting.Count(2));  // which ends before its object, and must not keep it
    std::weak_ptr<int> memory = counting.memory;
    stage.Run(0.06);
    counting.DestroyNow();
    stage.Run(0.02);
    EXPECT_EQ(*notes, "7");
    EXPECT_EQ(Mark::count, 0);
    EXPECT_TRUE(memory.expired());
}

TEST(Coroutine, IsWokenOnlyByWhatItAwaits) {
    Stage stage;
    auto notes = std::make_shared<std::string>();
    Note(Seconds(std::nan("")), 'n', notes);  // and is in nobody's way
    [](Notes notes) -> Flow {
        AnyOf race(Seconds(0.02), Seconds(0.04));
        co_await race;
        co_await Seconds(0.1);
        *notes += 'l';
    }(notes);
    stage.Run(0.1);
    EXPECT_EQ(*notes, "n");
    stage.Run(0.1);
    EXPECT_EQ(*notes, "nl");
}

TEST(Routine, EndsWhenStoppedOrSwitchedOff) {
    Stage stage;
    auto& walker = stage.Add<Walker>();
    walker.march = walker.March();
    stage.Run(0.06);
    EXPECT_GT(walker.steps, 0);
    stage.Run(0.2);
    EXPECT_EQ(walker.steps, 5);  // it stopped itself
    EXPECT_FALSE(walker.march.IsRunning());

    walker.march = walker.March();
    walker.SetEnabled(false);
    EXPECT_TRUE(walker.march.IsRunning());
    walker.Owner().SetActive(false);
    EXPECT_FALSE(walker.march.IsRunning());
    EXPECT_EQ(Mark::count, 0);

    walker.SetEnabled(true);
    walker.Owner().SetActive(true);
    walker.march = walker.March();
    walker.isStubborn = true;
    walker.Owner().SetActive(false);
    EXPECT_TRUE(walker.Owner().IsActiveInScene());
    EXPECT_FALSE(walker.march.IsRunning());
}

TEST(Routine, AllOfOneComponentStopTogetherAndNothingElse) {
    Stage stage;
    auto& walker = stage.Add<Walker>();
    auto& neighbour = walker.Owner().Add<Walker>();
    Routine march = walker.March(), rest = walker.Rest(), other = neighbour.Rest();
    walker.Walk();
    walker.StopAllRoutines();
    EXPECT_FALSE(march.IsRunning() || rest.IsRunning());
    EXPECT_TRUE(other.IsRunning() && walker.Rest().IsRunning());
    stage.RunFrames();
    EXPECT_EQ(Mark::count, 1);  // the flow's
}

TEST(Routine, MayBeOverAtOnceAndIsAwaitedByOne) {
    Stage stage;
    auto& walker = stage.Add<Walker>();
    walker.march = walker.Nod();
    EXPECT_FALSE(walker.march.IsRunning());
    auto notes = std::make_shared<std::string>();
    walker.march = walker.Rest();
    Note(walker.march, 'a', notes);
    Note(walker.march, 'b', notes);
    ASSERT_EQ(stage.log.size(), 1u);
    EXPECT_TRUE(stage.log[0].ends_with("Walker::Rest is awaited already")) << stage.log[0];
    stage.Run(0.06);
    EXPECT_EQ(*notes, "a");
}
