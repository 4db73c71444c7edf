#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/interface/Ui.h"

/// Looks at the screen as a player would, and notes what is wrong with its texts and buttons: a text that is cut off,
/// covered, too small, or lies over another one; a key in a text's place; a letter that no font has; a button outside
/// the screen. It measures layouts and letters, so nothing has to be drawn.
class Proofreader {
public:
    /// A line for each fault: the object's path, what is wrong, and the text.
    std::vector<std::string> Read();

private:
    /// A text with the place of its letters in the world.
    struct Text {
        const ui::Seen* seen;
        std::string text;
        ui::Rect ink;
        float letterSize;
        bool hasUnknownLetter;
    };
    /// What hides whatever lies behind it.
    struct Plate {
        const ui::Seen* seen;
        ui::Rect rect, visible;  // whole, and what no list cuts off
    };

    void Collect();
    void Take(const ui::Seen& seen);
    bool IsHidden(const Text& text) const;
    void CheckText(const Text& text);
    void CheckPlace(const Text& text);
    void CheckCover(const Text& text);
    void CheckIcons(const Text& text);
    void CheckOverlaps();
    void CheckButton(const ui::Seen& seen);
    void Note(const ui::Seen& seen, std::string_view fault, std::string_view text = "");

    std::vector<const ui::Seen*> _buttons;
    std::vector<Text> _texts;
    std::vector<Plate> _plates, _icons;
    std::vector<std::string> _faults;
};
