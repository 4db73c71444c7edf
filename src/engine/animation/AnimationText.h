#pragma once
#include "engine/storage/Resources.h"
#include "engine/text/Rows.h"

/// What the readers of clips and controllers share.
namespace engine::animation_text {

/// The file and line of a row, for errors that show only when the clip is bound to an object.
struct Origin {
    std::string file;
    int line = 0;

    /// Throws the reason with the file and the line.
    [[noreturn]] void Refuse(std::string_view reason) const;
};

/// As ForEachRow, but also gives the origin of each row.
void ForEachRowAt(std::string_view file, std::string_view text,
                  const std::function<void(const Words&, const Origin&)>& read);
/// Throws if the row is too short.
std::string_view WordAt(const Words& words, std::size_t index);
/// Throws if the word is no number, or too large a one.
float ReadNumber(std::string_view word);
/// One to four numbers with commas between them. A single one stands for all four.
glm::vec4 ReadNumbers(std::string_view word);
/// The two sides of "name=value"; the value is empty without the sign.
std::pair<std::string_view, std::string_view> SplitSetting(std::string_view word);

/// The file "animations/NAME.EXTENSION", read once as long as it is in use. None if there is no such file.
template <class T> std::shared_ptr<const T> LoadShared(std::string_view name, std::string_view extension) {
    static PerRun<std::map<std::string, std::weak_ptr<const T>>> loaded;
    const std::string file = fmt::format("animations/{}.{}", name, extension);
    if (auto known = (*loaded)[file].lock()) return known;
    const std::optional<std::string> text = Resources::Current().Read(file);
    if (!text) return nullptr;
    auto made = std::make_shared<const T>(file, *text);
    (*loaded)[file] = made;
    return made;
}

}  // namespace engine::animation_text
