#include "backend/http/RequestReader.h"

#include <boost/beast/http/basic_parser.hpp>
#include <boost/beast/http/status.hpp>

#include "engine/network/PercentEncoding.h"
#include "engine/text/Strings.h"

namespace backend {

namespace http = boost::beast::http;
using boost::beast::error_code;
using Text = boost::beast::string_view;

namespace {

[[noreturn]] void Refuse(http::status status) { throw BadRequest(int(status)); }

/// What only newer versions of the library's parser declare.
struct TrailerReader {
    virtual void on_trailer_field_impl(http::field field, Text name, Text value, error_code& error) = 0;
};

}  // namespace

/// Collects one request from the callbacks of the library's parser.
class RequestReader::Parser : public http::basic_parser<true>, TrailerReader {
public:
    Parser() {
        header_limit(MAX_HEAD_SIZE);
        body_limit(MAX_BODY_SIZE);
    }

    engine::HttpRequest request;
    std::string query;

private:
    /// HEAD is a GET without the answer's body; clients probe a server with it.
    void on_request_impl(http::verb method, Text name, Text target, int, error_code&) override {
        if (method != http::verb::get && method != http::verb::head && method != http::verb::post &&
            method != http::verb::put)
            Refuse(http::status::method_not_allowed);
        request.method = std::string(name);
        const std::size_t pathEnd = target.find('?');
        request.url = engine::PercentDecode(std::string(target.substr(0, pathEnd)));
        if (pathEnd != Text::npos) query = std::string(target.substr(pathEnd + 1));
    }

    /// A packed body could unpack to a thousand times its size before its signature is known, and no client sends one.
    void on_field_impl(http::field field, Text name, Text value, error_code&) override {
        if (is_header_done()) return;  // a trailer of a chunked body
        if (field == http::field::content_encoding && !engine::EqualsIgnoringCase(value, "identity"))
            Refuse(http::status::unsupported_media_type);
        if (++_headerCount > MAX_HEADERS) Refuse(http::status::request_header_fields_too_large);
        request.headers.Add(std::string(name), std::string(value));
    }

    void on_trailer_field_impl(http::field, Text, Text, error_code&) override {}

    std::size_t on_body_impl(Text bytes, error_code&) override {
        request.body.append(bytes.data(), bytes.size());
        return bytes.size();
    }

    std::size_t on_chunk_body_impl(std::uint64_t, Text bytes, error_code& error) override {
        return on_body_impl(bytes, error);
    }

    void on_response_impl(int, Text, int, error_code&) override {}
    void on_header_impl(error_code&) override {}
    void on_body_init_impl(const boost::optional<std::uint64_t>&, error_code&) override {}
    void on_chunk_header_impl(std::uint64_t, Text, error_code&) override {}
    void on_finish_impl(error_code&) override {}

    std::size_t _headerCount = 0;
};

RequestReader::RequestReader() : _parser(std::make_unique<Parser>()) {}

RequestReader::~RequestReader() = default;

std::optional<engine::HttpRequest> RequestReader::Next() {
    if (!_parser->is_header_done() && !HasWholeHead()) return {};
    error_code error;
    while (!error && !_parser->is_done() && !_unread.empty())
        _unread.erase(0, _parser->put(boost::asio::buffer(_unread), error));

    if (error == http::error::body_limit) Refuse(http::status::payload_too_large);
    if (error && error != http::error::need_more) Refuse(http::status::bad_request);
    if (!_parser->is_done()) {
        if (_unread.size() > MAX_HEAD_SIZE) Refuse(http::status::bad_request);  // an endless chunk header or trailer
        return {};
    }
    _keepsAlive = _parser->keep_alive();
    _query = std::move(_parser->query);
    return std::move(std::exchange(_parser, std::make_unique<Parser>())->request);
}

/// The library applies its limit to each piece that it is given, so it gets a head only in one piece.
bool RequestReader::HasWholeHead() const {
    if (std::string_view(_unread).substr(0, MAX_HEAD_SIZE).contains("\r\n\r\n")) return true;
    if (_unread.size() >= MAX_HEAD_SIZE) Refuse(http::status::request_header_fields_too_large);
    return false;
}

std::size_t RequestReader::HeldBytes() const { return _unread.capacity() + _parser->request.body.capacity(); }

}  // namespace backend
