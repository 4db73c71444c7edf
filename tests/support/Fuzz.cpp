/*
 * Keeps the fuzz targets by name and feeds them damaged copies of their seeds. Each target enters
 * itself on construction; Named finds one by its name, and RunForAMoment is the short form for an
 * ordinary test. Damage is done either to raw bytes or, for a seed that parses as JSON, to one
 * value of its tree.
 */
#include "support/Fuzz.h"

#include <random>

using engine::Json;

namespace {
// A static within the function exists as soon as the first target registers, in whichever order
// the global objects of different source files are built. The keys are views, so the names must
// outlive the map, as literals do.
std::map<std::string_view, const FuzzTarget*>& Targets() {
    static std::map<std::string_view, const FuzzTarget*> targets;
    return targets;
}

class Vandal {
public:
    std::string DamageBytes(std::string text) {
        // The position may equal the length. Each case below allows that: the cut and the erasure
        // then change nothing, and the replacement appends a byte.
        std::size_t at = Roll(text.size() + 1), count = 1 + Roll(8);
        switch (Roll(4)) {
            case 0: return text.substr(0, at);
            case 1: return text.erase(at, count);
            // Repeats a piece of up to 8 bytes at another place.
            case 2: return text.insert(Roll(text.size() + 1), text.substr(at, count));
            default: return text.replace(at, 1, 1, char(Roll(256)));
        }
    }

    std::string DamageValue(Json tree) {
        static const Json ODD = Json::Parse(
            R"([null,true,0,-1,2147483648,-9223372036854775807,0.5,"","x","-7",[],[[]],[null,1],{},{"":{}}])");
        // The root is among the values, so the list is never empty and the whole document may be
        // replaced. All pointers are gathered before the one assignment, as changing the tree
        // earlier could leave some dangling.
        std::vector<Json*> values;
        Collect(tree, values);
        *values[Roll(values.size())] = ODD[Roll(ODD.Size())];
        return tree.ToText();
    }

private:
    std::size_t Roll(std::size_t sides) { return _dice() % sides; }
    static void Collect(Json& tree, std::vector<Json*>& values) {
        values.push_back(&tree);
        if (tree.IsArray())
            for (Json& item : tree.EditItems()) Collect(item, values);
        if (tree.IsObject())
            for (auto& member : tree.EditMembers()) Collect(member.second, values);
    }
    // Built without a seed, the generator starts from the same fixed state, so a failure comes
    // back on the next run.
    std::mt19937 _dice;
};
}  // namespace

FuzzTarget::FuzzTarget(std::string_view name, Reader read, Seeds seeds) : _read(read), _seeds(seeds) {
    Targets()[name] = this;
}

const FuzzTarget& FuzzTarget::Named(std::string_view name) {
    if (!Targets().contains(name)) {
        fmt::print(stderr, "The fuzz targets are: {}\n", fmt::join(std::views::keys(Targets()), ", "));
        // Ends the process at once, without running the destructors of global objects.
        std::_Exit(2);
    }
    const FuzzTarget& target = *Targets().at(name);
    if (const char* corpus = std::getenv("FUZZ_CORPUS"))
        for (int number = 0; const std::string& seed : target._seeds())
            engine::WriteFile(engine::Path(corpus) / fmt::format("seed{}", ++number), seed);
    return target;
}

void FuzzTarget::RunForAMoment() const {
    constexpr std::size_t BYTES_FOR_A_SEED = 400'000;
    Vandal vandal;
    for (const std::string& seed : _seeds()) {
        Read(seed);
        auto tree = Json::TryParse(seed);
        // Long seeds get fewer rounds, to keep the time even: 1,999 bytes give 200 rounds, while
        // 99,999 bytes would give 4 and are raised to 60.
        std::size_t rounds = std::clamp<std::size_t>(BYTES_FOR_A_SEED / (seed.size() + 1), 60, 400);
        for (std::size_t round = 0; round < rounds && !testing::Test::HasFailure(); ++round) {
            // For JSON, one round in four damages bytes and the other three damage a value; any
            // other seed has only its bytes damaged.
            std::string input = tree && round % 4 ? vandal.DamageValue(*tree) : vandal.DamageBytes(seed);
            SCOPED_TRACE(input.substr(0, 2000));
            EXPECT_NO_THROW(Read(input));
        }
    }
}
