/*
 * Fits single questions and answers by datagram into the peer interface, without a lasting
 * connection. Connect only resolves the server and notes a status, and GET_REGIONS starts a task.
 * DispatchIncomingCommands then hands both results to the listener, one call per frame. The pings
 * share the link with the peer, so a later Connect can replace it while they still run.
 */
#pragma once
#include "engine/network/Uri.h"
#include "realtime/NameServerLink.h"
#include "realtime/NameServerProtocol.h"
#include "realtime/Peer.h"

namespace realtime {

/// Asks the datagram name server for its regions, and pings them.
class NameServerPeer final : public Peer {
public:
    explicit NameServerPeer(PeerListener& listener) : _listener(listener) {}

    PeerState State() const override { return PeerState::Disconnected; }
    bool Connect(const std::string& address, const std::string& proxy, const std::string& appId) override {
        // A proxy, if given, is asked instead of the address.
        const auto uri = engine::Uri::Parse(proxy.empty() ? address : proxy);
        const auto server = uri ? engine::DatagramAddress::Resolve(uri->host, uri->port) : std::nullopt;
        _link = server ? std::make_shared<NameServerLink>(*server) : nullptr;
        _question = engine::Json::Object({{protocol::APP_ID, appId}});
        _status = server ? StatusCode::Connect : StatusCode::ExceptionOnConnect;
        // True even if the address could not be resolved: that failure reaches the listener as
        // ExceptionOnConnect in the next dispatch.
        return true;
    }
    void Disconnect() override {}
    void StopThread() override { _answer.reset(), _status.reset(); }
    bool SendOperation(std::uint8_t code, Parameters) override {
        if (code == operation::GET_REGIONS) _answer.emplace(NameServerLink::Ask(_link, _question, 15));
        return code == operation::GET_REGIONS;
    }
    void SendOutgoingCommands() override {}
    void DispatchIncomingCommands() override {
        // The status is cleared before the call, because the listener may call Connect from there
        // and set a new one.
        if (const auto status = std::exchange(_status, std::nullopt)) _listener.OnStatusChanged(*status);
        if (!_answer || !_answer->IsOver()) return;
        const auto answer = _answer->Take();
        // Emptied before the listener is told, so that a new request made from the callback is not
        // wiped out afterwards.
        _answer.reset();
        // No answer within the 15 seconds counts as a failed connection.
        if (!answer) return _listener.OnStatusChanged(StatusCode::ExceptionOnConnect);
        Array codes;
        for (const engine::Json& code : (*answer)[protocol::REGIONS].Items()) codes.emplace_back(code.StringOr(""));
        // The codes also serve as addresses: for "eu", the region handler later passes "eu" to
        // StartPing, which sends it as the region to ping.
        _listener.OnOperationResponse({operation::GET_REGIONS,
                                       answer->Has(protocol::REFUSED) ? result::NOT_ALLOWED : result::OK,
                                       "",
                                       {{parameter::REGION, codes}, {parameter::ADDRESS, codes}}});
    }
    void FetchServerTimestamp() override {}
    std::optional<double> ServerTime() const override { return std::nullopt; }
    std::optional<int> RoundTripTime() const override { return std::nullopt; }
    std::unique_ptr<RegionPing> MakeRegionPing() override { return std::make_unique<Ping>(_link); }

private:
    using Answer = std::optional<engine::Task<std::optional<engine::Json>>>;
    struct Ping : RegionPing {
        explicit Ping(std::shared_ptr<NameServerLink> link) : link(std::move(link)) {}
        bool StartPing(const std::string& region) override {
            answer.emplace(NameServerLink::Ask(link, engine::Json::Object({{protocol::PING, region}}), 1));
            return true;
        }
        bool Done() override {
            // StartPing must come first, as answer is empty until then. The result is taken out
            // here, so polling has to end once this has returned true. After one second without an
            // answer the ping is over but not successful.
            if (!answer->IsOver()) return false;
            successful = answer->Take().has_value();
            return true;
        }
        std::shared_ptr<NameServerLink> link;
        Answer answer;
    };

    PeerListener& _listener;
    std::shared_ptr<NameServerLink> _link;
    engine::Json _question;
    std::optional<StatusCode> _status;
    Answer _answer;
};

}  // namespace realtime
