#include "game/composition/steps/Reading.h"

#include "engine/interface/Ui.h"
#include "game/common/status/IStatusSource.h"
#include "game/composition/steps/Tapping.h"
#include "game/ui/pages/GUIPager.h"

namespace steps {

namespace {
/// The length of the colour code that the text begins with; 0 if there is none.
std::size_t ColorCodeLength(std::string_view text) {
    const std::size_t length = text.starts_with("^C") ? 10 : text.starts_with("^c") ? 6 : 0;
    if (length == 0 || text.size() < length) return 0;
    return text.substr(2, length - 2).find_first_not_of("0123456789abcdefABCDEF") == text.npos ? length : 0;
}

/// The label's text on one line, without colour codes.
std::string PlainText(const ui::TextMesh& label) {
    std::string plain;
    for (std::string_view rest = label.Text(); !rest.empty();) {
        if (const std::size_t length = label.HasColors() ? ColorCodeLength(rest) : 0) {
            rest.remove_prefix(length);
            continue;
        }
        if (label.HasColors() && rest.starts_with("^^")) rest.remove_prefix(1);
        plain += rest.front() == '\n' ? ' ' : rest.front();
        rest.remove_prefix(1);
    }
    return plain;
}

const ui::TextMesh* VisibleLabel(const ui::Seen& seen) {
    const auto* label = seen.object->Get<ui::TextMesh>();
    if (!label || !label->IsEnabled() || label->Text().empty() || seen.alpha * label->Color().a <= 0) return nullptr;
    return seen.clip.Common(ui::RectOf(*seen.object)).IsEmpty() ? nullptr : label;
}
}  // namespace

std::vector<std::string> ReadScreen() {
    engine::Runtime& runtime = engine::Runtime::Current();
    std::vector lines{"page: " + (GUIPager::ActivePage() ? GUIPager::ActivePageName() : runtime.scenes.ActiveName())};
    for (const ui::Seen& seen : runtime.services.Get<ui::Interface>().WhatIsSeen())
        if (const ui::TextMesh* label = VisibleLabel(seen)) lines.push_back("text: " + PlainText(*label));
    for (const std::string& name : TappableNames()) lines.push_back("button: " + name);
    for (const IStatusSource* source : runtime.scenes.FindAll<IStatusSource>())
        std::ranges::move(source->StatusLines(), std::back_inserter(lines));
    return lines;
}

}  // namespace steps
