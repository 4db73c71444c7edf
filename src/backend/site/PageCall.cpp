#include "backend/site/PageCall.h"

#include "engine/network/HttpStatus.h"
#include "engine/network/PercentEncoding.h"

namespace backend {

using namespace engine;

namespace {

constexpr int SEE_OTHER = 303;

constexpr Html::Markup FRAME = R"(<!DOCTYPE html>
<html lang="en"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>{0}</title><style>
body {{ font: 18px/1.5 sans-serif; max-width: 40em; margin: 1em auto; padding: 0 1em; background: #182630; color: #F6F1E4 }}
a {{ color: #B6E23A }} small {{ color: #B4C3CC }} td, th {{ padding: .3em 1em .3em 0; text-align: left }}
img {{ width: 40px; height: 40px; vertical-align: middle }} input, button {{ font: inherit }} label {{ white-space: nowrap }}
p {{ overflow-wrap: anywhere }}
</style></head><body>
<p><small>This plain page is the local game server's stand-in for the game's web site.</small></p>
<h1>{0}</h1>
{1}
</body></html>
)";

}  // namespace

std::string PageCall::LinkTo(std::string_view path) const {
    return fmt::format("{}?visit={}", path, PercentEncode(Text("visit")));
}

Html PageCall::PostForm(std::string_view path, std::string_view action, const Html& content) const {
    return Html(R"(<form method="post" action="{}"><input type="hidden" name="action" value="{}">{}</form>)",
                LinkTo(path), action, content);
}

HttpResponse PlainPage(std::string_view title, const Html& content) {
    return ServedFile("text/html; charset=utf-8", Html(FRAME, title, content).Text());
}

HttpResponse ServedFile(std::string contentType, std::string bytes) {
    HttpResponse response;
    response.status = HttpStatus::OK;
    response.headers.Set("Content-Type", std::move(contentType));
    response.body = std::move(bytes);
    return response;
}

HttpResponse SeeOther(std::string address) {
    HttpResponse response;
    response.status = SEE_OTHER;
    response.headers.Set("Location", std::move(address));
    return response;
}

HttpResponse NotFound() {
    HttpResponse response = PlainPage("Not found", Html("<p>There is no such page.</p>"));
    response.status = HttpStatus::NOT_FOUND;
    return response;
}

}  // namespace backend
