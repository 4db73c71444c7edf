#include "engine/text/Rows.h"

#include "engine/text/Strings.h"

namespace engine {

void ForEachRow(std::string_view name, std::string_view text, const std::function<void(const Words&)>& read) {
    int line = 0;
    for (std::string_view row : Split(text, '\n')) {
        ++line;
        const Words words = Split(Trim(row), ' ', EmptyParts::Drop);
        if (words.empty() || words[0].starts_with('#')) continue;
        try {
            read(words);
        } catch (const std::exception& failure) {
            throw std::runtime_error(fmt::format("{}, line {}: {}", name, line, failure.what()));
        }
    }
}

}  // namespace engine
