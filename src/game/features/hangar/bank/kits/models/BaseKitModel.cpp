/*
 * Reads a base kit from its record and picks the text and picture for the player's language.
 * RefreshData overwrites just the fields whose keys are present, so several records can build up
 * one kit. The localization records it collects are what the getters search later, with fallbacks
 * where a language has no text.
 */
#include "game/features/hangar/bank/kits/models/BaseKitModel.h"

#include "game/common/data/JsonConversion.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/kits/rewards/RewardContainer.h"

namespace BankKits::BaseKit {

using engine::Json;
using Novaru::Core::Prices::Common::Price;

namespace {

/// Returns whether the record has the key.
bool Read(const Json& record, std::string_view key, auto& field) {
    // An absent key leaves the field as it was.
    const Json* value = record.Find(key);
    if (value && !ConvertJson(*value, field)) throw engine::JsonError(fmt::format("'{}' is of the wrong type", key));
    return value != nullptr;
}

}  // namespace

void BaseKitModel::RefreshData(const Json& record) {
    if (!record.IsObject()) return;
    // If a later key throws, the fields read before it keep their new values and OnModelUpdate is
    // not raised.
    UpdateInfo(record);
    Read(record, "name", Name);
    Read(record, "tankId", UnitId);
    Read(record, "fakeItemId", FakeItemId);
    Read(record, "camouflageId", CamouflageId);
    Read(record, "decalId", DecalId);
    Read(record, "gold", Gold);
    Read(record, "silver", Silver);
    Read(record, "vip", Vip);
    Read(record, "profit", Profit);
    Read(record, "infinite", Infinite);
    // A duration of 3600 read at second 1000 gives a sale from 1000 to 4600. Without the key the
    // window is left alone.
    if (std::int64_t duration = 0; Read(record, "duration", duration)) BeginSaleNow(duration);
    Read(record, "paymentDuration", PaymentDuration);
    Read(record, "maxPurchaseCount", MaxPurchaseCount);
    if (const Json* price = record.Find("priceToDisplay")) PriceToDisplay = Price::FromDictionary(*price);
    if (const Json* price = record.Find("dailyPayment")) DailyPayment = Price::FromDictionary(*price);
    if (const Json* records = record.Find("localizationRecords")) ReadLocalizationRecords(*records);
    OnModelUpdate.Raise();
}

void BaseKitModel::ReadLocalizationRecords(const Json& records) {
    // Unlike the single fields, the texts are replaced as a whole.
    LocalizationRecords.clear();
    for (const Json& record : records.Items()) {
        int index = 0;
        if (!Read(record, "languageIndex", index)) continue;
        const auto language = Language(index);
        // An index outside the known languages is skipped, and the kit's other texts remain
        // usable.
        if (std::ranges::count(engine::ValuesOf<Language>(), language) == 0) continue;
        if (std::ranges::count(LocalizationRecords | std::views::keys, language) > 0)
            throw engine::JsonError("a language has two records");
        LocalizationRecords.emplace_back(language, Texts(record));
    }
}

void BaseKitModel::CollectAndValidateRewards(const Json& record,
                                             const RewardContainer::Collections& spriteCollections) {
    Rewards.clear();
    // The rewards follow the order of Kinds(), whatever the order of the keys in the record.
    for (const RewardKind& kind : RewardContainer::Kinds())
        if (Reward reward = RewardContainer::ValidateData(kind, record[kind.key], spriteCollections))
            Rewards.push_back(std::move(reward));
}

std::string BaseKitModel::TextIn(Language language, std::string Texts::* field) const {
    for (const auto& [itsLanguage, texts] : LocalizationRecords)
        if (itsLanguage == language) return texts.*field;
    return {};
}

std::string BaseKitModel::GetText(std::string Texts::* field) const {
    const Language language = Localizer::Instance->Language();
    const std::string own = Localizer::IsAsianFont(language) ? "" : TextIn(language, field);
    // The English text may be empty too. The title then falls back to Name, while the phrase stays
    // empty.
    return own.empty() ? TextIn(Language::English, field) : own;
}

std::string BaseKitModel::GetCurrentLocalizedTitle() const {
    const std::string title = GetText(&Texts::Title);
    return title.empty() ? Name : title;
}

std::string BaseKitModel::GetCurrentUrlForBackgroundSprite() const {
    // A picture needs no font, so the player's own language is tried here even where GetText would
    // go straight to English. If neither language has a picture, the first record with one
    // supplies it: a kit with only a French picture shows that to everybody.
    for (const Language language : {Localizer::Instance->Language(), Language::English})
        if (std::string url = TextIn(language, &Texts::Url); !url.empty()) return url;
    for (const auto& [language, texts] : LocalizationRecords)
        if (!texts.Url.empty()) return texts.Url;
    return {};
}

}  // namespace BankKits::BaseKit
