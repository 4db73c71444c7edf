#pragma once
#include "engine/Engine.h"
#include "game/state/profile/IProfileCrews.h"

namespace Http {
class Response;
}  // namespace Http
namespace Novaru::Core::Engine {
class GameDataContainer;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

namespace Novaru::Core::Crews {

class CrewInfo;

/// Owns the crews for the whole run: their catalogue, the player's records, the requests, and a tick a second.
class CrewsManager : public engine::Service, public IProfileCrews {
public:
    /// The crews' share of the profile, and what the last update changed of it.
    class ProfileProxy final : public IProfileCrews::ProfileProxy {
    public:
        /// Compares a value, or the hash of a sequence of them, with that of the update before.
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

        /// Of two records with one key the later counts.
        CrewUpgradesTable GetCrewUpgradesDictFromJson(const JsonPrefs& profile) override;
        State& InstallUnitState() override { return _installUnitState; }
        State& UnitsState() override { return _unitsState; }
        State& CrewsState() override { return _crewsState; }

    private:
        const CrewsManager& _crewsManager;
        State _installUnitState, _unitsState, _crewsState;
    };

    /// The four requests. A negative unit id stands for the installed unit. An answer is merged into the profile before
    /// the action is told whether it succeeded.
    class RequestsProxy {
    public:
        using Action = engine::Callback<bool>;
        /// Gets the older layer's answer or null, the success, and the selected crew's id.
        using LevelUpAction = engine::Callback<const ::Http::Response*, bool, int>;

        explicit RequestsProxy(const CrewsManager& crewsManager) : _crewsManager(crewsManager) {}

        void Buy(int unitId, int crewId, const Action& action, const engine::CancelToken& token) const;
        void Install(int unitId, int crewId, const Action& action, const engine::CancelToken& token) const;
        void LevelUp(int unitId, int crewId, int selectedCrewId, const LevelUpAction& action,
                     const engine::CancelToken& token) const;
        void DeliverLevelUp(int unitId, int crewId, const Action& action, const engine::CancelToken& token) const;
        static int GetValidUnitId(int unitId);

    private:
        using Answered = std::function<void(bool isSuccess, const ::Http::Response* answer)>;
        void Send(const char* route, int unitId, int crewId, const Answered& answered,
                  const engine::CancelToken& token) const;

        const CrewsManager& _crewsManager;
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
    engine::Inject<Network::ServerSystem::INetworkProcessor> _networkProcessor;
    ProfileProxy _profile{*this};
    RequestsProxy _requests{*this};
    engine::Subscription _disposableTimer;
};

}  // namespace Novaru::Core::Crews
