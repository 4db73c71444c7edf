#include "engine/sound/Synthesizer.h"
#include "support/Stage.h"

using namespace engine;
using testing::HasSubstr, testing::ThrowsMessage;

TEST(Recipe, LaysNotesChordsAndRestsOnTheBeat) {
    const Recipe recipe = Recipe::Read("tune", R"(
        tempo 120
        room .2 1
        instrument flute release=.25
        play flute at=2 step=.5 repeat=2 A4 - | . Bb3+F#5
        play flute C4)");
    std::vector<std::tuple<float, float, int>> notes;
    notes.reserve(recipe.notes.size());
    for (const Recipe::Note& note : recipe.notes)
        notes.emplace_back(note.start, note.length, RoundToInt(note.frequency));
    EXPECT_EQ(notes, (decltype(notes){{1, .5, 440},
                                      {1.75, .25, 233},
                                      {1.75, .25, 740},
                                      {2, .5, 440},
                                      {2.75, .25, 233},
                                      {2.75, .25, 740},
                                      {3, .5, 262}}));
    EXPECT_FLOAT_EQ(recipe.length, 4.75f);
    EXPECT_NEAR(double(Synthesize(recipe).values.size()), 4.75 * Samples::RATE, 1);
}

TEST(Recipe, RefusesAFaultyTextAndSaysWhy) {
    const std::pair<const char*, const char*> CASES[] = {{"play a H4", "\"H4\" is no note"},
                                                         {"play a C4+", "is no note"},
                                                         {"play b C4", "no instrument b"},
                                                         {"play a step=-1 C4", "not between"},
                                                         {"play a step=900 C4", "longer than"},
                                                         {"instrument b loud=1", "unknown option loud=1"},
                                                         {"use Tones/Absent", "no sound Tones/Absent"},
                                                         {"tempo", "no row"},
                                                         {"play a . .", "no notes"}};
    Stage stage;
    for (const auto& [row, reason] : CASES)
        EXPECT_THAT([&] { Recipe::Read("tune", fmt::format("instrument a\n{}", row)); },
                    ThrowsMessage<std::exception>(HasSubstr(reason)));
}

TEST(Synthesizer, GivesNotesThatBeginApartTheirOwnNoise) {
    const auto samplesOf = [](std::string_view note) {
        return Synthesize(Recipe::Read("hiss", fmt::format("instrument hiss noise=1\nplay hiss {}", note))).values;
    };
    const auto first = samplesOf("step=.1 x"), later = samplesOf("at=.01 step=.1 x");
    EXPECT_EQ(first, samplesOf("step=.1 x"));
    EXPECT_FALSE(std::ranges::equal(std::span(first).first(1000), std::span(later).subspan(441, 1000)));
}
