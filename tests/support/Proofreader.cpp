#include "support/Proofreader.h"

#include "game/common/localization/Localizer.h"
#include "game/ui/menus/ContextMenu.h"

using engine::SceneObject;

namespace {
constexpr float SMALLEST_LETTERS = 18;         // a key's 24 units, shrunk as far as a text may be, and a little less
constexpr float TOLERANCE = 3;                 // units by which letters may touch what they should not
constexpr float OPAQUE = .6f;                  // from here on a plate hides what lies behind it
constexpr float LARGEST_ICON = 160;            // anything larger is a drawing
constexpr float ICON_MARGIN = .12f;            // of an icon, at each side
constexpr float CAPITALS = .72f, TAILS = .2f;  // how far letters reach above and below the base line

/// Draws nothing, and notes where the letters would be.
class LetterRuler final : public ui::Painter {
public:
    void Draw(const ui::ImagePointer&, float, const ui::Rect&, const ui::Rect&, const ui::Color&) override {}
    void Draw(const ui::Glyph& glyph, float letterSize, const glm::vec2& at, const ui::Color&) override {
        ink = ink.With({at - glm::vec2(0, TAILS * letterSize), at + glm::vec2(glyph.advance, CAPITALS) * letterSize});
        size = letterSize;
        hasUnknownLetter |= glyph.index == 0;
    }

    ui::Rect ink;
    float size = 0;
    bool hasUnknownLetter = false;
};

ui::Interface& ShownInterface() { return engine::Runtime::Current().services.Get<ui::Interface>(); }

std::string PathOf(const SceneObject& object) {
    std::string path = object.Name();
    for (const SceneObject* above = object.Parent(); above && above->Parent(); above = above->Parent())
        path.insert(0, fmt::format("{}/", above->Name()));
    return path;
}

ui::Rect ToWorld(const SceneObject& object, const ui::Rect& rect) {
    const glm::vec2 first(object.ToWorld() * glm::vec4(rect.min, 0, 1)),
        second(object.ToWorld() * glm::vec4(rect.max, 0, 1));
    return {glm::min(first, second), glm::max(first, second)};
}

bool IsAbove(const SceneObject& above, const SceneObject* object) {
    while (object && object != &above) object = object->Parent();
    return object;
}

ui::Rect Grown(const ui::Rect& rect, float by) { return {rect.min - by, rect.max + by}; }

bool Contains(const ui::Rect& outer, const ui::Rect& inner) { return outer.Holds(inner.min) && outer.Holds(inner.max); }

bool Overlap(const ui::Rect& one, const ui::Rect& other) {
    const ui::Rect common = one.Common(other);
    return !common.IsEmpty() && glm::all(glm::greaterThan(common.Size(), glm::vec2(TOLERANCE)));
}

/// Whether fingers can bring the object into view.
bool CanScroll(const SceneObject& object) {
    for (const SceneObject* above = object.Parent(); above; above = above->Parent())
        if (auto* area = above->Get<ui::ScrollArea>(); area && area->ContentLength() > area->VisibleLength())
            return true;
    return false;
}

/// A part of the look that things stand on, or a picture.
bool IsPlate(const ui::Sprite& sprite) {
    const std::string name = sprite.ImageName();
    return sprite.Image()->IsPicture() || name.starts_with("plate") || name == "fill" || name == "octagon";
}

/// Neither that nor a frame, a bar or the disc of a badge.
bool IsIcon(const ui::Sprite& sprite) {
    const std::string name = sprite.ImageName();
    return !IsPlate(sprite) && !sprite.IsSliced() && !name.starts_with("octagon") && name != "disc";
}
}  // namespace

std::vector<std::string> Proofreader::Read() {
    Collect();
    std::erase_if(_texts, [this](const Text& text) { return IsHidden(text); });
    for (const Text& text : _texts) CheckText(text);
    CheckOverlaps();
    for (const ui::Seen* button : _buttons) CheckButton(*button);
    return std::exchange(_faults, {});
}

void Proofreader::Collect() {
    _texts.clear();
    _plates.clear();
    _icons.clear();
    _buttons.clear();
    for (const ui::Seen& seen : ShownInterface().WhatIsSeen())
        if (seen.alpha > 0 && !seen.clip.IsEmpty()) Take(seen);
}

void Proofreader::Take(const ui::Seen& seen) {
    const SceneObject& object = *seen.object;
    if (auto* item = object.Get<ui::TouchItem>(); item && item->IsEnabled()) _buttons.push_back(&seen);

    const auto* element = object.Get<ui::Element>();
    if (!element || !element->IsEnabled()) return;
    const float alpha = seen.alpha * element->Color().a;
    if (const auto* label = object.Get<ui::TextMesh>(); label && alpha > 0) {
        LetterRuler ruler;
        label->Draw(ruler);
        const float scale = glm::length(object.ToWorld()[1]);
        if (scale > 0 && !ruler.ink.IsEmpty())
            _texts.push_back(
                {&seen, label->Text(), ToWorld(object, ruler.ink), ruler.size * scale, ruler.hasUnknownLetter});
    }
    const auto* sprite = object.Get<ui::Sprite>();
    if (!sprite || !sprite->Image() || alpha < OPAQUE) return;
    const ui::Rect rect = ToWorld(object, sprite->Covered());
    if (IsIcon(*sprite) && std::max(rect.Size().x, rect.Size().y) <= LARGEST_ICON)
        _icons.push_back({&seen, rect, rect.Common(seen.clip)});
    if (IsPlate(*sprite)) {
        if (!Contains(Grown(rect, 1), ShownInterface().Extents()))
            return _plates.push_back({&seen, rect, rect.Common(seen.clip)});
        // A dimmed or whole screen: what lies behind it is out of use.
        _texts.clear();
        _plates.clear();
        _icons.clear();
        _buttons.clear();
    }
}

