/*
 * Fills a kit's content from its "content" object, where a member's name selects the kind of item
 * and its value gives the ids.
 */
#include "game/state/catalogue/kits/ContentKits.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::BankKits::Common {

using engine::Json;

namespace {

// The id is converted to text and then parsed; a value that fails either step gives no id.
std::optional<int> ParseId(const Json& id) {
    std::string text;
    return ConvertJson(id, text) ? engine::ParseInteger(text) : std::nullopt;
}

std::vector<int> ParseDecorations(const Json& list) {
    if (!list.IsArray()) throw Engine::OptionsError("'Decorations' is no list");
    std::vector<int> ids;
    for (const Json& element : list.Items())
        if (const auto id = ParseId(element)) ids.push_back(*id);
    return ids;
}

}  // namespace

ContentKit::ContentKit(KitsType type, std::string key, const Json& value) : KitCommon(type, std::move(key), value) {
    // For example, {"Crew": "3", "Decorations": ["4", "x", "6"]} gives Crew 3 and Decorations 4
    // and 6. Names that are no Content kind are passed over.
    for (const auto& [name, ids] : value["content"].Members()) {
        const auto kind = engine::FromName<Common::Content>(name);
        if (!kind) continue;
        if (kind == Common::Content::Decorations) Content.Set(*kind, ParseDecorations(ids));
        else if (const auto id = ParseId(ids)) Content.Set(*kind, *id);
    }
}

}  // namespace Novaru::Core::BankKits::Common
