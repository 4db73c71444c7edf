#pragma once
#include <gtest/gtest.h>
#include <png.h>

#include <cstdlib>
#include <filesystem>

#include "engine/graphics/pictures/Portrait.h"
#include "engine/interface/look/Pictures.h"
#include "engine/window/Window.h"
#include "support/Stage.h"

/// Renders the pictures of models that the game stores as files, in the hangar's evening sun.
class PictureStudio {
public:
    static inline const engine::Lighting LIGHT{
        .toSun = glm::normalize(glm::vec3(.5f, .59f, .64f)), .sun = {.8f, .67f, .48f}, .ambient = {.46f, .5f, .6f}};

    PictureStudio() {
        _stage.RunFrames();
        _window = &_stage.services.Create<window::Window>();
        _window->Open("", false);
    }

    /// Expects the resource to show the template. With STORED_PICTURES set to `assets/resources`, it writes it instead.
    void ExpectStored(const std::string& resource, const engine::Portrait& camera, const std::string& model) {
        const ui::ImagePointer picture = camera.Of(engine::Template(model));
        _stage.RunFrames();
        _window->DrawAndWait();
        if (const char* folder = std::getenv("STORED_PICTURES"))
            return Save(*picture, engine::Path(folder) / (resource + ".png"));
        EXPECT_LT(OutlineDifference(*picture, *ui::LoadPicture(resource)), .02) << resource;
    }

private:
    static void Save(const ui::Image& picture, const engine::Path& path) {
        std::filesystem::create_directories(path.parent_path());
        png_image file{};
        file.version = PNG_IMAGE_VERSION;
        file.width = png_uint_32(picture.width);
        file.height = png_uint_32(picture.pixels.size() / file.width);
        file.format = PNG_FORMAT_RGBA;
        ASSERT_TRUE(png_image_write_to_file(&file, path.c_str(), 0, picture.pixels.data(), 0, nullptr));
    }

    /// The share of the pixels that only one of the pictures covers.
    static double OutlineDifference(const ui::Image& first, const ui::Image& second) {
        if (first.pixels.size() != second.pixels.size()) return 1;
        double different = 0;
        for (std::size_t index = 0; index < first.pixels.size(); ++index)
            different += (first.pixels[index] ^ second.pixels[index]) >> 31;
        return different / double(first.pixels.size());
    }

    Stage _stage;
    window::Window* _window = nullptr;
};
