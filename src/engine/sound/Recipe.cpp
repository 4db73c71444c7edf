/*
 * Parses the text of a sound into instruments and timed notes. Recipe::Read gives the text to a
 * Reader, which handles each row by its first word. The tempo, the instruments and the beat that
 * each has reached carry over from row to row, so order matters: an instrument has to be declared
 * before it plays. The rows of a used text pass through the same Reader and act as if they stood
 * in place of the `use` row. Faulty input throws, and the length is worked out after the last row.
 */
#include "engine/sound/Recipe.h"

#include "engine/text/Rows.h"

namespace engine {

namespace {
using Instrument = Recipe::Instrument;
using Text = std::string_view;

constexpr float LONGEST_CLIP = 600;
constexpr int DEEPEST_USE = 4;

/// A number that a row sets with `name=value`.
template <class Record> struct Option {
    Text name;
    float Record::* field;
    // Both bounds are themselves allowed.
    float least, most;
};

constexpr Option<Instrument> INSTRUMENT_OPTIONS[] = {
    {"volume", &Instrument::volume, 0, 4},       {"pan", &Instrument::pan, -1, 1},
    {"attack", &Instrument::attack, 0, 10},      {"decay", &Instrument::decay, 0, 60},
    {"release", &Instrument::release, 0, 10},    {"mellow", &Instrument::mellow, 0, 60},
    {"detune", &Instrument::detune, 0, 100},     {"slide", &Instrument::slide, -48, 48},
    {"glide", &Instrument::glide, 0, 10},        {"noise", &Instrument::noise, 0, 1},
    {"lowPass", &Instrument::lowPass, 0, 20000}, {"highPass", &Instrument::highPass, 0, 20000}};

/// Where the notes of a row lie, in beats.
struct Timing {
    float at = 0, step = 1, repeat = 1;
};

constexpr Option<Timing> TIMING_OPTIONS[] = {
    {"at", &Timing::at, 0, 10000}, {"step", &Timing::step, .001f, 1000}, {"repeat", &Timing::repeat, 1, 1000}};

float ReadNumber(Text word, float least, float most) {
    const float number = ReadWord<float>(word);
    // Written as a negation so that NaN is refused too.
    if (!(number >= least && number <= most))
        throw std::runtime_error(fmt::format("{} is not between {} and {}", word, least, most));
    return number;
}

template <class Record> void ReadOption(Record& record, std::span<const Option<Record>> options, Text word) {
    const std::size_t equals = word.find('=');
    const auto option = std::ranges::find(options, word.substr(0, equals), &Option<Record>::name);
    // Without an equals sign the whole word was looked up, so a bare "volume" is found and has to
    // be refused here.
    if (equals == word.npos || option == options.end())
        throw std::runtime_error(fmt::format("unknown option {}", word));
    record.*option->field = ReadNumber(word.substr(equals + 1), option->least, option->most);
}

/// "A4" is 440 Hz; "F#3", "Bb2".
float FrequencyOf(Text note) {
    // The index of a letter is its semitones above C, with blanks for the black keys: C is 0, E 4,
    // F 5, A 9.
    constexpr Text SCALE = "C D EF G A B";
    const std::size_t letter = note.empty() ? SCALE.npos : SCALE.find(note.front());
    const Text sign = note.size() > 2 ? note.substr(1, note.size() - 2) : "";
    // The letter is tested first, so an empty note never reaches `back()`. The octave is one
    // digit, 0 to 8.
    if (letter == SCALE.npos || note.back() < '0' || note.back() > '8' || !(sign.empty() || sign == "#" || sign == "b"))
        throw std::runtime_error(fmt::format("\"{}\" is no note", note));
    // Semitones from A4: "F#3" gives -12 + 5 - 9 + 1 = -15, about 185 Hz.
    const int semitones = (note.back() - '4') * 12 + int(letter) - int(SCALE.find('A')) + (sign == "#") - (sign == "b");
    return 440 * std::exp2(float(semitones) / 12);
}

/// Fills a recipe row by row.
class Reader {
public:
    void Read(Text name, Text text) {
        ForEachRow(name, text, [this](const Words& words) { ReadRow(words[0], std::span(words).subspan(1)); });
    }
    Recipe recipe;

private:
    using Values = std::span<const Text>;
    struct Player {
        // An index, because the vector of instruments may move its elements as it grows. Notes
        // refer to instruments in the same way.
        std::size_t instrument;
        float beat = 0;  // at which its last row ended
    };

    void ReadRow(Text kind, Values values);
    void Use(Text path);
    void AddInstrument(Text name, Values options);
    void Play(Text name, Values words);
    void AddNotes(Player& player, Values words, float step);

