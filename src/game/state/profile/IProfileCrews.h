#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/crews/CrewUpgrades.h"

class JsonPrefs;
namespace Novaru::Core::Engine {
class CrewsGroup;
}

namespace Novaru::Core::Crews {

/// The profile reader's access to the crews, which parse their part of an update and track its changes.
class IProfileCrews {
public:
    /// Receives the crews' share of each profile update.
    class ProfileProxy {
    public:
        /// Tracks whether a value has changed since the profile's last update.
        class State {
        public:
            virtual void Set(int value) = 0;
            /// Collects a unit's crew; Apply commits all the collected pairs as one value.
            virtual void Add(int unitId, int crewId) = 0;
            virtual void Apply() = 0;
            /// Marks the value as unchanged by this update.
            virtual void Actualize() = 0;

        protected:
            ~State() = default;
        };

        virtual CrewUpgradesTable GetCrewUpgradesDictFromJson(const JsonPrefs& profile) = 0;
        virtual State& InstallUnitState() = 0;
        virtual State& UnitsState() = 0;
        virtual State& CrewsState() = 0;

    protected:
        ~ProfileProxy() = default;
    };

    static inline engine::Ref<IProfileCrews> Current;
    static bool IsActive() { return Current && Current->IsEnabled(); }

    /// Whether the server's options switch crews on.
    virtual bool IsEnabled() const = 0;
    /// The catalogue; null if the game has no options.
    virtual const Engine::CrewsGroup* Data() const = 0;
    virtual ProfileProxy& Profile() = 0;

protected:
    ~IProfileCrews() = default;
};

}  // namespace Novaru::Core::Crews
