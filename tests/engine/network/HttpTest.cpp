#include "engine/network/Http.h"

#include <arpa/inet.h>
#include <httplib.h>
#include <net/if.h>
#include <sched.h>
#include <sys/ioctl.h>

#include "engine/crypto/Base64.h"
#include "support/Stage.h"

using namespace engine;
using namespace testing;

namespace {

/// The versions of the library keep it in different places.
std::string PhotoOf(const auto& request) {
    if constexpr (requires { request.form; }) return request.form.get_file("photo").content;
    else return request.get_file_value("photo").content;
}

/// Answers every request with what it got, but for a few paths.
class Http : public Test, public Stage {
protected:
    Http() {
        const auto answer = [this](const httplib::Request& request, httplib::Response& response) {
            response.set_header("X-Method", request.method);
            response.set_header("X-Target", request.target);
            response.set_header("X-Proxy-Login", request.get_header_value("Proxy-Authorization"));
            response.set_content(request.body, "text/plain");
            if (request.path == "/long") response.set_content(std::string(5000, 'a'), "text/plain");
            if (const std::string photo = PhotoOf(request); !photo.empty()) response.body = photo;
            if (request.path == "/missing") response.status = 404;
            if (request.path == "/moved") response.set_redirect("/long");
            if (request.path == "/forward") response.set_redirect(request.get_param_value("to"), 307);
            if (request.path == "/see-other") response.set_redirect(request.get_param_value("to"), 303);
            if (request.path == "/bomb") response.set_content(std::string((32 << 20) + 1, 'a'), "text/plain");
            if (request.path == "/silent") _isEnding.wait(false);
        };
        _server.Get(".*", answer).Post(".*", answer).Put(".*", answer).Delete(".*", answer);
        _server.set_keep_alive_max_count(1);
        address = fmt::format("http://127.0.0.1:{}", _server.bind_to_any_port("127.0.0.1"));
        _thread = std::jthread([this] { _server.listen_after_bind(); });
        while (!_server.is_running()) std::this_thread::yield();
    }
    ~Http() override {
        _isEnding = true;
        _isEnding.notify_all();
        _server.stop();
    }

    HttpResponse Send(HttpRequest request) { return Await(SendWebRequest(std::move(request))); }

