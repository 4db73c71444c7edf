/*
 * Builds its lines from the models below the component's object. Each switcher with loaded
 * geometry gives one line, put together from its unit id, weapon, pattern, heading and shown
 * modules. Nothing is cached, so each call reads the scene anew.
 */
#include "engine/text/Format.h"
#include "game/common/status/IStatusSource.h"
#include "game/features/hangar/showcase/HangarVehiclesSwitcher.h"
#include "game/features/soldier/BodykitController.h"
#include "game/features/soldier/IWeaponDisplay.h"
#include "game/features/soldier/Modules.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/units/HangarVehicle.h"

/// Tells the step `--read` what the stand shows, with a line for each model on it: "showcase: unit=2 weapon=1
/// pattern=0 yaw=-6.0 modules=0,0,1,0,0". What is missing reads 0.
class ShowcaseStatusLine : public engine::Component, public IStatusSource {
public:
    std::vector<std::string> StatusLines() const override;
};

COMPONENT(ShowcaseStatusLine);

namespace {
/// The weapon in the model's hands, or else the one on the weapon stand.
int ShownWeaponId(const engine::SceneObject& model) {
    const WeaponKit* weapon = model.GetBelow<WeaponKit>();
    // The stand is common to all models, so the lines of two empty-handed models name the same
    // weapon.
    if (!weapon && IWeaponDisplay::Current) weapon = IWeaponDisplay::Current->WeaponStand().GetBelow<WeaponKit>();
    return weapon ? weapon->Id() : 0;
}

std::string UnitLine(int unitId, int weaponId, int patternId, float yaw, const Modules* modules) {
    // Without a Modules component every type still gives a 0, so the number of values stays the
    // same.
    const auto highest = [modules](Modules::ModuleType type) { return modules ? modules->HighestShown(type) : 0; };
    return fmt::format("showcase: unit={} weapon={} pattern={} yaw={:.1f} modules={}", unitId, weaponId, patternId, yaw,
                       engine::Join(Modules::TYPES | std::views::transform(highest), ","));
}
}  // namespace

std::vector<std::string> ShowcaseStatusLine::StatusLines() const {
    std::vector<std::string> lines;
    for (const auto* switcher : Owner().GetAllBelow<HangarVehiclesSwitcher>()) {
        if (!switcher->IsGeometryLoaded()) continue;
        const engine::SceneObject& model = switcher->Owner();
        const std::shared_ptr<Pattern>& pattern = model.Get<BodykitController>()->CurrentCamo();
        // DeltaAngle from 0 turns the heading into a signed angle: 354 degrees are written as
        // -6.0.
        lines.push_back(
            UnitLine(switcher->HangarVehicle()->IdFromObjectName(), ShownWeaponId(model), pattern ? pattern->id : 0,
                     engine::DeltaAngle(0, engine::ToEuler(model.WorldRotation()).y), model.Get<Modules>()));
    }
    // While no model has loaded, the reader still gets one line, with zeros throughout.
    if (lines.empty()) lines.push_back(UnitLine(0, 0, 0, 0, nullptr));
    return lines;
}
