#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

namespace engine {

/// Colours by the names that models paint with.
using Colors = std::map<std::string, ui::Color, std::less<>>;

/// How a material is drawn. All but Unlit take light and shade; Outline adds a line around the model, and RimLight a
/// glow on the faces that are seen at a slant.
NAMED_ENUM(Shader, int, Lit, Unlit, Outline, RimLight)
/// By one of the names above, or one that `assets/shaders.txt` gives it; none for any other name.
std::optional<Shader> FindShader(std::string_view name);

/// How a renderer dresses its model: other colours for some of its names, such as an enemy's cloth, and a tint over
/// all of it. Its file has rows of a name and a value: "shader Unlit", "tint #FFFFFF80", "cloth #8C7B68",
/// "order 3002", "_Outline 0.04".
class Material {
public:
    /// Higher draw orders are drawn later; those above the last solid one after the sky, from back to front.
    static constexpr int SOLID_ORDER = 2000, LAST_SOLID_ORDER = 2500, TRANSLUCENT_ORDER = 3000;
    /// The colours and numbers that shaders read. The width is in metres.
    static constexpr std::string_view OUTLINE_WIDTH = "_Outline", OUTLINE_COLOR = "_OutlineColor",
                                      RIM_COLOR = "_RimColor";

    /// The one that all share, from the resource "<path>.material"; none if there is none.
    static std::shared_ptr<Material> Load(std::string_view path);
    /// Throws if a row cannot be read.
    Material(std::string name, std::string_view text);
    /// One that can be changed without changing this one. " (Instance)" is added to its name.
    std::shared_ptr<Material> Copy() const;

    const std::string& Name() const { return _name; }
    engine::Shader Shader() const { return _shader; }
    void SetShader(engine::Shader shader);
    /// Unless one was set, it follows from the tint's alpha.
    int DrawOrder() const { return _drawOrder.value_or(_tint.a < 1 ? TRANSLUCENT_ORDER : SOLID_ORDER); }
    void SetDrawOrder(int order);
    /// With an alpha below 1, what lies behind shines through.
    const ui::Color& Tint() const { return _tint; }
    void SetTint(const ui::Color& tint);
    const engine::Colors& Colors() const { return _colors; }
    void SetColor(const std::string& name, const ui::Color& color);
    std::optional<ui::Color> FindColor(std::string_view name) const;
    /// 0 for a name that it does not know.
    float Number(std::string_view name) const;
    void SetNumber(const std::string& name, float number);

    Event<> onChange;

private:
    std::string _name;
    engine::Shader _shader = engine::Shader::Lit;
    ui::Color _tint;
    engine::Colors _colors;
    std::map<std::string, float, std::less<>> _numbers;
    std::optional<int> _drawOrder;
};
using MaterialPointer = std::shared_ptr<Material>;
/// In scene texts: its path among the resources.
bool ReadText(MaterialPointer& material, std::string_view path);

}  // namespace engine
