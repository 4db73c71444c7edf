#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "game/features/diagnostics/panels/DebugRect.h"

namespace engine {
class Screen;
}

/// An immediate-mode overlay: shows what was drawn on it in this frame, reusing its objects from frame to frame.
class DebugCanvas : public engine::Component {
public:
    struct Style {
        ui::Color back, text{};
        engine::Align align = engine::Align::Center;
        int fontSize = 20;  // pixels
        bool isButton = false;
        bool operator==(const Style&) const = default;
    };

    /// The shared canvas, created on first use.
    static DebugCanvas& Current();
    /// Draws a box, label or button with a tinted background; call it before the late frame. Returns true for a button
    /// that was just clicked.
    bool Draw(const DebugRect& rect, std::string_view text, const Style& style, const ui::Color& tint);

protected:
    void OnLateFrame() override;

private:
    struct Look {
        DebugRect rect;
        std::string text;
        Style style;
        glm::ivec2 screen{0};
        bool operator==(const Look&) const = default;
    };
    struct Widget {
        engine::Ref<engine::SceneObject> object;
        Look look;
    };
    void AddWidget();
    void Show(engine::SceneObject& object, const Look& look) const;

    static inline engine::Ref<DebugCanvas> _instance;
    engine::Inject<engine::Screen> _screen;
    engine::Ref<engine::SceneObject> _model;
    std::vector<Widget> _widgets;
    std::size_t _drawn = 0;
    std::optional<DebugRect> _clicked;
};
