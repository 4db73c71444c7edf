#pragma once
#include "engine/interface/Ui.h"

namespace Novaru::Loading {

/// Shows a server's ping as a coloured light and a number.
class PingIndicator : public engine::Component {
public:
    /// Shows a ping in milliseconds; 0 means unknown and is ignored.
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
