#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "engine/interface/look/Font.h"
#include "engine/interface/look/Image.h"

namespace ui {

/// Draws images and letters for elements, in the units of their object. Runs without a window have none.
class Painter {
public:
    /// A part of the image, which is taken at the given scale, stretched over the place.
    virtual void Draw(const ImagePointer& image, float scale, const Rect& part, const Rect& place,
                      const Color& color) = 0;
    /// A letter whose base line begins at the point.
    virtual void Draw(const Glyph& glyph, float size, const glm::vec2& at, const Color& color) = 0;

protected:
    ~Painter() = default;
};

/// The base of visible components, such as images and texts. An element fills its object's rectangle.
class Element : public engine::Component {
public:
    /// Without a colour of its own it has that of what it stands on: dark on a lime button, else light.
    ui::Color Color() const { return _overrideColor ? *_overrideColor : _color ? *_color : ColorBelow(); }
    void SetColor(const ui::Color& color);
    /// Draws it in this colour until an empty value restores the usual one.
    void OverrideColor(const std::optional<ui::Color>& color);
    /// Keeps the colour.
    void SetAlpha(float alpha);
    /// Within a canvas, a higher one lies over a lower one, whatever their depths.
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order);
    /// What it covers, in the units of its object.
    virtual Rect Covered() const { return Rect::Around({0, 0}, Owner().Size()); }
    virtual void Draw(Painter& painter) const = 0;

    /// Sets the colour of all elements of the tree that have none of their own. A background calls it for what stands
    /// on it.
    static void SetColorBelow(engine::SceneObject& tree, const ui::Color& color);

protected:
    virtual ui::Color ColorBelow() const { return _colorBelow; }

private:
    std::optional<ui::Color> _color, _overrideColor;
    int _sortingOrder = 0;
    ui::Color _colorBelow{"paper"};
};

/// The rectangle around all that can be seen of a tree, in the space of the object that is given, else in the world.
Rect BoundsOf(const engine::SceneObject& tree, const engine::SceneObject* in = nullptr);
/// An object's rectangle, in the space of the object that is given, else in the world.
Rect RectOf(const engine::SceneObject& object, const engine::SceneObject* in = nullptr);

}  // namespace ui
