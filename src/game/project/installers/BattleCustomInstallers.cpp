/*
 * Provides the battle's installer, which at present binds nothing and leaves the container as it
 * is.
 */
#include "engine/Engine.h"

/// The services of a battle.
class BattleCustomInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(BattleCustomInstallers);

void BattleCustomInstallers::InstallBindings([[maybe_unused]] engine::Container& container) {}
