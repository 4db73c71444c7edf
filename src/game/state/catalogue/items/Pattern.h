#pragma once
#include "engine/interface/look/Color.h"
#include "engine/interface/look/Image.h"
#include "game/state/catalogue/items/Bodykit.h"

class PatternInEditor;

/// A camouflage pattern.
class Pattern : public Bodykit {
public:
    static constexpr std::string_view PREFS_DECAL_PREFIX = "recentlyUnblockedPattern";

    /// Throws if the definition names a colour or a unit twice.
    explicit Pattern(const PatternInEditor& sourcePattern);

    const std::string& MaskPropertyKey() const { return _maskPropertyKey; }
    /// Loads the mask on first use. None, with an error line, while it cannot be found.
    const ui::ImagePointer& TextureMask();
    /// Releases the mask until its next use.
    void UnloadTexture() { _textureMask.reset(); }
    /// How often the mask repeats in a metre on this unit.
    glm::vec2 GetScale(int tankId) const;
    const std::map<std::string, ui::Color>& PropertyKeysToColors() const { return _propertyKeysToColors; }
    const std::map<int, glm::vec2>& TanksToMaskScales() const { return _tanksToMaskScales; }

private:
    std::string _maskPropertyKey, _texturePath;
    ui::ImagePointer _textureMask;
    glm::vec2 _scale;
    std::map<std::string, ui::Color> _propertyKeysToColors;
    std::map<int, glm::vec2> _tanksToMaskScales;
};
