/*
 * Converts the provider's records to JSON and reads the list of offered videos back from its
 * answer. For the session and client records, an optional without a value first becomes null in
 * ValueOf and is then dropped by WithoutMissing, so the two helpers belong together. The currency
 * and start-up records write all their members.
 */
#include "game/features/ads/playerwon/VideoAdRecords.h"

using engine::Json;

namespace {

// A nested record is converted by its own ToJson, while a string or a number turns into Json
// directly. The choice must be made at compile time, because those plain types have no ToJson to
// call.
template <class T> Json ValueOf(const std::optional<T>& member) {
    if (!member) return {};
    if constexpr (requires { member->ToJson(); }) return member->ToJson();
    else return *member;
}

// Only null is dropped: 0, false and empty text are still sent. A default session record has 19
// members, of which lsv and psd are empty, so 17 keys remain.
Json WithoutMissing(Json::Map members) {
    Json object = Json::Object();
    for (const auto& [key, value] : members)
        if (!value.IsNull()) object.Set(key, value);
    return object;
}

// Null gives an empty text, but a value of another kind still throws.
std::string TextOrNone(const Json& value) { return value.IsNull() ? "" : value.AsString(); }

}  // namespace

Json VideoAdCurrency::ToJson() const { return Json::Object({{"cur", cur}, {"val", val}, {"d", d}, {"t", t}}); }

// Without currencies this is an object that holds an empty array, not null, so a list that is set
// but empty is still sent.
Json VideoAdCurrencyList::ToJson() const {
    Json list = Json::Array();
    for (const VideoAdCurrency& currency : Currencies) list.Add(currency.ToJson());
    return Json::Object({{"Currencies", list}});
}

Json VideoAdSessionDetails::ToJson() const {
    return WithoutMissing({{"country", country},
                           {"plat", plat},
                           {"lang", lang},
                           {"pid", pid},
                           {"pid_type", pid_type},
                           {"device", device},
                           {"coppa", coppa},
                           {"underage", underage},
                           {"age", age},
                           {"min_age", min_age},
                           {"max_age", max_age},
                           {"gg", gg},
                           {"ls", ls},
                           {"lsv", ValueOf(lsv)},
                           {"psd", ValueOf(psd)},
                           {"gs", gs},
                           {"lt", lt},
                           {"gdpr", gdpr},
                           {"gdpr_consent", gdpr_consent}});
}

Json VideoAdClientDetails::ToJson() const {
    return WithoutMissing({{"country", country},
                           {"idfa", ValueOf(idfa)},
                           {"plat", plat},
                           {"lang", lang},
                           {"ip", ip},
                           {"w", w},
                           {"h", h},
                           {"pid", pid},
                           {"pid_type", pid_type},
                           {"device", device},
                           {"coppa", coppa},
                           {"underage", underage},
                           {"age", age},
                           {"slot_id", ValueOf(slot_id)},
                           {"ls", ls},
                           {"lsv", ValueOf(lsv)},
                           {"rv", ValueOf(rv)},
                           {"gs", gs},
                           {"lt", lt},
                           {"gdpr", gdpr},
                           {"gdpr_consent", gdpr_consent},
                           {"media_files", media_files},
                           {"max_length", ValueOf(max_length)}});
}

Json VideoAdInitMessage::ToJson() const {
    return Json::Object({{"type", type},
                         {"idfa", idfa},
                         {"pw_sdk_ver", pw_sdk_ver},
                         {"engine_ver", engine_ver},
                         {"gametitle_id", gametitle_id},
                         {"sdk_id", sdk_id},
                         {"message", message}});
}

VideoAdOpportunityList VideoAdOpportunityList::Parse(std::string_view text) {
    VideoAdOpportunityList list;
    const Json answer = Json::Parse(text);
    // Called only for its check: an answer whose top level is not an object throws here.
    static_cast<void>(answer.AsObject());
    // An answer without opportunities is a valid one and gives an empty list, unlike a member of
    // the wrong kind, which throws.
    if (answer["opportunities"].IsNull()) return list;
    // The length is clamped while it still has 64 bits, as narrowing it first could change its
    // sign or value: -5 becomes 0, and 3000000000 becomes 2147483647.
    for (const Json& entry : answer["opportunities"].AsArray())
        list.opportunities.push_back({.creativeUrl = TextOrNone(entry["creativeUrl"]),
                                      .length = int(std::clamp<std::int64_t>(entry["length"].IntegerOr(0), 0, INT_MAX)),
                                      .receipt = TextOrNone(entry["receipt"])});
    return list;
}
