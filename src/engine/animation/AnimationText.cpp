/*
 * Splits and checks the words of animation rows and keeps track of the line each row stands on.
 * The small readers throw a bare reason, while Origin::Refuse adds file and line for errors found
 * after the row was read.
 */
#include "engine/animation/AnimationText.h"

#include "engine/text/Strings.h"

namespace engine::animation_text {

void Origin::Refuse(std::string_view reason) const {
    throw std::runtime_error(fmt::format("{}, line {}: {}", file, line, reason));
}

void ForEachRowAt(std::string_view file, std::string_view text,
                  const std::function<void(const Words&, const Origin&)>& read) {
    Origin origin{std::string(file), 1};
    // The words must be views into this same text, since newlines are counted from the previous
    // row's first word to the present one. With two newlines before the first row, its line is 1 +
    // 2 = 3.
    const char* counted = text.data();
    ForEachRow(file, text, [&](const Words& words) {
        origin.line += int(std::count(counted, words[0].begin(), '\n'));
        counted = words[0].data();
        read(words, origin);
    });
}

std::string_view WordAt(const Words& words, std::size_t index) {
    if (index >= words.size()) throw std::runtime_error("the row is too short");
    return words[index];
}

float ReadNumber(std::string_view word) {
    constexpr float LARGEST = 1e6f;
    const auto number = ReadWord<float>(word);
    // NaN needs its own test because it compares false with the limit; infinity fails the limit
    // itself.
    if (std::isnan(number) || std::abs(number) > LARGEST)
        throw std::runtime_error(fmt::format("\"{}\" is out of range", word));
    return number;
}

glm::vec4 ReadNumbers(std::string_view word) {
    const Words parts = Split(word, ',');
    if (parts.empty() || parts.size() > 4) throw std::runtime_error(fmt::format("cannot read \"{}\"", word));
    // "2" gives (2, 2, 2, 2), whereas "1,2" gives (1, 2, 0, 0).
    if (parts.size() == 1) return glm::vec4(ReadNumber(word));
    glm::vec4 numbers(0);
    for (std::size_t i = 0; i < parts.size(); ++i) numbers[int(i)] = ReadNumber(parts[i]);
    return numbers;
}

std::pair<std::string_view, std::string_view> SplitSetting(std::string_view word) {
    // Only the first sign splits, so "a=b=c" gives "a" and "b=c". "a" and "a=" both give an empty
    // value, so a caller that must tell them apart compares the whole word.
    const std::size_t sign = word.find('=');
    if (sign == std::string_view::npos) return {word, {}};
    return {word.substr(0, sign), word.substr(sign + 1)};
}

}  // namespace engine::animation_text
