#pragma once
#include "engine/Engine.h"

namespace engine {

/// What a clip is made of: notes, the instruments that play them, and the room around them. Times are seconds.
struct Recipe {
    /// assets/resources/Sounds/README.md explains each of these.
    struct Instrument {
        std::vector<float> partials{1};
        float volume = .5f, pan = 0;
        float attack = .003f, decay = 0, release = .03f;
        float mellow = 0, detune = 0;
        float slide = 0, glide = .05f;
        float noise = 0, lowPass = 0, highPass = 0;
    };
    struct Note {
        std::size_t instrument;
        float start, length;
        float frequency;
    };

    /// The text of the resource "<path>.sound"; none if there is none.
    static std::optional<std::string> FindText(std::string_view path);
    /// Throws with the name and the line.
    static Recipe Read(std::string_view name, std::string_view text);

    std::vector<Instrument> instruments;
    std::vector<Note> notes;
    float roomLevel = 0, roomSeconds = 0;
    float length = 0;  // until all has died away
};

}  // namespace engine
