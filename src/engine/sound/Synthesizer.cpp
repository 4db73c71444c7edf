#include "engine/sound/Synthesizer.h"

#include <mutex>
#include <numbers>

namespace engine {

namespace {
using Instrument = Recipe::Instrument;
using Wave = std::vector<float>;

constexpr float RATE = Samples::RATE, PI = std::numbers::pi_v<float>;
constexpr float SHORT = 10;           // seconds
constexpr std::size_t PERIOD = 4096;  // values in the table of a wave's shape

std::size_t SamplesIn(float seconds) { return std::size_t(seconds * RATE); }

/// The factor for each sample of a level that falls to a third in this many seconds; with 0 the level stays the same.
float FallIn(float seconds) { return seconds > 0 ? std::exp(-1 / (seconds * RATE)) : 1; }

/// One period of a tone, without the overtones that are too high for the rate.
Wave ShapeOf(std::span<const float> partials, float frequency) {
    Wave shape(PERIOD);
    for (std::size_t number = 1; number <= partials.size() && float(number) * frequency < RATE / 2; ++number)
        for (std::size_t at = 0; at < PERIOD; ++at)
            shape[at] += partials[number - 1] * std::sin(2 * PI * float(number * at % PERIOD) / PERIOD);
    return shape;
}

void AddTone(Wave& wave, const Instrument& instrument, float frequency, float level) {
    const std::span partials(instrument.partials);
    const Wave bright = ShapeOf(partials, frequency), plain = ShapeOf(partials.first(!partials.empty()), frequency);
    const float mellowing = FallIn(instrument.mellow), gliding = FallIn(instrument.glide);
    float brightness = 1, bend = std::exp2(instrument.slide / 12) - 1;
    double periods = 0;
    for (float& sample : wave) {
        const std::size_t at = std::size_t(periods * PERIOD) % PERIOD;
        sample += level * (plain[at] + (bright[at] - plain[at]) * brightness);
        periods += frequency * (1 + bend) / RATE;
        brightness *= mellowing;
        bend *= gliding;
    }
}

/// Notes that begin at different moments get different noise, so that the variants of a shot do not sound alike.
std::uint32_t SeedOf(const Recipe::Note& note) {
    return 1 + std::uint32_t(SamplesIn(note.start)) * 2654435761u + std::uint32_t(note.frequency * 1000) +
           std::uint32_t(note.instrument);
}

void AddNoise(Wave& wave, float level, std::uint32_t state) {
    for (float& sample : wave) {
        state = state * 1664525 + 1013904223;
        sample += level * float(std::int32_t(state)) / 0x1p31f;
    }
}

enum class Pass { Low, High };

/// Twice over, which takes 12 decibels from each octave beyond the frequency.
void Filter(Wave& wave, Pass pass, float frequency) {
    const float share = 1 - std::exp(-2 * PI * frequency / RATE);
    for (int round = 0; round < 2; ++round) {
        float low = 0;
        for (float& sample : wave) {
            low += share * (sample - low);
            sample = pass == Pass::Low ? low : sample - low;
        }
    }
}

void ApplyEnvelope(Wave& wave, const Instrument& instrument) {
    const float attack = instrument.attack * RATE, release = instrument.release * RATE;
    const float decaying = FallIn(instrument.decay);
    float level = instrument.volume, done = 0, left = float(wave.size());
    for (float& sample : wave) {
        sample *= level * (done < attack ? done / attack : 1) * (left < release ? left / release : 1);
        level *= decaying;
        ++done;
        --left;
    }
}

Wave Sound(const Instrument& instrument, const Recipe::Note& note) {
    Wave wave(SamplesIn(note.length + instrument.release));
    const float tone = 1 - instrument.noise, detuning = std::exp2(instrument.detune / 1200);
    if (instrument.detune > 0) {
        AddTone(wave, instrument, note.frequency * detuning, tone * .65f);
        AddTone(wave, instrument, note.frequency / detuning,
                tone * .35f);  // as loud, it would silence the first by turns
    } else if (tone > 0) {
        AddTone(wave, instrument, note.frequency, tone);
    }
    if (instrument.noise > 0) AddNoise(wave, instrument.noise, SeedOf(note));
    if (instrument.lowPass > 0) Filter(wave, Pass::Low, instrument.lowPass);
    if (instrument.highPass > 0) Filter(wave, Pass::High, instrument.highPass);
    ApplyEnvelope(wave, instrument);
    return wave;
}

void Mix(Wave& into, std::size_t start, const Wave& wave, float level) {
    const std::size_t end = std::min(into.size(), start + wave.size());
    for (std::size_t at = start; at < end; ++at) into[at] += wave[at - start] * level;
}

/// Echoes between walls at six distances, each duller than the last. The other ear has the walls a little further off.
void AddRoom(Wave& wave, const Recipe& recipe, std::size_t ear) {
    constexpr std::size_t DISTANCES[] = {1109, 1301, 1487, 1693, 1907, 2129};  // in samples
    constexpr float SILENT = .001f, DULLING = .5f;
    const Wave dry = wave;
    for (std::size_t distance : DISTANCES) {
        distance += 37 * ear;
        const float echo = std::pow(SILENT, float(distance) / (recipe.roomSeconds * RATE));
        const float level = recipe.roomLevel / std::size(DISTANCES);
        Wave last(distance);  // the echo on its way to the wall and back
        float dull = 0;
        for (std::size_t at = distance; at < dry.size(); ++at) {
            float& wet = last[at % distance];
            dull += DULLING * (dry[at - distance] + wet - dull);
            wet = dull * echo;
            wave[at] += wet * level;
        }
    }
}

std::vector<Wave> PlayNotes(const Recipe& recipe) {
    const bool isStereo = std::ranges::any_of(
        recipe.notes, [&](const Recipe::Note& note) { return recipe.instruments[note.instrument].pan != 0; });
    std::vector<Wave> ears(isStereo ? 2 : 1, Wave(SamplesIn(recipe.length)));
    std::map<std::tuple<std::size_t, float, float>, Wave> sounded;  // music repeats itself
    for (const Recipe::Note& note : recipe.notes) {
        const Instrument& instrument = recipe.instruments[note.instrument];
        Wave unique;  // noise differs from note to note, and kept it would take much memory
        Wave& wave = instrument.noise > 0 ? unique : sounded[{note.instrument, note.frequency, note.length}];
        if (wave.empty()) wave = Sound(instrument, note);
        Mix(ears.front(), SamplesIn(note.start), wave, std::min(1 - instrument.pan, 1.f));
        if (isStereo) Mix(ears.back(), SamplesIn(note.start), wave, std::min(1 + instrument.pan, 1.f));
    }
    return ears;
}
}  // namespace

Samples Synthesize(const Recipe& recipe) {
    static std::mutex music;  // a piece takes some 40 MB while it is made, so the next one waits
    std::unique_lock lock(music, std::defer_lock);
    if (recipe.length > SHORT) lock.lock();
    std::vector<Wave> ears = PlayNotes(recipe);
    const std::size_t length = ears.front().size();
    Samples samples{int(ears.size()), std::vector<std::int16_t>(ears.size() * length)};
    for (std::size_t ear = 0; ear < ears.size(); ++ear) {
        Wave wave = std::move(ears[ear]);
        if (recipe.roomLevel > 0) AddRoom(wave, recipe, ear);
        for (std::size_t at = 0; at < wave.size(); ++at)
            samples.values[at * ears.size() + ear] = std::int16_t(std::clamp(wave[at], -1.f, 1.f) * INT16_MAX);
    }
    return samples;
}

}  // namespace engine
