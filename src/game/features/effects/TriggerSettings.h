#pragma once
#include "engine/Engine.h"

namespace Triggers {

/// Marks a zone of the map, such as water, and names the effects that a unit inside it shows at points around itself.
/// It lies on or above the zone's trigger colliders, which bear the tag "Trigger".
class TriggerSettings : public engine::Component {
public:
    int GetPointCount() const { return _pointCount; }
    bool IsNeedLabels() const { return _isNeedLabels; }
    /// The path of the point's pool. Throws for a point that has none.
    const std::string& GetEffect(int point) const { return _effects.at(std::size_t(point)); }
    /// In units of the unit's half size. This and the offset are zero for a point that has none.
    glm::vec3 GetPosition(int point) const { return At(_position, point); }
    glm::vec3 GetOffset(int point) const { return At(_offset, point); }

private:
    /// A scene text gives all vectors as one list of numbers, three for each point.
    static glm::vec3 At(const std::vector<float>& numbers, int point);

    int _pointCount = 0;
    bool _isNeedLabels = false;
    std::vector<float> _position, _offset;
    std::vector<std::string> _effects;
};

}  // namespace Triggers
