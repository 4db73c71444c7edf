#pragma once
#include <glm/vec2.hpp>

namespace ui {

/// When a press came. Between two frames nobody knows exactly: it is the earliest moment that can be.
struct PressTime {
    double at = 0;
    double runBegan = 0;  // with the first press of the run that it belongs to

    /// Whether it can be meant for what has been there since that moment: the run began later, or has gone on for long.
    bool IsFor(double since) const;
};

/// How the player presses, whatever he meets. Presses with less than `REST` between them are one run. All times are
/// those of the frames' `Clock::unscaled`, in which a very slow frame counts for less, as nobody sees more in it.
class Hand {
public:
    static constexpr double REST = .4;

    /// A finger, the mouse or a key presses.
    static PressTime Note();
    static const PressTime& LastPress();
    /// The press that would be noted now.
    static PressTime NextPress();
    /// Whether that would begin a run.
    static bool HasRested();

    /// Where on the interface the mouse is. A captured cursor comes free there.
    static const glm::vec2& Place();
    static void MoveTo(const glm::vec2& place);

    /// For the input, at the begin of each frame.
    static void BeginFrame();
};

}  // namespace ui
