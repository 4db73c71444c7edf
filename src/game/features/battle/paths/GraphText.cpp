/*
 * Turns the stored text of a waypoint graph into nodes and links, or throws at the first line that
 * does not fit. One reader is passed along and moves a line ahead at each NextFields, so the calls
 * must follow the order of the text: the count, then a waypoint and its links in turn.
 */
#include "game/features/battle/paths/GraphText.h"

#include "engine/text/Strings.h"

using namespace engine;

namespace {
/// Keeps the squared distances of a search finite.
constexpr double LARGEST_NUMBER = 1e6;

// Counts the lines from 1, so that Refuse names the one read last. The fields are views into the
// given text, which must outlive the reader.
class LineReader {
public:
    explicit LineReader(std::string_view text) : _lines(Split(text, '\n')) {}

    std::vector<std::string_view> NextFields() {
        ++_number;
        if (_number > _lines.size() || Trim(_lines[_number - 1]).empty()) Refuse("it is missing or empty");
        return Split(Trim(_lines[_number - 1]), ',');
    }
    float Number(std::string_view field) const {
        const auto number = ParseNumber(Trim(field));
        // The comparison is negated so that NaN, which fails every comparison, is refused as well.
        if (!number || !(std::abs(*number) <= LARGEST_NUMBER)) Refuse("a field is no usable number");
        return float(*number);
    }
    int Count(std::string_view field) const {
        const auto count = ParseInteger(Trim(field));
        if (!count || *count < 0) Refuse("a field is no count or index");
        return *count;
    }
    [[noreturn]] void Refuse(std::string_view why) const {
        throw std::invalid_argument(fmt::format("line {}: {}", _number, why));
    }

private:
    std::vector<std::string_view> _lines;
    std::size_t _number = 0;
};

IPathGraph::Node ReadNode(LineReader& reader) {
    const auto fields = reader.NextFields();
    if (fields.size() != 4 && fields.size() != 5) reader.Refuse("a waypoint has four or five fields");
    const float radius = reader.Number(fields[3]);
    if (radius < 0) reader.Refuse("the radius is negative");
    // With four fields this holds false; it is empty only if a fifth one could not be parsed.
    const std::optional<bool> isFixedY = fields.size() == 5 ? ParseBool(fields[4]) : false;
    if (!isFixedY) reader.Refuse("the fifth field is neither True nor False");
    return {{reader.Number(fields[0]), reader.Number(fields[1]), reader.Number(fields[2])}, radius, *isFixedY};
}

std::vector<int> ReadLinks(LineReader& reader, int nodeCount) {
    const auto fields = reader.NextFields();
    // "2,5,7" has three fields, and 3 - 1 matches its count; a waypoint without links has the line
    // "0".
    if (reader.Count(fields[0]) != std::ssize(fields) - 1) reader.Refuse("the count is not that of the links");
    std::vector<int> links;
    // A link may lead to a waypoint that is still to be read, so it is checked against the
    // announced count.
    for (std::string_view field : fields | std::views::drop(1))
        if (links.emplace_back(reader.Count(field)) >= nodeCount) reader.Refuse("a link leads to no waypoint");
    return links;
}
}  // namespace

GraphText GraphText::Parse(std::string_view text) {
    LineReader reader(text);
    const auto head = reader.NextFields();
    if (head.size() != 1) reader.Refuse("it must hold only the number of waypoints");
    const int count = reader.Count(head[0]);

    GraphText graph;
    for (int index = 0; index < count; ++index) {
        graph.nodes.push_back(ReadNode(reader));
        graph.links.push_back(ReadLinks(reader, count));
    }
    return graph;
}