void Proofreader::CheckText(const Text& text) {
    const auto& localizer = *Localizer::Instance;
    if (text.hasUnknownLetter) Note(*text.seen, "has a letter that no font has", text.text);
    if (localizer.ContainsKey(text.text) && localizer.GetText(text.text) != text.text)
        Note(*text.seen, "shows a key", text.text);
    if (text.text.contains("%%") || text.text.starts_with("lbl") || text.text.contains("{0}"))
        Note(*text.seen, "shows a placeholder", text.text);
    if (text.letterSize < SMALLEST_LETTERS)
        Note(*text.seen, fmt::format("has letters of {:.0f} units", text.letterSize), text.text);
    CheckPlace(text);
    CheckCover(text);
    CheckIcons(text);
}

/// Within the screen, what cuts it off, and the plate that it stands on.
void Proofreader::CheckPlace(const Text& text) {
    const SceneObject& object = *text.seen->object;
    const bool canScroll = CanScroll(object);
    if (!canScroll && !Contains(Grown(text.seen->clip, TOLERANCE), text.ink))
        return Note(*text.seen, "is cut off", text.text);
    for (const Plate& plate : _plates | std::views::reverse) {
        if (!IsAbove(*plate.seen->object, &object) || !plate.rect.Holds(text.ink.Middle())) continue;
        if (!Contains(Grown(plate.rect, TOLERANCE), text.ink))
            Note(*text.seen, "leaves its plate " + plate.seen->object->Name(), text.text);
        break;
    }
}

/// By a plate over all of it, such as a window's.
bool Proofreader::IsHidden(const Text& text) const {
    return std::ranges::any_of(_plates, [&](const Plate& plate) {
        return plate.seen > text.seen && Contains(Grown(plate.visible, TOLERANCE), text.ink.Common(text.seen->clip));
    });
}

void Proofreader::CheckIcons(const Text& text) {
    for (const Plate& icon : _icons) {
        if (IsAbove(*icon.seen->object, text.seen->object)) continue;  // it is written on it, as on a drawn key
        const ui::Rect middle{icon.rect.min + icon.rect.Size() * ICON_MARGIN,
                              icon.rect.max - icon.rect.Size() * ICON_MARGIN};
        if (!Overlap(middle.Common(icon.visible), text.ink.Common(text.seen->clip))) continue;
        const bool isHidden = std::ranges::any_of(_plates, [&](const Plate& plate) {
            return plate.seen > icon.seen && Contains(plate.visible, middle.Common(text.ink));
        });
        if (!isHidden) Note(*text.seen, "runs into the icon " + PathOf(*icon.seen->object), text.text);
    }
}

/// A plate over a part of it, unless that is its own strike, or a menu that goes at the next tap.
void Proofreader::CheckCover(const Text& text) {
    for (const Plate& plate : _plates) {
        const SceneObject& object = *plate.seen->object;
        if (plate.seen < text.seen || IsAbove(*text.seen->object, &object) || object.GetAbove<Rozar::ContextMenu>())
            continue;
        if (Overlap(plate.visible, text.ink.Common(text.seen->clip)))
            return Note(*text.seen, "is covered by " + PathOf(object), text.text);
    }
}

void Proofreader::CheckOverlaps() {
    for (auto lower = _texts.begin(); lower != _texts.end(); ++lower)
        for (auto upper = lower + 1; upper != _texts.end(); ++upper) {
            const ui::Rect one = lower->ink.Common(lower->seen->clip), other = upper->ink.Common(upper->seen->clip);
            if (!Overlap(one, other) || lower->text == upper->text) continue;  // a text may have a shadow
            const bool isHidden = std::ranges::any_of(_plates, [&](const Plate& plate) {
                return plate.seen > lower->seen && plate.seen < upper->seen &&
                       Contains(plate.visible, one.Common(other));
            });
            if (!isHidden)
                Note(*lower->seen, fmt::format("overlaps {} \"{}\"", PathOf(*upper->seen->object), upper->text),
                     lower->text);
        }
}

/// A window or a control that waits wholly outside is out of use, unless the row that it belongs to begins on the
/// screen.
void Proofreader::CheckButton(const ui::Seen& seen) {
    const SceneObject& object = *seen.object;
    const ui::Rect rect = ui::RectOf(object);
    if (object.Get<ui::ScrollArea>() || CanScroll(object) || Contains(Grown(seen.clip, TOLERANCE), rect)) return;
    const auto* row = object.GetAbove<ui::Layout>();
    if (Overlap(seen.clip, rect) || (row && Overlap(seen.clip, ui::RectOf(row->Owner()))))
        Note(seen, "is outside the screen");
}

void Proofreader::Note(const ui::Seen& seen, std::string_view fault, std::string_view text) {
    _faults.push_back(
        fmt::format("{} {}{}", PathOf(*seen.object), fault, text.empty() ? "" : fmt::format(": \"{}\"", text)));
}
