/*
 * Reads the rows of a model's text into coloured, placed parts. Each reader takes the words it
 * understands out of the Row, and ReadAll refuses whatever is left, so a misspelt option is an
 * error. A "use" row reads another model's text in the same way, one level deeper, with this
 * model's colours handed down. Colours gather in _colors row by row, so a "colors" row counts only
 * for the rows after it.
 */
#include "engine/graphics/models/ModelText.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/storage/Resources.h"
#include "engine/text/Strings.h"

namespace engine {

namespace {
constexpr int DEEPEST = 8, MOST_SIDES = 96, MOST_COPIES = 256;
constexpr float FINE = .12f;  // metres; an edge that is cut by no more looks sharp from afar

const Colors& CommonColors() {
    static PerRun<std::optional<Material>> common;
    // The Material serves as a reader for rows of names and colours. Without the file there are
    // simply no common colours.
    if (!*common) common->emplace("colors", Resources::Current().Read("models/colors.txt").value_or(""));
    return (*common)->Colors();
}

/// Height, width, depth, and then, if wanted, the cut and the shift along x and z.
shapes::Section ReadSection(std::string_view word) {
    std::vector<float> numbers;
    for (const auto& number : Split(word, ',')) numbers.push_back(ReadWord<float>(number));
    if (numbers.size() < 3 || numbers.size() > 6) throw std::runtime_error(fmt::format("\"{}\" is no section", word));
    // Fills up with zeros, so "1,.5,.5" has neither cut nor shift.
    numbers.resize(6);
    return {numbers[0], {numbers[1], numbers[2]}, numbers[3], {numbers[4], numbers[5]}};
}

Model::Part Placed(Model::Part part, const glm::mat4& place) {
    for (shapes::Polygon& face : part.shape) {
        for (glm::vec3& corner : face) corner = place * glm::vec4(corner, 1);
        // Mirroring turns the corners' order around, and AddFace takes its normal from that order.
        if (glm::determinant(place) < 0) std::ranges::reverse(face);
    }
    return part;
}
}  // namespace

/// A kind, its values in order, and options by name. What has been read is taken out, so that the rest can be refused.
struct ModelText::Row {
    explicit Row(const Words& words) : kind(words[0]) {
        for (std::string_view word : words | std::views::drop(1)) {
            // A word with an equals sign is an option wherever it stands in the row. If a name
            // comes twice, the later value stays.
            const std::size_t equals = word.find('=');
            if (equals == word.npos) values.push_back(word);
            else options[word.substr(0, equals)] = word.substr(equals + 1);
        }
    }
    std::string_view Word() {
        if (values.empty()) throw std::runtime_error(fmt::format("{} needs more values", kind));
        const std::string_view word = values.front();
        values.erase(values.begin());
        return word;
    }
    template <class T> T Value() { return ReadWord<T>(Word()); }
    // Takes all values that are left. If there are fewer than the least number, it asks for one
    // more, and Word throws.
    template <class T> std::vector<T> Rest(std::size_t least, T (*read)(std::string_view) = ReadWord<T>) {
        std::vector<T> rest;
        while (!values.empty() || rest.size() < least) rest.push_back(read(Word()));
        return rest;
    }
    template <class T> T Option(std::string_view name, T otherwise) {
        // Taking the option out marks it as read, for RefuseRest.
        const auto option = options.extract(name);
        return option ? ReadWord<T>(option.mapped()) : otherwise;
    }
    int Count(std::string_view name, int otherwise, int least, int most) {
        // A number out of range is moved to the nearest limit and not refused: sides=200 gives 96,
        // and sides=1 gives 3.
        return std::clamp(Option(name, otherwise), least, most);
    }
    void RefuseRest() const {
        if (values.empty() && options.empty()) return;
        throw std::runtime_error(
            fmt::format("{} has no {}", kind, values.empty() ? options.begin()->first : values[0]));
    }

