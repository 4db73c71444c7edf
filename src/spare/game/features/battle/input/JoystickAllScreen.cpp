#include "engine/Engine.h"

/// The settings of a stick that covers the whole screen. It moves nothing itself.
class JoystickAllScreen : public engine::Component {
public:
    std::string horizontalAxisKey = "Right Stick X", verticalAxisKey = "Right Stick Y";
    int mode = 0;
    bool mouseSupport = true;
    bool IsOn = false;
};

COMPONENT(JoystickAllScreen, horizontalAxisKey, verticalAxisKey, mode, mouseSupport, IsOn);
