/*
 * Builds a pattern from its definition and provides the mask and the scale for drawing it. The
 * constructor turns the definition's lists into lookup tables but only composes the mask's path;
 * the picture is loaded when TextureMask() is first called, and then kept.
 */
#include "game/state/catalogue/items/Pattern.h"

#include "engine/interface/look/Pictures.h"
#include "game/state/catalogue/items/PatternInEditor.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/GameManager.h"

namespace {
// A plain emplace would silently keep the first of two entries with the same key; the exception
// stops the pattern's construction instead.
template <class Key, class Value> void AddOnce(std::map<Key, Value>& table, const Key& key, const Value& value) {
    if (!table.emplace(key, value).second) throw std::invalid_argument(fmt::format("a pattern names {} twice", key));
}
}  // namespace

Pattern::Pattern(const PatternInEditor& sourcePattern)
    : Bodykit(sourcePattern, PREFS_DECAL_PREFIX),
      _maskPropertyKey(sourcePattern.maskPropertyKey),
      _scale(sourcePattern.scale) {
    for (const auto& [propertyKey, color] : sourcePattern.colors) AddOnce(_propertyKeysToColors, propertyKey, color);
    for (const auto& [tank, scale] : sourcePattern.scales) AddOnce(_tanksToMaskScales, tank, scale);
    // Without a mask name the path stays empty, which tells TextureMask() that there is nothing to
    // load.
    if (sourcePattern.textureMask.empty()) engine::LogError("Texture mask of pattern {0} is NULL!", id);
    else
        _texturePath =
            fmt::format("{0}/Camouflages/{1}", GameManager::CurrentResourcesFolder(), sourcePattern.textureMask);
}

const ui::ImagePointer& Pattern::TextureMask() {
    // A failed load leaves the pointer null, so the next call tries again and logs again.
    if (!_textureMask && !_texturePath.empty()) _textureMask = ui::LoadPicture(_texturePath);
    if (!_textureMask)
        engine::LogError("The mask of pattern {} is not in {}/Camouflages", id, GameManager::CurrentResourcesFolder());
    return _textureMask;
}

glm::vec2 Pattern::GetScale(int tankId) const {
    using enum GameIdentity::Game;
    const bool hasUnitScales = GameIdentity::IsGame(Marrowgate) || GameIdentity::IsGame(Vantorra);
    const auto found = _tanksToMaskScales.find(tankId);
    // A unit's own scale counts only in the two games named above; elsewhere, and for a unit
    // without an entry, the common scale applies.
    return hasUnitScales && found != _tanksToMaskScales.end() ? found->second : _scale;
}
