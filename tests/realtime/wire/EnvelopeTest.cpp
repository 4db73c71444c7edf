#include "realtime/wire/Envelope.h"

#include <gmock/gmock.h>
#include <openssl/sha.h>

#include "engine/text/Strings.h"
#include "realtime/socket/WebSocketCodec.h"
#include "realtime/wire/BatchMessageSerializer.h"
#include "support/Fuzz.h"
#include "support/Handshake.h"

using namespace realtime;
using namespace Nakama::Realtime::Emulation::Game::BatchMessageSerializer;

namespace {
const Bytes TWO_ITEMS{0x04, 0x06, 'a', 'b', 'c', 0x0A, '1', '2', '3', '4', '5'};

std::string CallText() {
    return std::string(AsText(Envelope{EnvelopeKind::Call, 7, "name", AsBytes("load")}.ToBytes()));
}
}  // namespace

TEST(Batch, HasTheLayoutThatOtherServersRead) {
    const std::pair<std::int32_t, Bytes> numbers[] = {
        {2, {0x04}}, {300, {0xD8, 0x04}}, {-1, {0x01}}, {INT32_MIN, {0xFF, 0xFF, 0xFF, 0xFF, 0x0F}}};
    for (const auto& [number, bytes] : numbers) {
        ByteWriter writer;
        WriteCompressedInt(writer, number);
        EXPECT_EQ(writer.Take(), bytes);
        ByteReader reader(bytes);
        EXPECT_EQ(ReadCompressedInt(reader), number);
    }
    EXPECT_EQ(Serialize(std::vector<Bytes>{{'a', 'b', 'c'}, {'1', '2', '3', '4', '5'}}), TWO_ITEMS);
    EXPECT_EQ(AsText(Deserialize(TWO_ITEMS).at(1)), "12345");
    EXPECT_EQ(AsText(Deserialize(std::span(TWO_ITEMS).first(8)).at(1)), "12");

    for (const Bytes& bad :
         {Bytes{0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0x01}, {0x01}, {0x02, 0x01}, {0xFE, 0xFF, 0xFF, 0xFF, 0x0F}})
        EXPECT_THROW(Deserialize(bad), UnreadableBytes);
}

FUZZ(Batch, Deserialize, std::string(AsText(TWO_ITEMS))) {
    try {
        EXPECT_LE(Deserialize(AsBytes(input)).size(), input.size());
    } catch (const UnreadableBytes&) {  // NOLINT(bugprone-empty-catch): the proper refusal
    }
}

FUZZ(Envelope, Read, CallText()) {
    try {
        EXPECT_EQ(AsText(Envelope::Read(AsBytes(input)).ToBytes()), input);
    } catch (const UnreadableBytes&) {  // NOLINT(bugprone-empty-catch): the proper refusal
    }
}

// A binary message, a ping, a message in two fragments and a goodbye, each masked with ones.
FUZZ(WebSocket, Frames, "\x82\x83\1\1\1\1abc\x89\x81\1\1\1\1p\x02\x81\1\1\1\1x\x80\x81\1\1\1\1y\x88\x80\1\1\1\1") {
    constexpr std::size_t LIMIT = 16;
    WebSocketCodec codec(LIMIT);
    codec.Accept(WebSocketRequest());
    try {
        for (std::size_t at = 0; at < input.size(); at += 5)
            codec.Feed(input.substr(at, 5), [&](ByteView message) {
                EXPECT_LE(message.size(), LIMIT);
                codec.Send(message);
            });
    } catch (const engine::ConnectionEnded&) {
        codec.SayGoodbye();
    }
}

// What a server answers to a client's request, and then sends it.
FUZZ(WebSocket, ServersSide,
     "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: upgrade\r\nSec-WebSocket-Accept: "
     "KEY\r\n\r\n\x82\3abc\x89\1p\x02\1x\x80\1y\x88\2\3\xE8",
     "HTTP/1.1 403 Forbidden\r\nContent-Length: 1\r\n\r\n") {
    constexpr std::size_t LIMIT = 16;
    WebSocketCodec codec(LIMIT);
    codec.Request("server", "/socket", {});
    const std::string request = codec.Outgoing();
    constexpr std::string_view NAME = "Sec-WebSocket-Key: ", GUID = "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    const std::size_t key = request.find(NAME) + NAME.size();
    const std::string accepted = request.substr(key, request.find('\r', key) - key).append(GUID);
    std::array<unsigned char, SHA_DIGEST_LENGTH> hash;
    SHA1(reinterpret_cast<const unsigned char*>(accepted.data()), accepted.size(), hash.data());
    const std::string bytes = engine::Replace(input, "KEY", ToBase64(hash));
    try {
        for (std::size_t at = 0; at < bytes.size(); at += 50)
            codec.Feed(std::string_view(bytes).substr(at, 50), [&](ByteView message) {
                EXPECT_LE(message.size(), LIMIT);
                codec.Send(message);
            });
    } catch (const engine::ConnectionEnded&) {
        codec.SayGoodbye();
    }
}

// The lines "name:value" with which a stranger asks for a socket.
FUZZ(WebSocket, Upgrade,
     "Host:a\nUpgrade:websocket\nConnection:upgrade\nSec-WebSocket-Key:AAAAAAAAAAAAAAAAAAAAAA==\nSec-WebSocket-Version:"
     "13\n"
     "Sec-WebSocket-Extensions:permessage-deflate; client_max_window_bits\nSec-WebSocket-Protocol:a") {
    engine::HttpHeaders request;
    for (const std::string_view line : engine::Split(input, '\n'))
        if (const std::size_t colon = line.find(':'); colon != line.npos)
            request.Add(std::string(line.substr(0, colon)), std::string(line.substr(colon + 1)));
    WebSocketCodec codec(16);
    try {
        codec.Accept(request);
        codec.Feed("\x82\x83\1\1\1\1abc", [&](ByteView message) { codec.Send(message); });
    } catch (const engine::ConnectionEnded&) {  // NOLINT(bugprone-empty-catch): the proper refusal
    }
}
