#include "backend/site/KitPictures.h"

#include "engine/storage/Resources.h"

namespace backend {

namespace {

/// The name is one of a few letters and signs, so it cannot lead out of the folder.
engine::HttpResponse ShowPicture(PageCall& call) {
    constexpr std::string_view ENDING = ".png", LETTERS = "abcdefghijklmnopqrstuvwxyz0123456789_";
    const std::string& name = call.rest;
    if (!name.ends_with(ENDING) || name.find_first_not_of(LETTERS) != name.size() - ENDING.size()) return NotFound();
    auto picture = engine::ReadFile(engine::Resources::FindFolder() / "server/kits" / name);
    return picture ? ServedFile("image/png", std::move(*picture)) : NotFound();
}

}  // namespace

void AddKitPictures(Pages& pages) { pages["/public/kits"] = {.show = ShowPicture, .takesRest = true}; }

}  // namespace backend
