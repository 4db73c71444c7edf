#include <png.h>

#include <cstdlib>

#include "engine/graphics/pictures/Portrait.h"
#include "engine/interface/look/Pictures.h"
#include "engine/window/Window.h"
#include "support/Stage.h"

namespace {

constexpr const char* POSES[] = {"Nobody", "Recruits", "Outriders", "Ironsides", "Headhunters"};
/// The hangar's evening sun, from the front.
const engine::Lighting LIGHT{
    .toSun = glm::normalize(glm::vec3(.5f, .59f, .64f)), .sun = {.8f, .67f, .48f}, .ambient = {.46f, .5f, .6f}};
const engine::Portrait STANDING{.size = {800, 840},
                                .angles = {4, 180, 0},
                                .frame = {.min = {-.96f, .02f, 0}, .max = {.96f, 2, 0}},
                                .lighting = LIGHT};
const engine::Portrait PREVIEW{.size = {376, 288},
                               .angles = {4, 180, 0},
                               .frame = {.min = {-.72f, .95f, 0}, .max = {.72f, 2.02f, 0}},
                               .lighting = LIGHT};

void Save(const ui::Image& picture, const engine::Path& path) {
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    file.width = png_uint_32(picture.width);
    file.height = png_uint_32(picture.pixels.size() / file.width);
    file.format = PNG_FORMAT_RGBA;
    ASSERT_TRUE(png_image_write_to_file(&file, path.c_str(), 0, picture.pixels.data(), 0, nullptr));
}

/// The share of the pixels that only one of the pictures covers.
double OutlineDifference(const ui::Image& first, const ui::Image& second) {
    if (first.pixels.size() != second.pixels.size()) return 1;
    double different = 0;
    for (std::size_t index = 0; index < first.pixels.size(); ++index)
        different += (first.pixels[index] ^ second.pixels[index]) >> 31;
    return different / double(first.pixels.size());
}

}  // namespace

/// With CREW_PICTURES set to a folder, it writes the pictures there instead of comparing them.
TEST(CrewPicturesWindow, TheStoredPicturesShowThePresentModels) {
    Stage stage;
    stage.RunFrames();
    auto& window = stage.services.Create<window::Window>();
    window.Open("", false);
    for (int icon = 0; const char* pose : POSES) {
        for (const auto& [prefix, camera] : {std::pair("crew", STANDING), std::pair("crew_preview", PREVIEW)}) {
            const std::string name = fmt::format("{}_{:03}", prefix, icon);
            const ui::ImagePointer picture = camera.Of(engine::Template(fmt::format("Crews/Poses/{}", pose)));
            stage.RunFrames();
            window.DrawAndWait();
            if (const char* folder = std::getenv("CREW_PICTURES"))
                Save(*picture, engine::Path(folder) / (name + ".png"));
            else EXPECT_LT(OutlineDifference(*picture, *ui::LoadPicture("Crews/" + name)), .02) << name;
        }
        ++icon;
    }
}
