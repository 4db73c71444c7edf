#include "backend/news/News.h"

#include <algorithm>
#include <string>

#include "backend/Call.h"
#include "backend/Days.h"
#include "backend/Goods.h"
#include "backend/UnitRecords.h"
#include "backend/World.h"
#include "engine/text/Strings.h"
#include "game/common/localization/LocalizationLanguage.h"

namespace backend {
using engine::Json;
using Novaru::Core::Localization::Common::LocalizationLanguage;

namespace {
/// The message about paid tasks, which is no row of the list.
constexpr std::int64_t PAID_TASKS_ID = -1;

/// The profile's own notes, for reading and for changing.
Json& State(Call& call) {
    Json& profile = call.Player().profile;
    if (!profile["NewsState"].IsObject()) profile.Set("NewsState", Json::Object());
    return profile.Edit("NewsState");
}

bool IsListed(Call& call, const char* list, const Json& id) {
    return std::ranges::count(call.Player().profile["NewsState"][list].Items(), id) > 0;
}

void AddToList(Call& call, const char* list, const Json& id) { State(call).Edit(list).Add(id); }

bool IsUnread(Call& call, const Json& id) { return IsListed(call, "sent", id) && !IsListed(call, "read", id); }

/// Whether the player has the soldier, the pattern, the weapon or the VIP status that an action leads to.
bool HasTargetOf(Call& call, const Json& action) {
    const auto leadsTo = [&](const char* tab) { return engine::EqualsIgnoringCase(action["tab"].StringOr(""), tab); };
    if (leadsTo("Vip")) return call.purse.IsVip();
    const std::string value = action["value"].StringOr("");
    const Json& units = call.Player().profile["Rozar"];
    if (leadsTo("Tank")) return units.Has(value);
    if (!leadsTo("Camouflage") && !leadsTo("Decal")) return false;
    const RentedKind& kind = leadsTo("Decal") ? WEAPONS : PATTERNS;
    const Json id = engine::ParseSigned(value).value_or(0);
    return std::ranges::any_of(units.Members(),
                               [&](const auto& unit) { return !FindById(unit.second[kind.owned], id).IsNull(); });
}

/// A message with a gift is more than a hint, so it is never left out.
bool IsNeedlessHint(Call& call, const Json& message) {
    return !message.Has("gift") && std::ranges::any_of(message["buttons"].Items(), [&](const Json& button) {
        return HasTargetOf(call, button["action"]);
    });
}

/// How many new messages the player may get now.
std::int64_t NewMessagesDue(Call& call) {
    const Json& rules = call.world.newsRules;
    const Json& state = call.Player().profile["NewsState"];
    if (rules["isQuiet"].BoolOr(false) || state.Has("paidTasks")) return 0;
    if (!state.Has("day")) return rules["waitingAtFirstStart"].IntegerOr(0);
    return IsNewDay(call.world.calendar, state["day"].IntegerOr(0)) ? 1 : 0;
}

void SendNewMessages(Call& call) {
    std::int64_t due = NewMessagesDue(call);
    for (const Json& message : call.world.newsRules["messages"].Items()) {
        if (due <= 0) return;
        if (!message["id"].IsInteger() || IsListed(call, "sent", message["id"])) continue;
        if (call.purse.Level() < message["leastLevel"].IntegerOr(0) || IsNeedlessHint(call, message)) continue;
        AddToList(call, "sent", message["id"]);
        State(call).Set("day", Today(call.world.calendar));
        --due;
    }
}

const Json& TextsOf(Call& call, const Json& message) {
    const auto language = engine::FromNumber<LocalizationLanguage>(call.Player().profile["LanguageIndex"].IntegerOr(0));
    const Json& own = message["texts"][engine::NameOf(language.value_or(LocalizationLanguage::English))];
    return own.IsObject() ? own : message["texts"]["English"];
}

Json NotificationOf(Call& call, const Json& message) {
    const Json& texts = TextsOf(call, message);
    Json notification = Json::Object(
        {{"id", message["id"]}, {"header", texts["header"]}, {"text", texts["text"]}, {"buttons", message["buttons"]}});
    if (message["picture"].IsString())
        notification.Set("imageUri", call.world.address + "/public/news/" + message["picture"].AsString());
    return notification;
}

Json PaidTasksNotification(Call& call) {
    const Json& message = call.world.newsRules["paidTasks"];
    const Json& texts = TextsOf(call, message);
    std::string text = texts["text"].StringOr("");
    for (const auto& [money, amount] : call.Player().profile["NewsState"]["paidTasks"].Members())
        text += texts[money].StringOr("") + amount.ToText();
    return Json::Object(
        {{"id", PAID_TASKS_ID}, {"header", texts["header"]}, {"text", text}, {"buttons", message["buttons"]}});
}

void PayGift(Call& call, const Json& gift) {
    Goods goods{.gold = gift["gold"].IntegerOr(0), .silver = gift["silver"].IntegerOr(0)};
    for (const auto& [id, count] : gift["consumables"].Members())
        goods.consumables[engine::ParseSigned(id).value_or(0)] = count.IntegerOr(0);
    Give(call, goods);

    // The client fills its free battle slots in the order of the answer, so the gift comes first.
    if (!call.answer["profileChanges"].Has("Consumables")) return;
    const Json& stock = call.Player().profile["Consumables"];
    Json ordered = Json::Object();
    for (const auto& [id, count] : gift["consumables"].Members())
        if (stock.Has(id)) ordered.Set(id, stock[id]);
    for (const auto& [id, entry] : stock.Members()) ordered.Set(id, entry);
    call.answer.Edit("profileChanges").Set("Consumables", ordered);
}
}  // namespace

void NoteCalendarReward(Call& call) {
    if (!State(call).Has("day")) State(call).Set("day", Today(call.world.calendar));
}

void NotePaidTasks(Call& call, const Json& before) {
    if (call.world.newsRules["isQuiet"].BoolOr(false)) return;
    for (const char* money : {"Gold", "Silver"}) {
        const std::int64_t paid = call.Player().profile[money].IntegerOr(0) - before[money].IntegerOr(0);
        if (paid <= 0) continue;
        Json& unread = State(call).Edit("paidTasks");
        unread.Set(money, unread[money].IntegerOr(0) + paid);
    }
}

Json DeliverNews(Call& call) {
    SendNewMessages(call);
    Json notifications = Json::Array();
    if (call.Player().profile["NewsState"].Has("paidTasks")) notifications.Add(PaidTasksNotification(call));
    for (const Json& message : call.world.newsRules["messages"].Items())
        if (IsUnread(call, message["id"]) && !IsNeedlessHint(call, message))
            notifications.Add(NotificationOf(call, message));
    return notifications;
}

void AcknowledgeNews(Call& call, std::int64_t id) {
    if (id == PAID_TASKS_ID) State(call).Remove("paidTasks");
    if (!IsUnread(call, id)) return;
    AddToList(call, "read", id);
    const Json& gift = FindById(call.world.newsRules["messages"], id)["gift"];
    if (gift.IsObject()) PayGift(call, gift);
}
}  // namespace backend
