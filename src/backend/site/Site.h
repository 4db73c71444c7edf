#pragma once
#include <map>
#include <string>

#include "backend/site/PageCall.h"
#include "engine/network/HttpRequest.h"

/// What the server shows to browsers, unsigned, below "/public/": plain pages and files, a source file for each group.
/// A new group adds its function here and a line to the constructor of Site.
namespace backend {

/// A handler may throw a Refusal, whose text the visitor then reads.
struct Page {
    using Handler = engine::HttpResponse (*)(PageCall& call);

    /// Answers a GET. Nothing that it changes is kept.
    Handler show = nullptr;
    /// Answers a POST, in one transaction. Without it the page takes none.
    Handler submit = nullptr;
    /// Whether the path may go on with "/" and more, which is the call's `rest`.
    bool takesRest = false;
};
using Pages = std::map<std::string, Page, std::less<>>;

void AddClanPages(Pages& pages);
void AddPasswordPage(Pages& pages);

/// Finds the page for a request, and runs it.
class Site {
public:
    static constexpr std::string_view ROOT = "/public/";

    Site();

    /// The session's token of the player who visits the page; empty if his visit is over, or is not this browser's.
    static std::string VisitorsToken(World& world, const engine::HttpRequest& request, std::string_view query);
    /// The query is the request target's part behind the "?", as it was sent.
    engine::HttpResponse Answer(World& world, const engine::HttpRequest& request, std::string_view query) const;

private:
    engine::HttpResponse Route(World& world, const engine::HttpRequest& request, std::string_view query) const;

    Pages _pages;
};

}  // namespace backend
