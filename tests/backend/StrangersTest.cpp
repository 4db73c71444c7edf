// The local server against clients that follow no rules, over real sockets.
#include <arpa/inet.h>
#include <sys/resource.h>
#include <unistd.h>

#include <fstream>
#include <future>
#include <list>

#include "BareClient.h"
#include "backend/LocalServer.h"
#include "backend/World.h"
#include "backend/http/Listening.h"
#include "backend/http/RequestReader.h"
#include "backend/http/Turns.h"
#include "engine/text/Strings.h"
#include "support/Fuzz.h"

using namespace engine;
using namespace backend;

namespace {

constexpr std::size_t MB = 1 << 20;

/// A bare TCP connection to a server on loopback, whose many addresses can stand for as many players.
class Socket {
public:
    explicit Socket(const std::string& address, const char* own = "127.0.0.1") {
        sockaddr_in source{.sin_family = AF_INET};
        inet_pton(AF_INET, own, &source.sin_addr);
        EXPECT_EQ(bind(_socket, reinterpret_cast<sockaddr*>(&source), sizeof(source)), 0);
        sockaddr_in peer{};
        peer.sin_family = AF_INET;
        peer.sin_port = htons(std::uint16_t(std::stoi(address.substr(address.rfind(':') + 1))));
        peer.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        const timeval patience{.tv_sec = 20, .tv_usec = 0};  // less than the server's own
        setsockopt(_socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof(patience));
        EXPECT_EQ(connect(_socket, reinterpret_cast<sockaddr*>(&peer), sizeof(peer)), 0);
    }
    Socket(const Socket&) = delete;
    ~Socket() { close(_socket); }

    Socket& Send(std::string_view bytes) {
        send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        return *this;
    }
    void EndSending() const { shutdown(_socket, SHUT_WR); }
    /// False if the server neither answers nor closes the connection.
    bool ReadToEnd() const {
        std::array<char, 1 << 14> block{};
        ssize_t size = 1;
        while (size > 0 || (size < 0 && errno == EINTR)) size = recv(_socket, block.data(), block.size(), 0);
        return size == 0 || errno == ECONNRESET;
    }
    /// The status of the first answer; 0 if none comes.
    int Status() const {
        std::string start(12, ' ');  // "HTTP/1.1 200"
        return recv(_socket, start.data(), start.size(), MSG_WAITALL) == 12 ? std::stoi(start.substr(9)) : 0;
    }

private:
    int _socket = socket(AF_INET, SOCK_STREAM, 0);
};

std::string Repeated(std::string_view text, std::size_t count) {
    std::string all;
    while (count-- > 0) all += text;
    return all;
}

int PeakMegabytes() {
    std::ifstream status("/proc/self/status");
    int kilobytes = 0;
    for (std::string word; status >> word;)
        if (word == "VmHWM:") status >> kilobytes;
    return kilobytes / 1024;
}

TEST(Turns, LetWhoAsksOnceGoBeforeWhoAsksMuch) {
    std::string order;
    std::promise<void> start;
    {
        Turns turns(1);
        turns.Add("a", [&] { start.get_future().wait(); });
        for (const char* sender : {"a", "a", "a", "c", "c", "b"})
            turns.Add(sender, [&order, sender] { order += sender; });
        std::promise<void> end;
        turns.Add("a", [&] { end.set_value(); });
        start.set_value();
        end.get_future().wait();
    }
    EXPECT_EQ(order, "bcacaa");
}

struct Strangers : testing::Test, Stage {
    /// The bytes of a signed post. The salt is no secret: every client has it.
    std::string Post(const std::string& body, std::string_view path = "/player/log") const {
        return fmt::format("POST {} HTTP/1.1\r\nX-SIGNATURE: {}\r\nContent-Length: {}\r\n\r\n{}", path,
                           Sha512Hex(server.ClientSettings()["requests"]["salt"].AsString() + body), body.size(), body);
    }
    int StatusOf(std::string_view bytes) const { return Socket(server.Address()).Send(bytes).Status(); }

