#pragma once
#include "engine/interface/Element.h"

namespace ui {

/// A text. Its object has always just the text's size, and lines keep to the side that the object keeps to.
class TextMesh : public Element {
public:
    const std::string& Text() const { return _text; }
    void SetText(std::string text);
    /// The size that it would have with this text.
    glm::vec2 Measure(std::string_view text) const;
    const ui::Font& Font() const { return *_font; }
    void SetFont(const ui::Font& font);
    /// The greatest width. 0: no limit; negative: the width of the object above, less this much. A longer text shrinks
    /// to 80 % and then breaks into lines; with `wrap` it breaks at once.
    void SetWidest(float widest);
    /// The width that this comes to now; infinite if any will do.
    float Limit() const;
    /// Sets the object's scale and raises `onChange`.
    void SetScale(const glm::vec3& scale);
    /// Whether "^C" + RRGGBBAA or "^c" + RGBA colours what follows, and "^^" is "^".
    bool HasColors() const { return _colors; }
    void Draw(Painter& painter) const override;

    engine::Event<engine::Ref<TextMesh>> onChange;  // of its text, font or scale

protected:
    void OnInjected() override { Lay(); }
    void OnReshaped() override;

private:
    struct Letter {
        char32_t code;
        const Glyph* glyph;
        std::optional<ui::Color> color;
        float advance;  // kerned with the next one
        glm::vec2 at{0};
        bool mayBeginLine = false;  // also without a blank before it
    };
    struct Line {
        std::size_t begin, end;
        float width;
    };
    struct Block {
        std::vector<Letter> letters;
        float fontSize = 0;
        glm::vec2 size{0};
    };
    void Lay();
    Block Lay(std::string_view text) const;
    std::vector<Letter> Read(std::string_view text) const;
    static std::vector<Line> Break(const std::vector<Letter>& letters, float widest);

    std::string _text;
    const ui::Font* _font = ui::Font::Named("regular");
    float _fontSize = 28, _lineHeight = 1.2f, _widest = 0;
    bool _wrap = false;
    bool _colors = true;
    bool _capitals = false;  // only as it is drawn
    float _limit = 0;        // with which it was laid
    Block _block;
};

/// For names from outside: shown as they are, whatever codes they hold.
std::string WithoutCodes(std::string_view text);

}  // namespace ui
