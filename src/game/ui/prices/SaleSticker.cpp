/*
 * Fills a sale label from a format string. It first tests whether there are enough values, so that
 * a label never shows raw placeholders; on a mismatch it logs the problem and empties the text.
 */
#include "game/ui/prices/SaleSticker.h"

#include "engine/text/Strings.h"
#include "game/common/logging/Log.h"

COMPONENT(SaleSticker, _sprSaleSticker, _lblSaleText, _formatString);

using Novaru::Core::Analysis::Log;

/// Whether `count` values fill all placeholders of the format. Unfilled placeholders keep their braces, which this
/// detects.
static bool CanFill(const std::string& format, std::size_t count) {
    // Doubled braces stand for literal ones and must not count as unfilled placeholders.
    std::string placeholders = engine::Replace(engine::Replace(format, "{{", ""), "}}", "");
    const std::string nothing;
    const std::vector<engine::FormatArgument> blanks(count, engine::FormatArgument(nothing));
    // With one value, "-{0}%" loses its braces and passes; with none it keeps them and fails.
    return engine::FormatList({}, placeholders, blanks).find_first_of("{}") == std::string::npos;
}

void SaleSticker::SetText(std::string text) {
    if (_lblSaleText) _lblSaleText->SetText(std::move(text));
}

void SaleSticker::ShowFormatted(engine::FormatArguments values) {
    if (!_lblSaleText) return Log::Error("lblSaleText is not defined on object " + Owner().FullPath());
    // Turns a typed backslash and n into a real line break. The result is stored, so later calls
    // find nothing left to replace.
    _formatString = engine::Replace(_formatString, "\\n", "\n");
    if (CanFill(_formatString, values.size())) return SetText(engine::FormatList({}, _formatString, values));
    Log::Error(fmt::format("Cant SetText to label {}! Error \"{}\" cannot be filled with {} values", Owner().FullPath(),
                           _formatString, values.size()));
    SetText({});
}
