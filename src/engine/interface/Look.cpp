#include "engine/interface/Ui.h"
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
    engine::SceneObject::DefineParts(ReadFile(folder + "/parts.scene"));
}

}  // namespace ui
