#include "game/state/network/requests/NetworkRequest.h"

#include <algorithm>
#include <stdexcept>

namespace Novaru::Core::Network::ServerSystem {

NetworkRequest::NetworkRequest(std::string endpoint, int retryCount, float timeout, std::string url)
    : _endpoint(std::move(endpoint)), _retryCount(retryCount), _timeout(timeout), _url(std::move(url)) {}

NetworkRequestWithContent::NetworkRequestWithContent(std::string endpoint, int retryCount, float timeout,
                                                     std::shared_ptr<IRequestContent> content)
    : NetworkRequest(std::move(endpoint), retryCount, timeout), _content(std::move(content)) {}

NetworkRequestWithContent& NetworkRequestWithContent::AddField(std::string name, std::string text) {
    _content->AddField(std::move(name), std::move(text));
    return *this;
}

NetworkRequestWithContent& NetworkRequestWithContent::AddField(std::string name, int number) {
    _content->AddField(std::move(name), number);
    return *this;
}

NetworkRequestWithContent& NetworkRequestWithContent::AddJsonField(std::string name, const engine::Json& value) {
    _content->AddJsonField(std::move(name), value);
    return *this;
}

NetworkRequestWithContentAndHeaders& NetworkRequestWithContentAndHeaders::AddHeader(std::string key,
                                                                                    std::string value) {
    if (std::ranges::find(_headers, key, &RequestHeaders::value_type::first) != _headers.end())
        throw std::invalid_argument("The header " + key + " was added already");
    _headers.emplace_back(std::move(key), std::move(value));
    return *this;
}

}  // namespace Novaru::Core::Network::ServerSystem
