#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

namespace engine {

/// Colours by the names that models paint with.
using Colors = std::map<std::string, ui::Color, std::less<>>;

/// Whether light and shade fall on a material.
NAMED_ENUM(Shader, int, Lit, Unlit)

/// How a renderer dresses its model: other colours for some of its names, such as an enemy's cloth, and a tint over
/// all of it. Its file has rows of a name and a value: "shader Unlit", "tint #FFFFFF80", "cloth #8C7B68".
class Material {
public:
    /// The one that all share, from the resource "<path>.material"; none if there is none.
    static std::shared_ptr<Material> Load(std::string_view path);
    /// Throws if a row cannot be read.
    Material(std::string name, std::string_view text);
    /// One that can be changed without changing this one. " (Instance)" is added to its name.
    std::shared_ptr<Material> Copy() const;

    const std::string& Name() const { return _name; }
    engine::Shader Shader() const { return _shader; }
    /// With an alpha below 1, what lies behind shines through.
    const ui::Color& Tint() const { return _tint; }
    void SetTint(const ui::Color& tint);
    const engine::Colors& Colors() const { return _colors; }
    void SetColor(const std::string& name, const ui::Color& color);

    Event<> onChange;

private:
    std::string _name;
    engine::Shader _shader = engine::Shader::Lit;
    ui::Color _tint;
    engine::Colors _colors;
};
using MaterialPointer = std::shared_ptr<Material>;
/// In scene texts: its path among the resources.
bool ReadText(MaterialPointer& material, std::string_view path);

}  // namespace engine
