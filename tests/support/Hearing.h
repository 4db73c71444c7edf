#pragma once
#include <numbers>

#include "engine/sound/Speakers.h"
#include "engine/sound/Synthesizer.h"
#include "support/Stage.h"

/// What came out of the speakers.
struct Recording {
    /// The root of the mean square, left and right.
    glm::vec2 Loudness() const {
        glm::dvec2 sum{0};
        for (const glm::vec2& sample : samples) sum += sample * sample;
        return glm::sqrt(sum / double(samples.size()));
    }
    /// The amplitude of one frequency on the left.
    double At(double frequency) const {
        glm::dvec2 sum{0};
        for (double angle = 0; const glm::vec2& sample : samples) {
            sum += glm::dvec2(std::cos(angle), std::sin(angle)) * double(sample.x);
            angle += 2 * std::numbers::pi * frequency / engine::Samples::RATE;
        }
        return 2 * glm::length(sum) / double(samples.size());
    }

    /// What remains without the frequencies below this one, which a phone's speaker hardly plays.
    Recording Above(double frequency) const {
        Recording high{samples};
        const auto share = float(1 - std::exp(-2 * std::numbers::pi * frequency / engine::Samples::RATE));
        for (int round = 0; round < 2; ++round) {
            glm::vec2 low{0};
            for (glm::vec2& sample : high.samples) {
                low += share * (sample - low);
                sample -= low;
            }
        }
        return high;
    }
    float Peak() const {
        float peak = 0;
        for (const glm::vec2& sample : samples) peak = std::max({peak, std::abs(sample.x), std::abs(sample.y)});
        return peak;
    }

    std::vector<glm::vec2> samples;
};

/// By how many decibels one recording is louder than another.
inline double DecibelsBetween(const Recording& loud, const Recording& soft) {
    return 20 * std::log10(glm::length(loud.Loudness()) / glm::length(soft.Loudness()));
}

/// Real speakers on a stage, which play into memory while its frames run.
class Hearing {
public:
    explicit Hearing(Stage& stage) : _stage(stage), _speakers(stage.services.Create<engine::Speakers>()) {
        _speakers.Open(engine::Speakers::Kind::Loopback);
        if (!_speakers.IsOpen()) throw std::runtime_error("there is no loopback device");
    }
    /// Until the clips that are loaded have their samples.
    void Prepare() {
        _stage.RunFrames();
        _stage.RunUntil([this] { return !_speakers.IsPreparing(); });
    }
    Recording Listen(double seconds) {
        Recording recording;
        for (long frames = std::lround(seconds / Stage::FRAME); frames > 0; --frames) {
            _stage.RunFrames();
            std::ranges::copy(_speakers.Record(Stage::FRAME), std::back_inserter(recording.samples));
        }
        return recording;
    }
    /// A tenth of a second, when the last change has taken hold.
    Recording Sample() { return Listen(.06), Listen(.1); }

private:
    Stage& _stage;
    engine::Speakers& _speakers;
};
