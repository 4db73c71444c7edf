#pragma once
#include "engine/Engine.h"

class GameData;
class LabelLocalizationAgent;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// Counts down to the end of the weekly tournament, in the box and on the tournament's page, and asks the server for
/// the next end and the new week's boards once it has passed.
class TournamentTimer : public engine::Component {
public:
    /// Shows the time left. The hangar's timer calls this once a second.
    void ScoresWeeklyBonus();

protected:
    void OnInjected() override;

private:
    std::int64_t SecondsLeft() const;
    engine::Flow AskForEndTime();

    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::OptionalRef<LabelLocalizationAgent> _timer;

    bool _isAsking = false;
    double _nextQuestionTime = 0;  // in real time
};
