#include "game/ui/sizing/ForeignNames.h"

#include <algorithm>
#include <ranges>

#include "engine/interface/TextMesh.h"
#include "game/common/identity/CutName.h"

namespace ForeignNames {

namespace {
constexpr std::size_t MOST_LETTERS = 200;
}  // namespace

std::string ForMessage(std::string_view name) { return ui::WithoutCodes(CutName(name)); }

void Show(ui::TextMesh& label, std::string_view name, float width, const std::string& prefix) {
    const auto textOf = [&](std::size_t letters) {
        const std::string cut = CutName(name, letters);
        return prefix + (label.HasColors() ? ui::WithoutCodes(cut) : cut);
    };
    const auto fits = [&](std::size_t letters) { return label.Measure(textOf(letters)).x <= width; };
    if (fits(MOST_LETTERS)) return label.SetText(textOf(MOST_LETTERS));

    const auto lengths = std::views::iota(std::size_t(1), MOST_LETTERS);
    label.SetText(textOf(std::size_t(std::ranges::partition_point(lengths, fits) - lengths.begin())));
}

}  // namespace ForeignNames
