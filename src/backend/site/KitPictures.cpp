#include "backend/site/KitPictures.h"

#include "engine/storage/Resources.h"

namespace backend {

engine::HttpResponse ServedPicture(std::string_view folder, const std::string& name) {
    constexpr std::string_view ENDING = ".png", LETTERS = "abcdefghijklmnopqrstuvwxyz0123456789_";
    if (!name.ends_with(ENDING) || name.find_first_not_of(LETTERS) != name.size() - ENDING.size()) return NotFound();
    auto picture = engine::ReadFile(engine::Resources::FindFolder() / "server" / folder / name);
    return picture ? ServedFile("image/png", std::move(*picture)) : NotFound();
}

void AddKitPictures(Pages& pages) {
    pages["/public/kits"] = {.show = [](PageCall& call) { return ServedPicture("kits", call.rest); },
                             .takesRest = true};
}

}  // namespace backend
