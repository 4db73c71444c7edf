#pragma once
#include "engine/graphics/models/Material.h"
#include "game/state/catalogue/units/data/ModuleType.h"

class ProfileInfo;

/// Shows a piece of gear on a soldier for each level of each module that the player's unit has. A piece is the model
/// "modules/<Type>_<level>", and is put on its bones when it is first shown.
class Modules : public engine::Component {
public:
    using ModuleType = Novaru::Core::UnitsData::Common::ModuleType;

    /// In the armory's order.
    static constexpr std::array TYPES{ModuleType::Cannon, ModuleType::Reloader, ModuleType::Armor, ModuleType::Engine,
                                      ModuleType::Tracks};
    static constexpr int LEVELS = 5;

    /// Shows what that unit owns and, with a pulsing outline, one selected level, owned or not.
    void ShowModules(int vehicleId, ModuleType selectedType = ModuleType::None, int selectedLevel = 0);
    /// 0 if no piece of the module shows.
    int HighestShown(ModuleType type) const;

protected:
    void OnFrame() override;

private:
    using Pieces = std::vector<engine::Ref<engine::SceneObject>>;

    bool CheckOwnship(int vehicleId, ModuleType type, int level) const;
    Pieces MakePieces(ModuleType type, int level) const;
    const engine::MaterialPointer& OutlineMaterial();

    engine::Inject<ProfileInfo> _profileInfo;
    std::map<std::pair<ModuleType, int>, Pieces> _modules;
    engine::MaterialPointer _cachedOutlineMaterial;
    bool _isOutlining = false;
    float _pulseSeconds = 0;
};
