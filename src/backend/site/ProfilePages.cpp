#include "backend/site/ProfilePages.h"

#include "backend/site/Html.h"
#include "backend/site/KitPictures.h"
#include "backend/site/PageCall.h"
#include "backend/storage/Feedback.h"

namespace backend {
namespace {
/// Opening the page reads the receipts. The game learns that with its next save.
engine::HttpResponse ShowSupport(PageCall& call) {
    Account& player = call.Player();
    Html content("<p>Nobody reads along on a local server: your messages are only stored on its machine.</p>");
    const auto messages = Feedback::MessagesOf(call.world.database, player.playerId);
    if (messages.empty()) content += Html("<p>You have not written anything. The form is in the game's settings.</p>");
    for (const Feedback::Message& message : messages)
        content += Html("<hr><p>{}</p><p><small>From {}. Automatic receipt: your message was stored.</small></p>",
                        message.text, message.email);
    if (player.profile["UnreadMessages"].IntegerOr(0) > 0) {
        player.profile.Set("UnreadMessages", 0);
        call.world.players.RequireProfileReload(player.playerId);
    }
    return PlainPage("Support", content);
}

engine::HttpResponse ShowStandIn(PageCall&) {
    return PlainPage(
        "Your profile",
        Html("<p>A local server has no web profile, no web shop, no contributions to a clan and no payment methods. "
             "Your statistics, the shops and the bank are in the game.</p>"));
}

engine::HttpResponse ShowNewsPicture(PageCall& call) { return ServedPicture("news", call.rest); }
}  // namespace

void AddProfilePages(Pages& pages) {
    pages["/public/profile/feedback"] = {.show = ShowSupport, .submit = ShowSupport};
    for (const char* path :
         {"/public/profile/", "/public/profile/shop", "/public/profile/contribution", "/public/profile/paymentMethods"})
        pages[path] = {.show = ShowStandIn};
    pages["/public/news"] = {.show = ShowNewsPicture, .takesRest = true};
}
}  // namespace backend
