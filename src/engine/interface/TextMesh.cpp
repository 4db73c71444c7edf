#include "engine/interface/TextMesh.h"

#include "engine/text/Culture.h"
#include "engine/text/Phrases.h"
#include "engine/text/Strings.h"

COMPONENT(ui::TextMesh, _text, _font, _fontSize, _lineHeight, _widest, _wrap, _colors, _capitals);

namespace ui {

namespace {
constexpr char32_t FIRST_ASIAN = 0x2E80, FIRST_KOREAN = 0xAC00, LAST_KOREAN = 0xD7A3;
constexpr float LONGEST_WORD = 20;  // in letter sizes; a longer one, such as an address, would shrink all the text
constexpr float MOST_SHRUNK = .8f;
constexpr std::size_t MOST_LETTERS = 50'000;  // a longer text, as a server could send, would hold up the game

/// A tag is laid out as a letter without a glyph or a width, whose code says whether it begins or ends the strike.
constexpr std::string_view STRIKE_BEGIN = "<s>", STRIKE_END = "</s>";
constexpr char32_t STRIKE_BEGIN_CODE = 1, STRIKE_END_CODE = 2;
constexpr float STRIKE_BOTTOM = .3f, STRIKE_TOP = .4f;  // above the base line, in letter sizes

/// Empty if the text does not begin with one.
std::string_view TagAtStart(std::string_view text) {
    return text.starts_with(STRIKE_BEGIN) ? STRIKE_BEGIN : text.starts_with(STRIKE_END) ? STRIKE_END : "";
}

void Strike(Painter& painter, const glm::vec2& at, float advance, float size, const Color& color) {
    const ImagePointer fill = Image::Named("fill");
    painter.Draw(fill, 1, {fill->border, fill->border},
                 {at + glm::vec2(0, STRIKE_BOTTOM) * size, at + glm::vec2(advance, STRIKE_TOP) * size}, color);
}

bool IsKerned(char32_t code) { return code > ' ' && code < FIRST_ASIAN; }

bool IsKatakana(char32_t code) { return code >= U'ァ' && code <= U'ー'; }
bool IsJapanese(char32_t code) { return code >= U'ぁ' && code <= U'ー'; }
bool IsAsian(char32_t code) { return code >= FIRST_ASIAN; }

/// Korean has blanks between its words, a run of katakana is one word, and closing signs stay with what they close.
bool MayBreakBetween(char32_t before, char32_t code) {
    if (before == ' ' || (IsKatakana(before) && IsKatakana(code))) return false;
    if (code < FIRST_ASIAN || (code >= FIRST_KOREAN && code <= LAST_KOREAN)) return false;
    return !std::u32string_view(U"、。，．！？：；）」』】ー々っゃゅょッャュョァィゥェォ").contains(code);
}

/// Asian letters never lean, so a text that has some stands upright as a whole.
const Font& FitFont(const Font& font, std::string_view text) {
    const bool leans = &font == Font::Named("italic");
    return leans && std::ranges::any_of(engine::ToCharacters(text), IsAsian) ? *Font::Named("bold") : font;
}

/// Lines may begin with any Chinese letter, but in Japanese only with a phrase, unless that is too long for a line.
template <class Letter> void MarkLineStarts(std::vector<Letter>& letters, float longestPhrase) {
    for (std::size_t i = 1; i < letters.size(); ++i)
        letters[i].mayBeginLine = MayBreakBetween(letters[i - 1].code, letters[i].code);
    if (std::ranges::none_of(letters, IsJapanese, &Letter::code)) return;
    std::u32string codes;
    for (const Letter& letter : letters) codes += letter.code;
    const std::vector<bool> starts = engine::PhraseStarts(codes);
    for (std::size_t begin = 0, end = 0; begin < letters.size(); begin = end) {
        letters[begin].mayBeginLine = begin > 0 && codes[begin - 1] != ' ';
        float width = 0;
        do width += letters[end++].advance;
        while (end < letters.size() && !starts[end]);
        if (width > longestPhrase) continue;
        for (std::size_t i = begin + 1; i < end; ++i) letters[i].mayBeginLine = false;
    }
}

/// The lines, of which those that are still too wide go on in further ones, wherever the width ends.
template <class Line> std::vector<Line> CutWords(const std::vector<Line>& lines, const auto& letters, float widest) {
    std::vector<Line> cut;
    for (const Line& line : lines) {
        cut.push_back({line.begin, line.end, 0});
        for (std::size_t i = line.begin; i < line.end; ++i) {
            if (cut.back().width + letters[i].advance > widest && i > cut.back().begin) {
                cut.back().end = i;
                cut.push_back({i, line.end, 0});
            }
            cut.back().width += letters[i].advance;
        }
    }
    return cut;
}

/// A last line of one short word looks like a mistake: then all lines get about as long as each other.
template <class Line> std::vector<Line> Even(std::vector<Line> lines, const auto& breakAt) {
    constexpr float SHORT = .35f;
    constexpr int TRIES = 6;
    float width = std::ranges::max(lines, {}, &Line::width).width, tooNarrow = width / 2;
    if (lines.size() < 2 || lines.back().width > width * SHORT) return lines;
    for (int i = 0; i < TRIES; ++i) {
        const float middle = (tooNarrow + width) / 2;
        std::vector<Line> narrower = breakAt(middle);
        const bool fits =
            narrower.size() == lines.size() && std::ranges::max(narrower, {}, &Line::width).width <= middle;
        (fits ? width : tooNarrow) = middle;
        if (fits) lines = std::move(narrower);
    }
    return lines;
}
}  // namespace

void TextMesh::SetText(std::string text) {
    if (text == _text) return;
    _text = std::move(text);
    Lay();
}

glm::vec2 TextMesh::Measure(std::string_view text) const { return Lay(text).size; }

void TextMesh::SetFont(const ui::Font& font) {
    if (std::exchange(_font, &font) != &font) Lay();
}

void TextMesh::SetScale(const glm::vec3& scale) {
    if (scale == Owner().Place().scale) return;
    Owner().SetScale(scale);
    onChange.Raise(this);
}

void TextMesh::SetWidest(float widest) {
    if (std::exchange(_widest, widest) != widest) Lay();
}

float TextMesh::Limit() const {
    if (_widest > 0) return _widest;
    return _widest < 0 && Owner().Parent() ? std::max(1.f, Owner().Parent()->Size().x + _widest) : INFINITY;
}

void TextMesh::OnReshaped() {
    if (_widest < 0 && Limit() != _limit) Lay();
}

void TextMesh::Lay() {
    _limit = Limit();
    _block = Lay(_text);
    engine::SceneObject::NoteChange();
    Owner().SetSize(_block.size);
    onChange.Raise(this);
}

TextMesh::Block TextMesh::Lay(std::string_view text) const {
    Block block{_capitals ? Read(engine::Culture().ToUpper(text)) : Read(text), _fontSize, {}};
    if (block.letters.empty()) return block;
    auto widestOf = [](auto& lines) { return std::ranges::max(lines, {}, &Line::width).width; };
    float limit = Limit() / _fontSize;  // from here on in letter sizes
    if (limit < INFINITY) MarkLineStarts(block.letters, limit / MOST_SHRUNK);
    auto lines = Break(block.letters, _wrap ? limit : INFINITY);
    if (_wrap && widestOf(lines) > std::max(limit * 1.5f, LONGEST_WORD)) lines = CutWords(lines, block.letters, limit);
    else lines = Even(std::move(lines), [&](float widest) { return Break(block.letters, widest); });
    float width = widestOf(lines);
    if (width > limit) {
        float scale = std::max(MOST_SHRUNK, limit / width);
        lines = Even(Break(block.letters, limit / scale), [&](float widest) { return Break(block.letters, widest); });
        width = widestOf(lines);
        block.fontSize *= std::min(scale, limit / width);  // rather than cut a word
    }
    float side = DirectionOf(Owner().Place().align).x;
    float y = float(lines.size() - 1) * _lineHeight * .5f - .355f;  // capitals stand in the middle
    for (const Line& line : lines) {
        float x = side * (width - line.width) * .5f - line.width * .5f;
        for (std::size_t i = line.begin; i < line.end; ++i) {
            block.letters[i].at = glm::vec2(x, y) * block.fontSize;
            x += block.letters[i].advance;
        }
        y -= _lineHeight;
    }
    block.size = glm::vec2(width, float(lines.size() - 1) * _lineHeight + 1.17f) * block.fontSize;
    return block;
}

std::vector<TextMesh::Letter> TextMesh::Read(std::string_view text) const {
    const ui::Font& font = FitFont(*_font, text);
    std::vector<Letter> letters;
    letters.reserve(std::min(text.size(), MOST_LETTERS));
    std::optional<ui::Color> color;
    while (!text.empty() && letters.size() < MOST_LETTERS) {
        std::size_t digits = !_colors ? 0 : text.starts_with("^C") ? 8 : text.starts_with("^c") ? 4 : 0;
        if (ui::Color read; digits && text.size() >= 2 + digits && ReadHex(read, text.substr(2, digits))) {
            color = read;
            text.remove_prefix(2 + digits);
            continue;
        }
        if (const std::string_view tag = TagAtStart(text); _colors && !tag.empty()) {
            letters.push_back({tag == STRIKE_BEGIN ? STRIKE_BEGIN_CODE : STRIKE_END_CODE, nullptr, color, 0});
            text.remove_prefix(tag.size());
            continue;
        }
        const bool isEscape = text.starts_with("^^") || (text.starts_with('^') && !TagAtStart(text.substr(1)).empty());
        if (_colors && isEscape) text.remove_prefix(1);
        char32_t code = engine::TakeCharacter(text);
        const Glyph& glyph = font.Find(code == '\n' ? ' ' : code);
        if (!letters.empty() && IsKerned(letters.back().code) && IsKerned(code))
            letters.back().advance += font.Kerning(letters.back().code, code);
        letters.push_back({code, &glyph, color, glyph.advance});
    }
    return letters;
}

std::vector<TextMesh::Line> TextMesh::Break(const std::vector<Letter>& letters, float widest) {
    std::vector<Line> lines{{0, letters.size(), 0}};
    Line last{0, 0, 0};     // where the line could end: there it has this width,
    float x = 0, next = 0;  // and the next line begins at this x
    for (std::size_t i = 0; i < letters.size(); ++i) {
        char32_t code = letters[i].code;
        float end = x + letters[i].advance;
        if (code == ' ' || code == '\n') last = {i + 1, i, x}, next = end;
        if (letters[i].mayBeginLine && i > lines.back().begin) last = {i, i, x}, next = x;
        x = end;
        bool isTooLong = x > widest && code != ' ' && last.begin > lines.back().begin;
        if (!isTooLong && code != '\n') continue;
        lines.back().end = last.end;
        lines.back().width = last.width;
        lines.push_back({last.begin, letters.size(), 0});
        x -= next;
    }
    lines.back().width = x;
    return lines;
}

/// Letters with a colour of their own still fade with the text.
void TextMesh::Draw(Painter& painter) const {
    const ui::Color own = Color();
    bool isStruck = false;
    for (const Letter& letter : _block.letters) {
        if (!letter.glyph) isStruck = letter.code == STRIKE_BEGIN_CODE;
        if (!letter.glyph || letter.code == '\n') continue;
        ui::Color color = letter.color.value_or(own);
        if (letter.color) color.a *= own.a;
        if (letter.code != ' ') painter.Draw(*letter.glyph, _block.fontSize, letter.at, color);
        if (isStruck) Strike(painter, letter.at, letter.advance, _block.fontSize, color);
    }
}

std::string WithoutCodes(std::string_view text) {
    std::string plain;
    for (; !text.empty(); text.remove_prefix(1)) {
        if (text.front() == '^' || !TagAtStart(text).empty()) plain += '^';
        plain += text.front();
    }
    return plain;
}

}  // namespace ui
