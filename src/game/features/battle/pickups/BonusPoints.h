#pragma once

#include "engine/Engine.h"

/// The places of a map at which bonuses appear: its children, whose names end in their numbers, counted from 1.
class BonusPoints : public engine::Component {
public:
    struct Point {
        int number;
        glm::vec3 position;
    };

    static bool Has(int number) { return _instance && _instance->_points.contains(number); }
    /// Takes a point without a pick-up, if there is one.
    static std::optional<Point> GetRandomPoint();
    static void LockPoint(int number);
    static void UnlockPoint(int number);

protected:
    void OnWake() override;

private:
    static inline engine::Ref<BonusPoints> _instance;
    std::map<int, engine::Ref<engine::SceneObject>> _points;
    std::vector<int> _free;
};
