#pragma once
#include "game/state/project/GameIdentity.h"

namespace Novaru::Http {
class Server;
}

namespace Novaru::ProjectLayer {

/// The build's identity and the constants that the whole client shares.
class Project : public GameIdentity {
public:
    static constexpr float SWIPE_SCROLLING_FIRST_SCROLL_THRESHOLD = 10;
    static constexpr float DOWNLOAD_INVOCATION_REPEAT_RATE = 20;
    static constexpr float SHOP_ITEM_CELL_CELLSPACING = 2;
    /// The offset between the game's time stamps and Unix time: 365 days.
    static constexpr double TIME_BUGFIX_1970_SECONDS = 31'536'000;
    static constexpr int FREE_UNIT_ID = 6;
    static constexpr int MAX_NAME_LENGTH = 14;

    static constexpr float SOUND_VOLUME_SCROLLER_MULTIPLIER = 2;
    static constexpr float DEFAULT_MUSIC_VOLUME = 0.2f;
    static constexpr float DEFAULT_SOUND_VOLUME = 0.5f;
    static constexpr float DEFAULT_TURRET_ROTATION_SENSITIVITY = 0.5f;
    static constexpr float DEFAULT_UNIT_TO_CAMERA_DISTANCE = 0.5f;
    static constexpr float DEFAULT_CAMERA_TO_UNIT_SCROLLVALUE = 0.4f;
    static constexpr int DEFAULT_GRAPHICS_LEVEL = 4;
    static constexpr int DEFAULT_TURRET_CONTROL_TYPE_INT = 0;
    static constexpr bool DEFAULT_CENTERING_TURRET_BUTTON_BOOL_VALUE = true;
    static constexpr bool DEFAULT_IS_MOUSE_CONTROLLED_CAMERA_BOOL_VALUE = false;
    static constexpr bool DEFAULT_IS_AUTOAIM_ON_BOOL_VALUE = true;
    static constexpr bool DEFAULT_IS_SWAP_CONTROLS_BOOL_VALUE = false;

    /// Whether the build targets a mobile platform. platform::Device says whether the actual device is hand-held.
    static bool IsMobilePlatform();
    static int GetSDKLevel();

    /// The games' titles at outside services.
    static const std::map<Game, std::string>& ServiceGameNames();
    /// The game servers of the legacy request layer, which defines this: the test server, Europe, Asia.
    static const std::vector<Http::Server>& Servers();
};

}  // namespace Novaru::ProjectLayer