    std::string_view kind;
    Words values;
    std::map<std::string_view, std::string_view> options;
};

std::optional<std::string> ModelText::Find(std::string_view name) {
    return Resources::Current().Read(fmt::format("models/{}.model", name));
}

std::vector<Model::Part> ModelText::Read(std::string_view name, std::string_view text, Detail detail) {
    return ModelText({}, 0, detail).ReadAll(name, text);
}

ModelText::Parts ModelText::ReadAll(std::string_view name, std::string_view text) {
    Parts parts;
    ForEachRow(name, text, [&](const Words& words) {
        Row row(words);
        // This has to come before ReadRow, as "use" and "colors" rows take every option that is
        // left for a colour.
        const std::vector<glm::mat4> places = ReadPlaces(row);
        for (const Model::Part& part : ReadRow(row))
            for (const glm::mat4& place : places) parts.push_back(Placed(part, place));
        row.RefuseRest();
    });
    return parts;
}

ModelText::Parts ModelText::ReadRow(Row& row) {
    if (row.kind == "use") return ReadUse(row);
    if (row.kind == "colors") {
        // Those that came with the "use" row are there already, and stay.
        for (auto [name, value] : std::exchange(row.options, {})) _colors.emplace(name, ColorNamed(value));
        return {};
    }
    Model::Paint paint = ReadPaint(row.Word());
    paint.glows = row.Option("glows", false);
    const auto solid = row.Option<std::string>("solid", "false");
    if (solid != "false" && solid != "true" && solid != "only")
        throw std::runtime_error("solid is true, only or false");
    Parts parts;
    if (solid != "false") {
        // ReadShape empties the row it reads, so the collider is read from a copy and the drawn
        // shape from the row itself.
        Row uncut = row;
        uncut.options.erase("cut");  // a collider needs no bevels
        parts.push_back({.shape = ReadShape(uncut, Detail::Near), .isSolid = true});
    }
    // Read even if only the collider is wanted, or else RefuseRest would complain about the
    // shape's values.
    shapes::Shape shape = ReadShape(row, _detail);
    if (solid != "only") parts.push_back({std::move(shape), std::move(paint)});
    return parts;
}

ModelText::Parts ModelText::ReadUse(Row& row) const {
    const std::string_view name = row.Word();
    const std::optional<std::string> text = Find(name);
    if (!text) throw std::runtime_error(fmt::format("there is no model {}", name));
    // A model that uses itself would otherwise be read without end. The outermost has depth 0, so
    // eight can be nested within it.
    if (_depth >= DEEPEST) throw std::runtime_error(fmt::format("{} is made of itself", name));
    Colors given = _colors;
    // Names are looked up with this model's colours, not those of the used one, and replace what
    // is handed down under the same name.
    for (auto [color, value] : std::exchange(row.options, {})) given[std::string(color)] = ColorNamed(value);
    return ModelText(std::move(given), _depth + 1, _detail).ReadAll(name, *text);
}

/// "wood", or "wood-20" and "wood+20" for so many percent darker and lighter.
Model::Paint ModelText::ReadPaint(std::string_view word) const {
    const std::size_t sign = word.find_first_of("+-");
    const std::string_view name = word.substr(0, sign);
    // "wood-20" keeps its minus and reads -20, while for "wood+20" the plus is skipped. The name
    // alone stays in the paint, so that a material can replace all shades of wood together.
    const float percent = sign == word.npos ? 0 : ReadWord<float>(word.substr(sign + (word[sign] == '+')));
    return {std::string(name), ColorNamed(name), percent / 100};
}

ui::Color ModelText::ColorNamed(std::string_view name) const {
    // The model's own names hide the common ones, and only a word that is neither is read as a
    // colour's value.
    for (const Colors* colors : {&_colors, &CommonColors()})
        if (auto found = colors->find(name); found != colors->end()) return found->second;
    return ReadWord<ui::Color>(name);
}

shapes::Shape ModelText::ReadShape(Row& row, Detail detail) {
    const bool isFar = detail == Detail::Far;
    if (row.kind == "box") {
        const auto size = row.Value<glm::vec3>();
        const float cut = row.Option("cut", 0.f);
        return shapes::Box(size, isFar && cut <= FINE ? 0 : cut);
    }
    if (row.kind == "loft") {
        std::vector<shapes::Section> sections = row.Rest(2, ReadSection);
        // One section with a larger cut is enough for all to keep theirs.
        if (isFar && std::ranges::max(sections, {}, &shapes::Section::cut).cut <= FINE)
            for (shapes::Section& section : sections) section.cut = 0;
        return shapes::Loft(sections);
    }
    if (row.kind == "patch") return shapes::Patch(row.Rest<glm::vec2>(3));
    if (row.kind == "drum") {
        const auto size = row.Value<glm::vec2>();
        const float top = row.Option("top", size.x);
        const int sides = row.Count("sides", 10, 3, MOST_SIDES);
        const int fewerSides = std::max(sides / 2, 3);
        // How far the middle of a flat side lies within the circle. Ten sides become five: at a
        // radius of .5 that loses about .095 m, which is little enough, but at 1 it loses .19 m,
        // and the ten stay.
        const float loss = std::max(size.x, top) * (1 - std::cos(std::numbers::pi_v<float> / float(fewerSides)));
        return shapes::Drum(size.x, top, size.y, isFar && loss <= FINE ? fewerSides : sides);
    }
    if (row.kind == "prism") {
        // Has to be read first, because Rest takes everything after it for the outline.
        const auto thickness = row.Value<float>();
        return shapes::Prism(row.Rest<glm::vec2>(3), thickness);
    }
    if (row.kind == "ring") {
        const auto radii = row.Value<glm::vec2>();
        return shapes::Ring(radii.x, radii.y, row.Count("sides", 36, 3, MOST_SIDES));
    }
    // Only one argument takes a value from the row, so the order in which they are worked out does
    // not matter.
    if (row.kind == "hills")
        return shapes::Hills(row.Value<glm::vec3>(), row.Count("peaks", 6, 1, MOST_SIDES), row.Option("seed", 1));
    throw std::runtime_error(fmt::format("there is no shape {}", row.kind));
}

/// Where a row's shape lies: once, or in a line of copies, and each of these also mirrored.
std::vector<glm::mat4> ModelText::ReadPlaces(Row& row) {
    Placement place;
    // What is no part of a placement stays among the options for the readers that follow.
    std::erase_if(row.options, [&](const auto& option) { return place.Read(option.first, option.second); });
    // Scales first and then turns. The shift is applied last, so steps follow the model's axes and
    // not the turned shape's.
    const glm::mat4 turned = glm::scale(glm::mat4_cast(place.rotation), place.scale);
    const auto step = row.Option("step", glm::vec3(0));

    std::vector<glm::mat4> places;
    // Starting at x = 1 with a step of 2 along x, three copies lie at 1, 3 and 5.
    for (int i = 0, count = row.Count("repeat", 1, 1, MOST_COPIES); i < count; ++i)
        places.push_back(glm::translate(glm::mat4(1), place.position + step * float(i)) * turned);
    const auto mirror = row.Option<std::string>("mirror", "");
    if (!mirror.empty() && mirror != "x" && mirror != "z" && mirror != "xz")
        throw std::runtime_error("mirror is x, z or xz");
    // Every axis doubles the list: three copies with "xz" become six and then twelve. The flip is
    // about the model's origin, not the shape's middle.
    for (char axis : mirror) {
        const glm::mat4 flip = glm::scale(glm::mat4(1), axis == 'x' ? glm::vec3(-1, 1, 1) : glm::vec3(1, 1, -1));
        // Goes over a copy, as adding to the list may move its elements while they are being read.
        for (const glm::mat4& each : std::vector(places)) places.push_back(flip * each);
    }
    return places;
}

}  // namespace engine