    std::string address;

private:
    std::atomic<bool> _isEnding = false;
    httplib::Server _server;
    std::jthread _thread;
};

TEST_F(Http, SendsAnyMethodWithExactlyTheBytesGiven) {
    for (const char* method : {"POST", "PUT", "DELETE"}) {
        const HttpRequest request{.method = method, .url = address, .body = std::string("a\0\xFF\r\n", 5)};
        auto answer = SendWebRequest(request);
        EXPECT_FALSE(answer.IsOver());
        const HttpResponse response = Await(std::move(answer));
        EXPECT_EQ(response.headers.Find("x-METHOD"), method);
        EXPECT_EQ(response.body, request.body);
    }
    EXPECT_EQ(Send(HttpRequest::Head(address + "/long")).body, "");
    EXPECT_EQ(Send(HttpRequest::Post(address, {{"b", "1 &="}, {"a", "é"}, {"b", ""}})).body,
              "b=1%20%26%3D&a=%C3%A9&b=");
}

TEST_F(Http, UploadsSections) {
    const std::string bytes("\r\n--\0\xFF", 6);
    const auto request = HttpRequest::PostMultipart(address, {{"note", "hi"}, {"photo", bytes, "a.png", "image/png"}});
    EXPECT_EQ(Send(request).body, bytes);
}

TEST_F(Http, UnpacksAlsoWhenTheRequestAsksForCompressionItself) {
    HttpRequest request = HttpRequest::Get(address + "/long");
    request.headers.Set("Accept-Encoding", "gzip, deflate");
    const HttpResponse response = Send(request);
    EXPECT_EQ(response.headers.Find("Content-Encoding"), "gzip");
    EXPECT_EQ(response.body, std::string(5000, 'a'));
}

TEST_F(Http, KeepsOnlyTheHeadersOfTheAnswerThatARedirectLeadsTo) {
    const HttpResponse response = Send(HttpRequest::Get(address + "/moved"));
    EXPECT_EQ(response.status, 200);
    EXPECT_EQ(response.headers.Find("X-Target"), "/long");
}

TEST_F(Http, ARedirectTakesTheFormToNoOtherOrigin) {
    const auto post = [&](const std::string& path) {
        return Send(HttpRequest::Post(address + path, {{"token", "1"}}));
    };
    const std::string otherOrigin = "http://localhost" + address.substr(address.rfind(':')) + "/echo";
    EXPECT_EQ(post("/forward?to=/echo").body, "token=1");

    const HttpResponse refused = post("/forward?to=" + otherOrigin);
    EXPECT_FALSE(refused.IsSuccess());
    EXPECT_NE(refused.headers.Find("X-Target"), "/echo");

    const HttpResponse withoutForm = post("/see-other?to=" + otherOrigin);
    EXPECT_EQ(withoutForm.headers.Find("X-Target"), "/echo");
    EXPECT_EQ(withoutForm.body, "");
}

TEST_F(Http, BreaksOffAnAnswerThatUnpacksBeyondItsLimit) {
    EXPECT_EQ(Send(HttpRequest::Get(address + "/bomb")).result, HttpResult::DataProcessingError);
    EXPECT_TRUE(Send({.url = address + "/long", .maxAnswerSize = 5000}).IsSuccess());
    EXPECT_EQ(Send({.url = address + "/long", .maxAnswerSize = 4999}).result, HttpResult::DataProcessingError);
}

TEST_F(Http, LogsInAtAForwardProxy) {
    const HttpClient client{.proxy = {address, "user", "p@ss"}};
    const HttpResponse response = Await(client.Send(HttpRequest::Get("http://game.invalid/path")));
    EXPECT_EQ(response.headers.Find("X-Target"), "http://game.invalid/path");
    EXPECT_EQ(response.headers.Find("X-Proxy-Login"), "Basic " + EncodeBase64("user:p@ss"));
}

TEST_F(Http, TellsFailuresApart) {
    const HttpResponse missing = Send(HttpRequest::Get(address + "/missing"));
    EXPECT_EQ(missing.result, HttpResult::ProtocolError);
    EXPECT_EQ(missing.reason, "Not Found");
    EXPECT_EQ(Send(HttpRequest::Get("http://127.0.0.1:1")).result, HttpResult::ConnectionError);
    EXPECT_THROW(Await(HttpClient().GetBytes(address + "/missing")), HttpRequestError);

    const DelayedOnPurpose silence([] { return true; });
    EXPECT_EQ(Send({.url = address + "/silent", .timeout = 0.05}).result, HttpResult::Timeout);
    const HttpClient client{.timeout = 0.05};
    EXPECT_THROW(Await(client.GetBytes(address + "/silent")), HttpTransferAborted);
    CancelSource source;
    auto cancelled = SendWebRequest(HttpRequest::Get(address + "/silent"), source.Token());
    RunFrames();
    source.Cancel();
    EXPECT_THROW(Await(std::move(cancelled), 0.1), Cancelled);
}

/// Tells each request from which port it came, and so by which connection.
class PortTeller {
public:
    PortTeller() {
        _server.Get("/port", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content(std::to_string(request.remote_port), "text/plain");
        });
        _server.set_keep_alive_timeout(1);  // its end waits for that
        _url = fmt::format("http://127.0.0.1:{}/port", _server.bind_to_any_port("127.0.0.1"));
        _thread = std::jthread([this] { _server.listen_after_bind(); });
        while (!_server.is_running()) std::this_thread::yield();
    }
    ~PortTeller() { _server.stop(); }
    std::string Ask(Stage& stage) { return stage.Await(SendWebRequest(HttpRequest::Get(_url))).body; }
    /// The port of a connection that has been used twice.
    std::string AskUntilKept(Stage& stage) {
        std::string port = Ask(stage);
        while (std::exchange(port, Ask(stage)) != port) {}
        return port;
    }

private:
    httplib::Server _server;
    std::string _url;
    std::jthread _thread;
};

TEST(HttpConnections, AreNotUsedOnceTheComputerHasSlept) {
    Stage stage;
    PortTeller server;
    const std::string port = server.AskUntilKept(stage);
    stage.loop.RunFrame(Clock::LONGEST_FRAME, 8 * 3600);
    EXPECT_NE(server.Ask(stage), port);
}

/// In a network of its own, in which the test may change addresses.
TEST(HttpConnections, AreNotUsedOnceTheComputerHasAnotherAddress) {
    if (unshare(CLONE_NEWUSER | CLONE_NEWNET) != 0) GTEST_SKIP() << "this system forbids networks of one's own";
    const int socket = ::socket(AF_INET, SOCK_DGRAM, 0);
    ifreq loopback{.ifr_ifrn = {"lo"}}, second{.ifr_ifrn = {"lo:1"}};
    loopback.ifr_flags = IFF_UP;
    ASSERT_EQ(ioctl(socket, SIOCSIFFLAGS, &loopback), 0);
    Stage stage;
    PortTeller server;
    const std::string port = server.AskUntilKept(stage);
    const sockaddr_in address{.sin_family = AF_INET, .sin_addr = {inet_addr("127.0.0.2")}};
    std::memcpy(&second.ifr_addr, &address, sizeof address);
    ASSERT_EQ(ioctl(socket, SIOCSIFADDR, &second), 0);
    EXPECT_NE(server.Ask(stage), port);
}

TEST_F(Http, ReadsNoLocalFileAndSmugglesNoHeader) {
    EXPECT_EQ(Send(HttpRequest::Get("file:///etc/passwd")).result, HttpResult::ConnectionError);
    HttpRequest request = HttpRequest::Get(address);
    request.headers.Set("X-Name", "a\r\nX-Other: b");
    EXPECT_THROW(Send(request), std::invalid_argument);
}

}  // namespace