    std::map<std::string, Player, std::less<>> _players;
    float _secondsPerBeat = 1;
    int _depth = 0;
};

void Reader::ReadRow(Text kind, Values values) {
    if (kind == "tempo" && values.size() == 1) {
        // A tempo of 120 makes a beat half a second. Notes added earlier keep their times, which
        // are stored in seconds.
        _secondsPerBeat = 60 / ReadNumber(values[0], 10, 1000);
    } else if (kind == "room" && values.size() == 2) {
        recipe.roomLevel = ReadNumber(values[0], 0, 1);
        recipe.roomSeconds = ReadNumber(values[1], .01f, 10);
    } else if (kind == "use" && values.size() == 1) {
        Use(values[0]);
    } else if (kind == "instrument" && !values.empty()) {
        AddInstrument(values[0], values.subspan(1));
    } else if (kind == "play" && !values.empty()) {
        Play(values[0], values.subspan(1));
    } else {
        throw std::runtime_error(fmt::format("there is no row \"{}\" with {} values", kind, values.size()));
    }
}

void Reader::Use(Text path) {
    const std::optional<std::string> text = Recipe::FindText(path);
    if (!text) throw std::runtime_error(fmt::format("there is no sound {}", path));
    // Texts may nest four deep. A text that uses itself would otherwise recurse without end.
    if (++_depth > DEEPEST_USE) throw std::runtime_error(fmt::format("{} is used in a circle", path));
    Read(path, *text);
    --_depth;
}

void Reader::AddInstrument(Text name, Values options) {
    constexpr Text PARTIALS = "partials=";
    // Declaring a name again points it to a new instrument at beat 0. Notes already played keep
    // the old one through their index.
    _players[std::string(name)] = {recipe.instruments.size()};
    Instrument& instrument = recipe.instruments.emplace_back();
    for (Text option : options) {
        // The partials are a list, which the table of single numbers cannot describe.
        if (option.starts_with(PARTIALS))
            instrument.partials = ReadWord<std::vector<float>>(option.substr(PARTIALS.size()));
        else ReadOption<Instrument>(instrument, INSTRUMENT_OPTIONS, option);
    }
}

void Reader::Play(Text name, Values words) {
    const auto found = _players.find(name);
    if (found == _players.end()) throw std::runtime_error(fmt::format("there is no instrument {}", name));
    Player& player = found->second;
    // Unless `at` says otherwise, a row continues where this instrument's last one ended. Each
    // instrument has its own beat, so rows of different instruments can sound together.
    Timing timing{.at = player.beat};
    // Options come before the notes; the first word without an equals sign ends them.
    for (; !words.empty() && words[0].contains('='); words = words.subspan(1))
        ReadOption<Timing>(timing, TIMING_OPTIONS, words[0]);
    player.beat = timing.at;
    // A fraction is cut off: `repeat=2.5` plays twice. AddNotes moves the beat on, so each round
    // follows the one before.
    for (int round = 0; round < int(timing.repeat); ++round) AddNotes(player, words, timing.step);
}

void Reader::AddNotes(Player& player, Values words, float step) {
    std::vector<Recipe::Note>& notes = recipe.notes;
    const float seconds = step * _secondsPerBeat;
    // The notes from this index on are those a "-" lengthens. At first there are none, so a "-"
    // that opens a round only lets time pass.
    std::size_t firstSounding = notes.size();
    for (Text word : words) {
        if (word == "|") continue;
        const float start = player.beat * _secondsPerBeat;
        player.beat += step;
        if (word == "-") {
            // Holds the whole last chord for another step: with steps of 0.25 seconds, "C4+E4 -"
            // gives two notes of 0.5 seconds.
            for (Recipe::Note& note : std::span(notes).subspan(firstSounding)) note.length += seconds;
            continue;
        }
        // Set before the test for a rest, so that a "-" after "." prolongs the silence and not the
        // notes before it.
        firstSounding = notes.size();
        if (word == ".") continue;
        // The notes joined by "+" share start and length. An "x" is played as A4.
        for (auto note : std::views::split(word == "x" ? Text("A4") : word, '+'))
            notes.push_back({player.instrument, start, seconds, FrequencyOf(Text(note))});
    }
}
}  // namespace

std::optional<std::string> Recipe::FindText(std::string_view path) {
    return Resources::Current().Read(fmt::format("resources/{}.sound", path));
}

Recipe Recipe::Read(std::string_view name, std::string_view text) {
    Reader reader;
    reader.Read(name, text);
    Recipe& recipe = reader.recipe;
    for (const Note& note : recipe.notes) {
        // A note counts until its release and the room have died away: start 2, length 0.5,
        // release 0.03 and room 1 end at 3.53. The longest such end is the clip's length, whatever
        // the order of the notes.
        const float end = note.start + note.length + recipe.instruments[note.instrument].release;
        recipe.length = std::max(recipe.length, end + recipe.roomSeconds);
    }
    // With at least one note the length is above 0, which the wrapping of looping voices needs.
    if (recipe.notes.empty()) throw std::runtime_error(fmt::format("{} has no notes", name));
    if (recipe.length > LONGEST_CLIP)
        throw std::runtime_error(fmt::format("{} is longer than {} seconds", name, LONGEST_CLIP));
    // `recipe` is a reference into the reader, so without the move it would be copied.
    return std::move(recipe);
}

}  // namespace engine