    LocalServer server{DataFolder()};
    BareClient player{*this, server.ClientSettings()};
    std::list<Socket> crowd;
};

TEST_F(Strangers, AreHeldToTheMethodsAndTheSizes) {
    const auto getOfSize = [](std::size_t size) {
        return "GET / HTTP/1.1\r\nA: " + std::string(size - 23, 'a') + "\r\n\r\n";
    };
    const std::string chunked = "POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n";
    const std::pair<std::string, int> cases[] = {
        {"PUT / HTTP/1.1\r\n\r\n", 405},
        {"DELETE / HTTP/1.1\r\n\r\n", 405},
        {"no request\r\n\r\n", 400},
        {getOfSize(16 << 10), 200},
        {getOfSize((16 << 10) + 1), 431},
        {"GET /" + std::string(MB, 'a'), 431},
        {"GET / HTTP/1.1\r\n" + Repeated("a:\r\n", 1000) + "\r\n", 431},
        {Post(Repeated(std::string(MB / 2 - 1, 'a') + "&", 4)), 200},
        {Post(std::string(2 * MB + 1, 'a')), 413},
        {Post("a=" + std::string(MB, 'a')), 400},
        {Post(Repeated("a&", 100'000)), 400},
        {"POST / HTTP/1.1\r\nContent-Encoding: gzip\r\nContent-Length: 3\r\n\r\n", 415},
        {chunked + "1\r\na\r\n0\r\n\r\n", 403},
        {chunked + Repeated("1000\r\n" + std::string(0x1000, 'a') + "\r\n", 513), 413},
        {chunked + "1;" + std::string(MB, 'a'), 400},
    };
    for (const auto& [bytes, status] : cases) EXPECT_EQ(StatusOf(bytes), status) << bytes.substr(0, 60);
    EXPECT_THAT(server.Received(), testing::IsEmpty());
}

TEST_F(Strangers, LeaveABoundedNumberOfShortReports) {
    for (int report = 0; report < 1001; ++report) ASSERT_EQ(StatusOf(Post("action=short")), 200);
    player.Post("/player/log",
                {{"action", "crash"}, {"error", std::string(9000, '\1')}, {"StackTrace", Repeated("я", 9000)}});
    server.Visit([](World& world) {
        const std::vector<Row> reports = world.database.Run("SELECT fields FROM reports ORDER BY id");
        EXPECT_EQ(reports.size(), 1000u);
        EXPECT_LE(reports.back().Text(0).size(), 4096u);
        const Json last = Json::Parse(reports.back().Text(0));
        EXPECT_EQ(last["action"], "crash");
        EXPECT_THAT(last["StackTrace"].AsString(), testing::EndsWith("яя"));
    });
}

TEST_F(Strangers, WhoIdleOrTrickleDelayNobody) {
    RaiseLimitOfOpenFiles();
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    const auto count = std::min<std::size_t>(799, files.rlim_cur / 2 - 100);  // both ends are in this process
    Socket early(server.Address());
    const char* const beginnings[] = {"", "GET / HT", "POST / HTTP/1.1\r\nContent-Length: 2000000\r\n\r\nslow"};
    for (std::size_t index = 0; index < count; ++index)
        crowd.emplace_back(server.Address(), "127.0.0.9").Send(beginnings[index % 3]);
    EXPECT_EQ(StatusOf(Post("", "/options/load")), 200);
    // Nobody had to time out for that; where they are too many, the server drops who has waited longest.
    EXPECT_EQ(crowd.back().Send("GET / HTTP/1.1\r\n\r\n").Status(), 200);
    EXPECT_EQ(early.Send("GET / HTTP/1.1\r\n\r\n").Status(), 200) << "another's is not the longest waiting one";
}

TEST_F(Strangers, CannotFillTheMemory) {
    const int before = PeakMegabytes();
    const std::string upload = Post(std::string(2 * MB, 'a'));
    for (int index = 0; index < 200; ++index)
        crowd.emplace_back(server.Address()).Send(std::string_view(upload).substr(0, upload.size() - 1));
    player.LogIn();
    const std::string save = "token=" + player.token + "&timestamp=1&lastTimestamp=0&data=";
    EXPECT_EQ(StatusOf(Post(save + R"({"a":[)" + Repeated("[],", 80'000) + "0]}", "/player/save")), 200);
#if !__has_feature(address_sanitizer) && !__has_feature(thread_sanitizer)  // they hold freed memory back
    EXPECT_LT(PeakMegabytes() - before, 200);
#endif
    RecordProperty("megabytes", PeakMegabytes() - before);
}

TEST_F(Strangers, WhoFillTheMemoryLoseOnlyTheirOwnUploads) {
    const std::string upload = Post(std::string(MB / 2, 'a'));
    for (int index = 0; index < 150; ++index)
        crowd.emplace_back(server.Address(), "127.0.0.9").Send(std::string_view(upload).substr(0, upload.size() - 1));
    EXPECT_EQ(crowd.front().Status(), 0) << "the memory is full";
    EXPECT_EQ(StatusOf(Post(Repeated(std::string(MB / 2 - 1, 'a') + "&", 3))), 200) << "larger than each of theirs";
}

}  // namespace

FUZZ(RequestReader, Bytes,
     "POST /a%20b?c HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n1\r\na\r\n0\r\n\r\nGET / HTTP/1.1\r\n\r\n") {
    RequestReader reader;
    try {
        for (std::size_t start = 0; start < input.size(); start += 7) {
            reader.Append(input.substr(start, 7));
            while (auto request = reader.Next())
                EXPECT_THAT(request->method, testing::AnyOf("GET", "HEAD", "POST", "PUT"));
        }
    } catch (const BadRequest& refusal) {
        EXPECT_THAT(refusal.status, testing::AnyOf(400, 405, 413, 415, 431));
    }
}

// The first request gets what any client can give it: a right signature, its length unless it names one, and a
// session's token for the word TOKEN.
FUZZ(LocalServer, Connection, "GET /servers.json HTTP/1.1\r\nHost: a\r\n\r\n",
     ("POST /options/load HTTP/1.1\r\nContent-Type: application/x-www-form-urlencoded\r\n\r\n"
      "device=0123456789abcdef&requestNum=1"),
     "POST /player/login HTTP/1.1\r\n\r\ndevice=0123456789abcdef&email=a@b.cd&password=secret",
     "POST /public/resetPassword/?token=TOKEN HTTP/1.1\r\n\r\npassword=secret",
     "POST /networks/signIn HTTP/1.1\r\n\r\nnetwork=vk&device=0123456789abcdef&name=Ann",
     ("POST /networks/vk/upload HTTP/1.1\r\nContent-Type: multipart/form-data; boundary=b\r\n\r\n--b\r\n"
      "Content-Disposition: form-data; name=\"token\"\r\n\r\n1\r\n--b\r\n"
      "Content-Disposition: form-data; name=\"photo\"; filename=\"a\"\r\n\r\n\xFF\xD8\r\n--b--"),
     "GET /public/kits/a.png HTTP/1.1\r\n\r\nHEAD /public/profile/searchClans/1?token=TOKEN&search=A HTTP/1.1\r\n\r\n",
     "POST /player/log HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n3\r\na=b\r\n0\r\n\r\n") {
    static const engine::LogTarget quiet([](auto...) {});
    static const TempFolder folder;
    static LocalServer server(folder.path);
    static const std::string salt = server.ClientSettings()["requests"]["salt"].AsString();
    static const std::string token = [] {
        std::string begun;
        server.Visit(
            [&](World& world) { begun = world.accounts.BeginSession(world.accounts.Create("0123456789abcdef")); });
        return begun;
    }();
    std::string bytes = Replace(input, "TOKEN", token);
    const std::size_t line = bytes.find("\r\n"), head = bytes.find("\r\n\r\n");
    if (head != bytes.npos) {
        const std::string body = bytes.substr(head + 4);
        const bool isMeasured =
            bytes.substr(0, head).contains("-Encoding:") || bytes.substr(0, head).contains("-Length:");
        bytes.insert(line,
                     fmt::format("\r\nX-SIGNATURE: {}{}", Sha512Hex(salt + body),
                                 isMeasured || body.empty() ? "" : fmt::format("\r\nContent-Length: {}", body.size())));
    }
    static unsigned count = 0;  // after a connection its port rests for a minute, and one address has too few
    const std::string own = fmt::format("127.0.0.{}", 1 + ++count % 250);
    Socket socket(server.Address(), own.c_str());
    socket.Send(bytes).EndSending();
    EXPECT_TRUE(socket.ReadToEnd()) << "the server hangs";
}
