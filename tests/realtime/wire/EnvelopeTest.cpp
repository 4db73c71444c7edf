#include "realtime/wire/Envelope.h"

#include <gmock/gmock.h>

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
