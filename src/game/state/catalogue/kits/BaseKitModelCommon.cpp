/*
 * Updates a kit from a server record that may be partial: members whose keys are absent keep their
 * values. Texts are taken first, then numbers and prices, and a duration also opens a new sale
 * window at the current server time. Localized texts are replaced as a whole set. The members are
 * assigned one after another, so a throw for a malformed value leaves the earlier ones already
 * updated.
 */
#include "game/state/catalogue/kits/BaseKitModelCommon.h"

#include "game/state/config/OptionRecords.h"
#include "game/state/config/ServerClock.h"

namespace Novaru::Core::BankKits::Common {

using namespace Engine;
using engine::Json;
using Localization::Common::LocalizationLanguage;
using Prices::Common::Price;

namespace {

Price GetPrice(const Json& record, std::string_view key) {
    return ReadAt(key, [&] { return Price::FromDictionary(RequireObject(record[key])); });
}

}  // namespace

void BaseKitModelCommon::RefreshData(const Json& record) {
    const JsonPrefs prefs(record);
    RefreshTexts(prefs);
    if (record.Has("profit")) Profit = GetRequired<int>(record, "profit");
    // Without a duration that parses, both Duration and the sale window stay as they are, so a
    // running sale is not restarted.
    if (const auto seconds = ParseDigits<std::int64_t>(prefs.ValueString("duration"))) {
        Duration = *seconds;
        SetupILimitedKit_Data();
    }
    if (record.Has("infinite")) Infinite = ReadAt("infinite", [&] { return record["infinite"].AsBool(); });
    if (record.Has("paymentDuration")) PaymentDuration = GetRequired<std::int64_t>(record, "paymentDuration");
    if (record.Has("maxPurchaseCount")) MaxPurchaseCount = GetRequired<int>(record, "maxPurchaseCount");
    if (record.Has("priceToDisplay")) PriceToDisplay = GetPrice(record, "priceToDisplay");
    if (record.Has("dailyPayment")) DailyPayment = GetPrice(record, "dailyPayment");
    if (record.Has("localizationRecords")) SetUp_LocalizationRecords(prefs);
}

void BaseKitModelCommon::RefreshTexts(const JsonPrefs& record) {
    Name = record.ValueString("name", Name);
    ItemId = record.ValueString("itemId", ItemId);
    // This is the base class's ItemID, a separate member from ItemId above. One key feeds both,
    // and each falls back to its own old value.
    SetID(record.ValueString("itemId", ItemID));
    FakeItemId = record.ValueString("fakeItemId", FakeItemId);
    UnitId = record.ValueString("tankId", UnitId);
    CamouflageId = record.ValueString("camouflageId", CamouflageId);
    DecalId = record.ValueString("decalId", DecalId);
    CrewId = record.ValueString("crewId", CrewId);
    DecorationId = record.ValueString("decorationId", DecorationId);
    Gold = record.ValueString("gold", Gold);
    Silver = record.ValueString("silver", Silver);
    Vip = record.ValueString("vip", Vip);
}

// Needs Duration to be assigned first. With the clock at 1000 and a Duration of 3600, the window
// runs from 1000 to 4600.
void BaseKitModelCommon::SetupILimitedKit_Data() {
    const double now = ServerClock::CorrectedCurrentTimeStamp().seconds;
    SetSaleWindow(engine::ToInt<std::int64_t>(now), engine::ToInt<std::int64_t>(now + double(Duration)));
}

void BaseKitModelCommon::SetUp_LocalizationRecords(const JsonPrefs& record) {
    // Languages that the new list omits must not keep their old texts.
    LocalizationRecords.clear();
    ForEachEntry(record, "localizationRecords", [&](const Json& texts) {
        const auto language = engine::FromNumber<LocalizationLanguage>(
            CollectionExtensions::ExtractOrDefault(texts, "languageIndex", -1));
        // An entry whose index matches no language is skipped, and the rest are still read.
        if (language) AddUnique(LocalizationRecords, *language, Common::LocalizationRecords(texts));
    });
}

}  // namespace Novaru::Core::BankKits::Common
