#include "engine/interface/look/Look.h"

#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "engine/interface/look/Image.h"
#include "engine/storage/Files.h"

namespace ui {

static std::string ReadFile(const std::string& path) {
    std::optional<std::string> text = engine::ReadFile(path);
    if (!text) throw std::runtime_error("cannot read " + path);
    return *text;
}

void LoadLook(const std::string& folder) {
    LoadPalette(ReadFile(folder + "/palette.txt"));
    Image::SetIconFolder(folder + "/icons");
    for (const char* file : {"/parts.scene", "/widgets.scene", "/forms.scene", "/menus.scene"})
        engine::SceneObject::DefineParts(ReadFile(folder + file));
}

}  // namespace ui
