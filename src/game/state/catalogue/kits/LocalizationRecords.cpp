/*
 * Reads a kit's title, body and link in one language, with a placeholder word turned into empty
 * text.
 */
#include "game/state/catalogue/kits/LocalizationRecords.h"

#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::BankKits::Common {

namespace {

std::string OwnText(const engine::Json& record, std::string_view key) {
    // The comparison is exact, so "Default" with a capital would be kept as a real text.
    std::string text = JsonPrefs(record).ValueString(key);
    return text == "default" ? std::string() : text;
}

}  // namespace

LocalizationRecords::LocalizationRecords(const engine::Json& record)
    : Title(OwnText(record, "title")), Body(OwnText(record, "body")), Url(OwnText(record, "url")) {}

}  // namespace Novaru::Core::BankKits::Common
