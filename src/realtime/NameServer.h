#pragma once
#include "engine/Engine.h"
#include "engine/network/DatagramSocket.h"

namespace realtime {

/// A name server on loopback, for offline play and tests: names its regions and answers their pings.
class NameServer : public engine::Service {
public:
    enum class Manner { Answers, Silent, Refuses };

    NameServer(std::string appId, std::vector<std::string> regions);

    std::string Address() const;
    void SetManner(Manner manner) { _manner = manner; }
    /// Real seconds before the region list goes out.
    void SetDelay(double seconds) { _delay = seconds; }
    /// Real seconds before a ping of the region is answered.
    void SetRoundTrip(const std::string& region, double seconds) { _roundTrips[region] = seconds; }

protected:
    void Initialize() override;

private:
    void AnswerAll();
    engine::Flow Answer(engine::DatagramAddress client, engine::Json question);

    engine::DatagramSocket _socket{engine::DatagramAddress::Loopback()};
    std::string _appId;
    std::vector<std::string> _regions;
    std::map<std::string, double> _roundTrips;
    Manner _manner = Manner::Answers;
    double _delay = 0;
};

}  // namespace realtime
