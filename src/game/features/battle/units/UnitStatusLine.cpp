#include "game/common/status/IStatusSource.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/FirearmsController.h"

/// Tells the step `--read` where the player's soldier is, and what he has left.
class UnitStatusLine : public UnitPart, public IStatusSource {
public:
    std::vector<std::string> StatusLines() const override {
        if (!HasUnit() || !Unit().IsMain()) return {};
        const glm::vec3 position = Unit().Position();
        const float yaw = engine::Repeat(Tenths(engine::ToEuler(Owner().WorldRotation()).y), 360);
        const auto* firearm = Unit().FindPart<FirearmsController>();
        return {fmt::format("soldier: x={:.1f} z={:.1f} yaw={:.1f} armor={} rounds={}", Tenths(position.x),
                            Tenths(position.z), yaw, Unit().Armor(), firearm ? firearm->Counter() : 0)};
    }

private:
    /// Adding 0 keeps "-0.0" out of the line.
    static float Tenths(float value) { return std::round(value * 10) / 10 + 0.f; }
};

COMPONENT(UnitStatusLine);
