#include "game/ui/sizing/ForeignNames.h"

#include <algorithm>
#include <ranges>

#include "engine/interface/TextMesh.h"

namespace ForeignNames {

namespace {
constexpr std::size_t MOST_LETTERS = 200;

bool BeginsLetter(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; }
bool IsControl(char byte) { return static_cast<unsigned char>(byte) < ' '; }
}  // namespace

std::string Cut(std::string_view name, std::size_t letters) {
    std::string line;
    for (const char byte : name) {
        if (BeginsLetter(byte) && letters-- == 0) return line + "…";
        line += IsControl(byte) ? ' ' : byte;
    }
    return line;
}

std::string ForMessage(std::string_view name) { return ui::WithoutCodes(Cut(name)); }

void Show(ui::TextMesh& label, std::string_view name, float width, const std::string& prefix) {
    const auto textOf = [&](std::size_t letters) {
        const std::string cut = Cut(name, letters);
        return prefix + (label.HasColors() ? ui::WithoutCodes(cut) : cut);
    };
    const auto fits = [&](std::size_t letters) { return label.Measure(textOf(letters)).x <= width; };
    if (fits(MOST_LETTERS)) return label.SetText(textOf(MOST_LETTERS));

    const auto lengths = std::views::iota(std::size_t(1), MOST_LETTERS);
    label.SetText(textOf(std::size_t(std::ranges::partition_point(lengths, fits) - lengths.begin())));
}

}  // namespace ForeignNames
