#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"
#include "engine/interface/look/Image.h"

/// The base of what paints a body kit: a mask that is loaded on demand, its scales, and the three colours.
class AbstractBodyKitPatternTextureParams {
public:
    /// The properties of a material that the pattern is drawn from.
    static constexpr const char *MASK_TEX_KEY = "_CamufTex", *COLOR_FIRST_KEY = "_Color1",
                                *COLOR_SECOND_KEY = "_Color2", *COLOR_THIRD_KEY = "_Color3";

    explicit AbstractBodyKitPatternTextureParams(int id) : _id(id) {}
    virtual ~AbstractBodyKitPatternTextureParams() = default;

    int Id() const { return _id; }
    const std::map<std::string, ui::Color>& PropertyKeysToColors() const { return _propertyKeysToColors; }
    const std::map<int, glm::vec2>& TanksToMaskScales() const { return _tanksToMaskScales; }

    /// The mask from the resources, or from the bundle of that name.
    virtual ui::ImagePointer GetTextureMask() = 0;
    virtual ui::ImagePointer GetTextureMask(std::string_view camoTextureBundle) = 0;
    virtual glm::vec2 GetScale(int vehicleId) const = 0;

    /// Releases the mask until its next use.
    void UnloadTexture() { _textureMask.reset(); }
    /// A handler for `Scenes::onUnloading`: no mask is kept beyond the scene that showed it.
    void OnSceneUnloaded(const std::string&) { UnloadTexture(); }

protected:
    ui::ImagePointer _textureMask;
    std::map<std::string, ui::Color> _propertyKeysToColors;
    std::map<int, glm::vec2> _tanksToMaskScales;

private:
    int _id;
};
