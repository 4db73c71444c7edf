#include <fstream>

#include "engine/interface/Ui.h"

namespace ui {

static std::string ReadFile(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error("cannot read " + path);
    return {std::istreambuf_iterator(file), {}};
}

void LoadLook(const std::string& folder) {
    LoadPalette(ReadFile(folder + "/palette.txt"));
    Image::SetIconFolder(folder + "/icons");
    engine::SceneObject::DefineParts(ReadFile(folder + "/parts.scene"));
}

}  // namespace ui
