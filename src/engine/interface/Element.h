#pragma once
#include "engine/Engine.h"
#include "engine/interface/Color.h"
#include "engine/interface/Font.h"
#include "engine/interface/Image.h"

namespace ui {

/// What elements draw with, in the units of their object. Runs without a window have none.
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

/// What can be seen of an object. It fills the object's rectangle.
class Element : public engine::Component {
public:
    /// Without a colour of its own it has that of what it stands on: dark on a lime button, else light.
    const ui::Color& Color() const { return _color ? *_color : _colorBelow; }
    void SetColor(const ui::Color& color);
    virtual void Draw(Painter& painter) const = 0;

    /// For whoever is below: gives the colour to all elements of a tree that have none.
    static void SetColorBelow(engine::SceneObject& tree, const ui::Color& color);

protected:
    std::optional<ui::Color> _color;

private:
    ui::Color _colorBelow{"paper"};
};

/// The rectangle around all that can be seen of a tree, in the space of the object that is given, else in the world.
Rect BoundsOf(const engine::SceneObject& tree, const engine::SceneObject* in = nullptr);
/// An object's rectangle in the world.
Rect RectOf(const engine::SceneObject& object);

}  // namespace ui
