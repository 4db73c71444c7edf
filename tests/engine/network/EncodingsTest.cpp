#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/network/Http.h"
#include "engine/network/HttpDate.h"
#include "engine/network/Uri.h"
#include "engine/network/WebForm.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

using namespace engine;

TEST(HttpDate, IsWrittenAndReadInItsFixedForm) {
    EXPECT_EQ(FormatHttpDate(784111777), "Sun, 06 Nov 1994 08:49:37 GMT");
    EXPECT_EQ(ParseHttpDate("Sun, 06 Nov 1994 08:49:37 GMT"), 784111777);
    EXPECT_FALSE(ParseHttpDate("yesterday"));
}

FUZZ(WebForm, Decode, "a=1&b=%C3%A9+x&a&=%4&%zz") {
    const WebForm form = WebForm::Decode(input);
    EXPECT_EQ(WebForm::Decode(form.Encoded()).Fields(), form.Fields());
}

FUZZ(Addresses, Read, "https://Ann:secret@example.com:8443/a?b#c", "http://[::1]:80/",
     "Sun, 06 Nov 1994 08:49:37 GMT") {
    static_cast<void>(ParseHttpDate(std::string(input)));
    if (const auto uri = Uri::Parse(std::string(input))) EXPECT_TRUE(uri->port >= 0 && uri->port <= 65535);
}

namespace {
using namespace std::string_literals;
const std::string PACKED =
    "\x1f\x8b\x08\0\0\0\0\0\2\3\xab\x56\x2a\x2e\x49\x2c\x29\x2d\x56\xb2\x32\xac\5\0\x71\x26\x19\x6a\x0c\0\0\0"s;

/// What the client makes of an answer, from its first byte to the end of the connection.
HttpResponse Received(std::string_view bytes) {
    static Stage stage;
    static const int door = [] {
        const int listener = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        EXPECT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
        EXPECT_EQ(listen(listener, 9), 0);
        return listener;
    }();
    sockaddr_in place{};
    socklen_t size = sizeof place;
    getsockname(door, reinterpret_cast<sockaddr*>(&place), &size);
    HttpRequest request = HttpRequest::Get(fmt::format("http://127.0.0.1:{}/", ntohs(place.sin_port)));
    request.redirectLimit = 0;
    request.maxAnswerSize = 1 << 20;
    auto answer = SendWebRequest(request);
    const int peer = accept(door, nullptr, nullptr);
    std::array<char, 4096> asked;
    std::ignore = recv(peer, asked.data(), asked.size(), 0);
    std::ignore = send(peer, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    close(peer);
    HttpResponse response = stage.Await(std::move(answer));
    EXPECT_LE(response.body.size(), request.maxAnswerSize);
    stage.log.clear();
    stage.errors.clear();
    return response;
}
}  // namespace

TEST(HttpAnswers, HaveNoEndlessHeaders) {
    std::string answer = "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n1\r\na\r\n0\r\n";
    EXPECT_TRUE(Received(answer + "a: b\r\n\r\n").IsSuccess());
    while (answer.size() < 2 << 20) answer += "a: b\r\n";
    EXPECT_FALSE(Received(answer + "\r\n").IsSuccess());
}

FUZZ(HttpAnswers, Arriving, "HTTP/1.1 200 OK\r\nX-SIGNATURE: ab\r\nContent-Length: 2\r\n\r\nhi",
     "HTTP/1.1 100 Continue\r\n\r\nHTTP/1.0 302\r\nLocation: http://[::1]:x/\r\n\r\n",
     "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 32\r\n\r\n" + PACKED,
     "HTTP/1.1 404 Not Found\r\nTransfer-Encoding: chunked\r\n\r\n3\r\nabc\r\n0\r\nA: b\r\n\r\n") {
    std::ignore = ParseHttpDate(Received(input).headers.Find("Last-Modified").value_or(""));
}
