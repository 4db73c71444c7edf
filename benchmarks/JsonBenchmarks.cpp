/*
 * Times parsing and walking the same text of about five million characters twice, once with
 * engine::Json and once with simdjson's DOM. Both walks visit each value of the tree and add up
 * one number, so neither parser can put off its work unseen. The text is built once, before either
 * timed loop begins, and simdjson's result is the yardstick for the other.
 */
#include <simdjson.h>

#include "Aim.h"

namespace {
/// Like a catalogue of the options.
const std::string& FiveMegabytes() {
    static const std::string TEXT = [] {
        std::string text = "[";
        // Record 10, for example, has the price 1250 and the speed 1.25, as 10 % 9 is 1.
        for (int id = 0; text.size() < 5'000'000; ++id)
            text += fmt::format(
                R"({{"id":{},"name":"Soldier {}","description":"Holds the line when all others have left it.",)"
                R"("price":{{"value":{},"currency":"silver"}},"speed":{}.25,"isVip":false,"levels":[1,2,3,5,8]}},)",
                id, id, id * 125, id % 9);
        // Each record ends in a comma, so the last one gives way to the closing bracket.
        text.back() = ']';
        return text;
    }();
    return TEXT;
}

double Walk(const engine::Json& value) {
    double sum = 0;
    switch (value.GetKind()) {
        case engine::Json::Kind::Array:
            for (auto& item : value.AsArray()) sum += Walk(item);
            return sum;
        case engine::Json::Kind::Object:
            for (auto& member : value.AsObject()) sum += Walk(member.second);
            return sum;
        default: return value.DoubleOr(1);
    }
}

// Numbers count as themselves and other leaves as 1. Record 10 adds 10 + 1 + 1 + 1250 + 1 + 1.25 +
// 1 + 19 = 1284.25.
double Walk(simdjson::dom::element value) {
    double sum = 0;
    switch (value.type()) {
        case simdjson::dom::element_type::ARRAY:
            for (auto item : simdjson::dom::array(value)) sum += Walk(item);
            return sum;
        case simdjson::dom::element_type::OBJECT:
            for (auto member : simdjson::dom::object(value)) sum += Walk(member.value);
            return sum;
        default: return value.is_number() ? double(value) : 1;
    }
}
}  // namespace

static void Walk5MegabytesInSimdjsonsTree(benchmark::State& state) {
    const std::string& text = FiveMegabytes();
    for (auto _ : state) {
        // The parser owns the tree, so it must outlive the walk. A new one each time also counts
        // the allocation of its buffers.
        simdjson::dom::parser parser;
        benchmark::DoNotOptimize(Walk(simdjson::dom::element(parser.parse(text))));
    }
}
BENCHMARK(Walk5MegabytesInSimdjsonsTree);

static void Walk5MegabytesOfJson(benchmark::State& state) {
    const std::string& text = FiveMegabytes();
    for (auto _ : state) benchmark::DoNotOptimize(Walk(engine::Json::Parse(text)));
}
AIM(Walk5MegabytesOfJson, Within, 3, "Walk5MegabytesInSimdjsonsTree");
