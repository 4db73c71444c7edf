#pragma once
#include <span>

#include "engine/Engine.h"

namespace engine {

/// Which shadows there are: only plain octagons under soldiers, or those of two depth maps, with octagons beyond.
enum class Shadows { None, Octagons, Mapped };
/// How the steps in slanting edges are hidden: by a blur along them, or by drawing them with four samples a pixel.
enum class EdgeSmoothing { None, Filtered, Sampled };

/// How finely the world is drawn. The interface is always sharp.
struct QualityLevel {
    std::string_view name;
    float drawingScale;  // of the screen's size
    Shadows shadows;
    float shadowDistance;
    int sceneryShadowTexels, movingShadowTexels;  // along a side of each map; the first is the most
    EdgeSmoothing edges;
};

/// The quality levels, 0 being the lowest, and the one in force: at first the highest.
class Quality : public Service, public Single<Quality> {
public:
    static std::span<const QualityLevel> Levels();

    int Level() const { return _level; }
    /// A number beyond the levels means the nearest one.
    void SetLevel(int level);
    const QualityLevel& InForce() const { return _levels[std::size_t(_level)]; }
    /// The shadow distance of the level in force. A new one is kept for that level.
    float ShadowDistance() const { return InForce().shadowDistance; }
    void SetShadowDistance(float distance);

    /// The preprocessor symbols that are defined in all shaders. With "QUALITY_LOW" they compute the fog only at the
    /// corners of a face.
    const std::set<std::string>& Keywords() const { return _keywords; }
    void SetKeyword(const std::string& keyword, bool isOn);

private:
    std::vector<QualityLevel> _levels{Levels().begin(), Levels().end()};
    int _level = int(_levels.size()) - 1;
    std::set<std::string> _keywords;
};

}  // namespace engine
