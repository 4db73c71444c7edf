#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

namespace ui {
struct Image;
}

namespace engine {

/// Colours by the names that models paint with.
using Colors = std::map<std::string, ui::Color, std::less<>>;

/// How a material is drawn. All but Unlit take light and shade; Outline adds a line around the model, and RimLight a
/// glow on the faces that are seen at a slant.
NAMED_ENUM(Shader, int, Lit, Unlit, Outline, RimLight)
/// By one of the names above, or one that `assets/shaders.txt` gives it; none for any other name.
std::optional<Shader> FindShader(std::string_view name);

/// Changes the look of a renderer's model: other colours for some of its named colours, such as an enemy's cloth, and a
/// tint over all of it. Its file has rows of a name and a value: "shader Unlit", "tint #FFFFFF80", "cloth #8C7B68",
/// "order 3002", "_Outline 0.04".
class Material {
public:
    /// Higher draw orders are drawn later; those above the last solid one after the sky, from back to front.
    static constexpr int SOLID_ORDER = 2000, LAST_SOLID_ORDER = 2500, TRANSLUCENT_ORDER = 3000;
    /// The colours and numbers that shaders read. The width is in metres.
    static constexpr std::string_view OUTLINE_WIDTH = "_Outline", OUTLINE_COLOR = "_OutlineColor",
                                      RIM_COLOR = "_RimColor";
    /// With this texture, what a model paints as "cloth" wears a pattern: the mask's red, green and blue choose among
    /// the three colours. The texture's scale is how often it repeats in a metre.
    static constexpr std::string_view PATTERN_MASK = "_CamufTex";
    static constexpr std::array<std::string_view, 3> PATTERN_COLORS{"_Color1", "_Color2", "_Color3"};
    static constexpr std::string_view INSTANCE_POSTFIX = " (Instance)";

    struct Texture {
        std::shared_ptr<const ui::Image> image;
        glm::vec2 scale{1}, offset{0};
    };

    /// The shared material of the resource "<path>.material"; none if there is none.
    static std::shared_ptr<Material> Load(std::string_view path);
    /// Throws if a row cannot be read.
    Material(std::string name, std::string_view text);
    /// A copy that can be changed without changing this one. " (Instance)" is added to its name.
    std::shared_ptr<Material> Copy() const;
    /// Takes all of the other's values, and keeps its own name.
    void CopyPropertiesFrom(const Material& other);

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
    /// One without an image for a name that it does not know.
    Texture FindTexture(std::string_view name) const;
    void SetTexture(const std::string& name, Texture texture);
    /// The identity for a name that it does not know.
    glm::mat4 Matrix(std::string_view name) const;
    void SetMatrix(const std::string& name, const glm::mat4& matrix);

    Event<> onChange;

private:
    std::string _name;
    engine::Shader _shader = engine::Shader::Lit;
    ui::Color _tint;
    engine::Colors _colors;
    std::map<std::string, float, std::less<>> _numbers;
    std::map<std::string, Texture, std::less<>> _textures;
    std::map<std::string, glm::mat4, std::less<>> _matrices;
    std::optional<int> _drawOrder;
};
using MaterialPointer = std::shared_ptr<Material>;
/// In scene texts: its path among the resources.
bool ReadText(MaterialPointer& material, std::string_view path);

}  // namespace engine
