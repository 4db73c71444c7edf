#include "engine/interface/look/Pictures.h"

#include "engine/async/Worker.h"
#include "engine/storage/Resources.h"

namespace ui {

static std::optional<engine::Path> FileOf(std::string_view path) {
    for (std::string_view ending : {"png", "jpg"})
        if (auto file = engine::Resources::Current().Find(fmt::format("resources/{}.{}", path, ending))) return file;
    return std::nullopt;
}

static ImagePointer Read(const std::string& name, const std::optional<engine::Path>& file) {
    return Image::FromBytes(name, file.and_then(engine::ReadFile).value_or(""));
}

ImagePointer LoadPicture(std::string_view path) {
    std::optional<engine::Path> file = FileOf(path);
    if (!file) return nullptr;
    ImagePointer picture = Read(std::string(path), file);
    if (!picture) throw std::runtime_error(fmt::format("{} is no picture", path));
    return picture;
}

engine::Task<ImagePointer> LoadPictureAsync(std::string path) {
    co_return co_await engine::OnWorker([path, file = FileOf(path)] { return Read(path, file); });
}

}  // namespace ui
