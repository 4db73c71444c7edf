#include "engine/interface/controls/ButtonKey.h"
#include "game/state/project/input/Input.h"

/// Makes the Back key click its object's button, which answers No to a question or closes a message.
class RefusalKey : public ui::ButtonKey {
protected:
    bool WentDown() const override { return Novaru::Input::GetButtonDown("Back"); }
};

COMPONENT(RefusalKey);
