#pragma once
#include "engine/interface/Ui.h"

namespace Novaru::Loading {

/// The light and the figure that say how far away a server is.
class PingIndicator : public engine::Component {
public:
    /// Milliseconds. 0 is not known, and changes nothing.
    void SetPing(int ping);
    void Reset();

protected:
    void OnWake() override { Reset(); }

private:
    engine::Ref<ui::Sprite> _sprite;
    engine::Ref<ui::TextMesh> _text;
    std::string _defaultSpriteName = "btnBlack_v2";
    int _pingGood = 200;
};

}  // namespace Novaru::Loading
