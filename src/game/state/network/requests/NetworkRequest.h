#pragma once
#include <concepts>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "game/state/network/requests/RequestContent.h"

namespace Novaru::Core::Network::ServerSystem {

/// Header names with their values, in the order added.
using RequestHeaders = std::vector<std::pair<std::string, std::string>>;

/// The destination of a request and the number of its tries. Created by NetworkProcessorEx.
class NetworkRequest {
public:
    NetworkRequest(std::string endpoint, int retryCount, float timeout, std::string url = {});
    NetworkRequest(const NetworkRequest&) = default;
    /// Deleted, since the copy of a request with a form would lose the form.
    template <std::derived_from<NetworkRequest> Request> NetworkRequest(const Request& other) = delete;
    virtual ~NetworkRequest() = default;

    /// The path under the chosen server's address.
    const std::string& Endpoint() const { return _endpoint; }
    /// The number of tries; one is always made.
    int RetryCount() const { return _retryCount; }
    /// Not applied: each try is limited by the time-out of the network options.
    float Timeout() const { return _timeout; }
    /// When not empty, it replaces the server's address and the endpoint.
    const std::string& Url() const { return _url; }

    virtual std::shared_ptr<IRequestContent> Content() const { return {}; }
    virtual RequestHeaders Headers() const { return {}; }

private:
    std::string _endpoint;
    int _retryCount;
    float _timeout;
    std::string _url;
};

/// A request with form fields of its own. Its copies share the form.
class NetworkRequestWithContent : public NetworkRequest {
public:
    NetworkRequestWithContent(std::string endpoint, int retryCount, float timeout,
                              std::shared_ptr<IRequestContent> content);

    std::shared_ptr<IRequestContent> Content() const override { return _content; }
    void SetContent(std::shared_ptr<IRequestContent> content) { _content = std::move(content); }

    NetworkRequestWithContent& AddField(std::string name, std::string text);
    NetworkRequestWithContent& AddField(std::string name, int number);
    NetworkRequestWithContent& AddJsonField(std::string name, const engine::Json& value);

private:
    std::shared_ptr<IRequestContent> _content;
};

/// A request with form fields and headers of its own.
class NetworkRequestWithContentAndHeaders : public NetworkRequestWithContent {
public:
    using NetworkRequestWithContent::NetworkRequestWithContent;

    RequestHeaders Headers() const override { return _headers; }
    /// Throws for a name that was added before.
    NetworkRequestWithContentAndHeaders& AddHeader(std::string key, std::string value);

private:
    RequestHeaders _headers;
};

}  // namespace Novaru::Core::Network::ServerSystem
