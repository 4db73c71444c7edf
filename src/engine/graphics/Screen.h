#pragma once
#include <filesystem>
#include <glm/vec2.hpp>

#include "engine/Engine.h"

namespace ui {
class Interface;
struct Image;
}  // namespace ui

namespace engine {

/// A size in pixels, and how many pictures a second the display shows.
struct Resolution {
    int width = 0, height = 0;
    double refreshRate = 60;
    bool operator==(const Resolution&) const = default;
};

/// A request for a PNG file of what the player sees.
struct PictureOrder {
    std::filesystem::path file;
    int scale = 1;               // so many times the screen's size
    bool isTransparent = false;  // without the sky and the cameras' backgrounds
};

/// The screen's size and settings, also in a run without a window. A window applies them at the end of each frame.
class Screen : public Service, public Single<Screen> {
public:
    static constexpr int DISPLAYS_FRAME_RATE = -1;

    const glm::ivec2& Size() const { return _size; }
    int Width() const { return _size.x; }
    int Height() const { return _size.y; }
    /// The interface has its new size when it returns.
    void SetSize(const glm::ivec2& size);
    bool IsFullScreen() const { return _isFullScreen; }
    void SetFullScreen(bool isFullScreen) { _isFullScreen = isFullScreen; }
    void SetResolution(int width, int height, bool isFullScreen);
    Resolution CurrentResolution() const { return {_size.x, _size.y, refreshRate}; }

    /// Between pixels, counted right and up from the lower left corner, and points in the interface's world.
    glm::vec2 ToInterface(const glm::vec2& pixel) const;
    glm::vec2 ToPixels(const glm::vec2& point) const;

    /// The least time from one frame to the next. With vertical sync the display sets it, else the target frame rate.
    double SecondsPerFrame() const;

    /// The file is written when this frame has been drawn. Without a window none is.
    void TakePicture(PictureOrder order) { _pictureOrders.push_back(std::move(order)); }
    std::vector<PictureOrder> TakePictureOrders() { return std::exchange(_pictureOrders, {}); }
    /// What the player sees now; black without a window.
    std::shared_ptr<const ui::Image> ReadPixels() const;

    /// Set by a window: fills a picture of the screen's size.
    Callback<std::vector<std::uint32_t>&> readPixels;
    Event<> onResize;
    int targetFrameRate = DISPLAYS_FRAME_RATE;
    int verticalSyncCount = 0;  // blanks to wait for between two frames
    bool isCursorLocked = false, isCursorVisible = true;
    bool autorotateToLandscapeLeft = true, autorotateToLandscapeRight = true;

    // What a window finds out about its display:
    double refreshRate = 60;
    std::vector<Resolution> resolutions;
    std::string graphicsDeviceName;

private:
    Inject<ui::Interface> _interface;
    glm::ivec2 _size{1920, 1080};
    bool _isFullScreen = false;
    std::vector<PictureOrder> _pictureOrders;
};

}  // namespace engine
