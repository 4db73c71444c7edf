/*
 * Turns a country code into a flag picture, loading each name once and falling back to the neutral
 * flag.
 */
#include "game/ui/pictures/CountryFlags.h"

#include "engine/interface/look/Pictures.h"
#include "engine/text/Strings.h"
#include "game/state/project/GameIdentity.h"

namespace {
bool IsCountryCode(std::string_view text) {
    return text.size() == 2 && std::ranges::all_of(text, [](char letter) { return letter >= 'a' && letter <= 'z'; });
}

/// Null for a country without a flag.
ui::ImagePointer Load(const std::string& code) {
    static std::map<std::string, ui::ImagePointer> loaded;
    const auto [flag, isNew] = loaded.try_emplace(code);
    // The entry stays even when the result is null, so a missing flag is not looked for again.
    if (isNew) flag->second = ui::LoadPicture("Flags/" + code);
    return flag->second;
}
}  // namespace

ui::ImagePointer CountryFlags::Of(std::string_view countryCode) {
    const std::string code = engine::ToLowerAscii(countryCode);
    // Only two letters from a to z get into a resource path; "DE" arrives here as "de".
    const ui::ImagePointer flag = IsCountryCode(code) ? Load(code) : nullptr;
    return flag ? flag : Load(std::string(GameIdentity::UNKNOWN_FLAG_NAME));
}
