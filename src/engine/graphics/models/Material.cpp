/*
 * Finds shaders and materials by name and holds the values that a material is drawn with. Load
 * hands out one shared object for a path as long as somebody keeps it, and the constructor fills
 * it from rows of text. The setters write their value first and raise onChange afterwards, so a
 * listener already reads the new state. A look-up of an unknown name gives a neutral value or
 * none, and adds nothing to the maps.
 */
#include "engine/graphics/models/Material.h"

#include "engine/storage/Resources.h"
#include "engine/text/Rows.h"

namespace engine {

std::optional<Shader> FindShader(std::string_view name) {
    static PerRun<std::map<std::string, Shader, std::less<>>> otherNames;
    if (const std::optional<Shader> shader = FromName<Shader>(name)) return shader;
    // Read when a name is first none of the enum's own, which win over the file's. A row "Outline
    // Toon Basic" makes "Toon Basic" another name for Outline, as the words after the first are
    // joined by single spaces.
    if (otherNames->empty())
        ForEachRow("shaders.txt", Resources::Current().Read("shaders.txt").value_or(""), [](const Words& words) {
            (*otherNames)[fmt::format("{}", fmt::join(words | std::views::drop(1), " "))] = ReadWord<Shader>(words[0]);
        });
    const auto found = otherNames->find(name);
    return found == otherNames->end() ? std::nullopt : std::optional(found->second);
}

MaterialPointer Material::Load(std::string_view path) {
    static PerRun<std::map<std::string, std::weak_ptr<Material>>> loaded;
    // Weak, so that the map keeps no material alive: once its last user lets go, the next call
    // reads the text again.
    std::weak_ptr<Material>& known = (*loaded)[std::string(path)];
    if (MaterialPointer material = known.lock()) return material;
    const std::optional<std::string> text = Resources::Current().Read(fmt::format("resources/{}.material", path));
    if (!text) return nullptr;
    // "a/b/steel" is named "steel". Without a slash rfind gives npos, and npos + 1 is 0, so the
    // whole path stays.
    auto material = std::make_shared<Material>(std::string(path.substr(path.rfind('/') + 1)), *text);
    known = material;
    return material;
}

Material::Material(std::string name, std::string_view text) : _name(std::move(name)) {
    ForEachRow(_name, text, [this](const Words& words) {
        if (words.size() != 2) throw std::runtime_error("a name and a value are needed");
        if (words[0] == "shader") _shader = ReadWord<engine::Shader>(words[1]);
        else if (words[0] == "tint") _tint = ReadWord<ui::Color>(words[1]);
        else if (words[0] == "order") _drawOrder = ReadWord<int>(words[1]);
        else if (float number = 0; ReadText(number, words[1])) _numbers[std::string(words[0])] = number;
        else _colors[std::string(words[0])] = ReadWord<ui::Color>(words[1]);
    });
}

MaterialPointer Material::Copy() const {
    auto copy = std::make_shared<Material>(*this);
    copy->_name += INSTANCE_POSTFIX;
    copy->onChange = {};
    return copy;
}

void Material::CopyPropertiesFrom(const Material& other) {
    _shader = other._shader;
    _tint = other._tint;
    _colors = other._colors;
    _numbers = other._numbers;
    _textures = other._textures;
    _matrices = other._matrices;
    _drawOrder = other._drawOrder;
    // Raised once, when all values are in, so that no listener sees a mixture of both materials.
    onChange.Raise();
}

void Material::SetTint(const ui::Color& tint) {
    _tint = tint;
    onChange.Raise();
}

void Material::SetColor(const std::string& name, const ui::Color& color) {
    _colors[name] = color;
    onChange.Raise();
}

std::optional<ui::Color> Material::FindColor(std::string_view name) const {
    const auto found = _colors.find(name);
    return found == _colors.end() ? std::nullopt : std::optional(found->second);
}

float Material::Number(std::string_view name) const {
    const auto found = _numbers.find(name);
    return found == _numbers.end() ? 0 : found->second;
}

void Material::SetNumber(const std::string& name, float number) {
    _numbers[name] = number;
    onChange.Raise();
}

Material::Texture Material::FindTexture(std::string_view name) const {
    const auto found = _textures.find(name);
    return found == _textures.end() ? Texture() : found->second;
}

glm::mat4 Material::Matrix(std::string_view name) const {
    const auto found = _matrices.find(name);
    return found == _matrices.end() ? glm::mat4(1) : found->second;
}

void Material::SetMatrix(const std::string& name, const glm::mat4& matrix) {
    // Unlike the other setters, this one stays silent if the matrix is the same as before.
    if (std::exchange(_matrices[name], matrix) != matrix) onChange.Raise();
}

void Material::SetTexture(const std::string& name, Texture texture) {
    _textures[name] = std::move(texture);
    onChange.Raise();
}

void Material::SetShader(engine::Shader shader) {
    _shader = shader;
    onChange.Raise();
}

void Material::SetDrawOrder(int order) {
    _drawOrder = order;
    onChange.Raise();
}

// On failure the pointer is null, not what it held before.
bool ReadText(MaterialPointer& material, std::string_view path) { return bool(material = Material::Load(path)); }

}  // namespace engine
