#pragma once
#include "engine/Engine.h"
#include "game/features/hangar/shops/Checkout.h"
#include "game/state/profile/IProfileCrews.h"

namespace Novaru::Core::Engine {
class GameDataContainer;
}

namespace Novaru::Core::Crews {

class CrewInfo;

/// Owns the crews for the whole run: their catalogue, the player's records, the requests, and a tick a second.
class CrewsManager : public engine::Service, public IProfileCrews {
public:
    /// The crews' share of the profile, and what the last update changed of it.
    class ProfileProxy final : public IProfileCrews::ProfileProxy {
    public:
        /// Detects a change: compares a value, or the hash of a sequence of values, with that of the previous update.
        class State final : public IProfileCrews::ProfileProxy::State {
        public:
            bool IsChanged() const { return _previous != _current; }
            void Set(int newValue) override { _previous = std::exchange(_current, newValue); }
            void Add(int first, int second) override;
            void Apply() override { Set(int(std::exchange(_hashCode, 0))); }
            void Actualize() override { _previous = _current; }

        private:
            int _previous = 0, _current = 0;
            std::uint32_t _hashCode = 0;
        };

        explicit ProfileProxy(const CrewsManager& crewsManager) : _crewsManager(crewsManager) {}

        /// -1 if the installed unit has no crew.
        int InstalledCrewID() const;
        CrewKey InstalledCrewKey() const;
        bool IsCrewInstalled() const { return InstalledCrewInfo() != nullptr; }
        std::shared_ptr<const CrewInfo> InstalledCrewInfo() const;
        /// None once the crew's service has ended.
        std::optional<CrewUpgrades> InstalledUpgrades() const;
        std::optional<CrewUpgrades> TryGetUpgrade(CrewKey crewKey) const;
        bool ContainsUpgrade(CrewKey crewKey) const { return TryGetUpgrade(crewKey).has_value(); }

        /// If two records have the same key, the later one is used.
        CrewUpgradesTable GetCrewUpgradesDictFromJson(const JsonPrefs& profile) override;
        State& InstallUnitState() override { return _installUnitState; }
        State& UnitsState() override { return _unitsState; }
        State& CrewsState() override { return _crewsState; }

    private:
        const CrewsManager& _crewsManager;
        State _installUnitState, _unitsState, _crewsState;
    };

    /// The four orders about a crew, for the checkout. A negative unit id stands for the installed unit.
    class RequestsProxy {
    public:
        using Price = Prices::Common::Price;

        Checkout::Order Buy(int unitId, int crewId, const Price& price) const;
        Checkout::Order Install(int unitId, int crewId) const;
        Checkout::Order LevelUp(int unitId, int crewId, const Price& price) const;
        Checkout::Order DeliverLevelUp(int unitId, int crewId, const Price& price) const;
        static int GetValidUnitId(int unitId);
    };

    static inline engine::Ref<CrewsManager> Instance;

    static GameTimeStamp CurrentTimeStamp();
    bool IsEnabled() const override;
    const Engine::CrewsGroup* Data() const override;
    ProfileProxy& Profile() override { return _profile; }
    const RequestsProxy& Requests() const { return _requests; }
    /// The context that the manager lives in, which outlasts every scene.
    engine::Context& Home() const { return *_context; }

    engine::Event<GameTimeStamp> TickEvent;

protected:
    void Initialize() override;
    void Dispose() override;

private:
    engine::Inject<engine::Context> _context;
    engine::InjectIfBound<Engine::GameDataContainer> _gameDataContainer;
    ProfileProxy _profile{*this};
    RequestsProxy _requests;
    engine::Subscription _disposableTimer;
};

}  // namespace Novaru::Core::Crews
