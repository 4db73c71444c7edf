#include "game/common/prices/Price.h"

#include "engine/text/Format.h"
#include "game/common/data/JsonPrefs.h"
#include "game/common/localization/ICultureSource.h"
#include "game/common/math/HelpTools.h"

using namespace Novaru::Core::Prices::Common;

Price Price::FromDictionary(const engine::Json& dictionary) {
    const JsonPrefs prefs(dictionary);
    const std::string name = prefs.ValueString("currency");
    const auto currency = HelpTools::FindEnumValue<PriceCurrency>(engine::Trim(name), true);
    if (!currency) throw std::invalid_argument(fmt::format("'{}' is no currency", name));
    return {prefs.ValueInt("value"), *currency};
}

engine::Json Price::ToDictionary() const {
    return engine::Json::Object({{"currency", engine::ToText(currency)}, {"value", value}});
}

std::string Price::SpriteName() const { return engine::ToLowerAscii(engine::NameOf(currency)); }

std::string Price::ValueFormat_N0() const { return engine::ToText(value, "N0", ICultureSource::PlayerCulture()); }

std::string Price::ToString() const { return engine::Format("(currency: {0}, value = {1})", currency, value); }
