#pragma once
#include <string>
#include <string_view>

#include "backend/Call.h"
#include "backend/site/Html.h"
#include "engine/network/HttpResponse.h"

namespace backend {

/// A browser's request as a page sees it. Its fields are those of the query and of the posted form. `Player()`
/// is the visitor. A page that does not call it is public.
class PageCall : public Call {
public:
    PageCall(World& world, engine::WebForm form, std::string rest)
        : Call(world, std::move(form)), rest(std::move(rest)) {}

    /// The path within this visit, for a link, a form's action or a redirect. Other sites cannot know it.
    std::string LinkTo(std::string_view path) const;
    /// A form that posts to the path, with the field "action".
    Html PostForm(std::string_view path, std::string_view action, const Html& content) const;

    /// What follows the page's path and a "/".
    const std::string rest;
};

/// A whole page in the site's frame, which labels it as a stand-in.
engine::HttpResponse PlainPage(std::string_view title, const Html& content);
/// A picture or any other file, such as "image/png".
engine::HttpResponse ServedFile(std::string contentType, std::string bytes);
/// Redirects the browser, as the answer to a post.
engine::HttpResponse SeeOther(std::string address);
engine::HttpResponse NotFound();
/// Adds the headers that keep a page and its address from caches and other sites, and forbid scripts.
void ProtectFromOtherSites(engine::HttpResponse& response);

}  // namespace backend
