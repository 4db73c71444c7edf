/*
 * Pins down the exact bytes of events and records and checks that reading them gives back what was
 * written. An event is a four-byte id followed by its payload, and the id alone tells the reader
 * which payload to build. Records have their own fixed layouts and travel inside an event as
 * Custom values, which need RegisterAll to have run before they are written or read. One event
 * that holds every registered type serves both the round trip and the fuzz target.
 */
#include "game/features/wire/RealtimeTypes.h"

#include "game/features/events/EventPayloads.h"
#include "game/features/events/PhotonEventAdapter.h"
#include "game/features/matchmaking/RoomCountryInfo.h"
#include "game/features/wire/BonusInfo.h"
#include "game/features/wire/PlayerDisconnectInfo.h"
#include "game/features/wire/TankData.h"
#include "realtime/types/TypeRegistry.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

using namespace realtime;
using Disconnect::PlayerDisconnectInfo;
using Matchmaking::RoomCountryInfo;

namespace {

// Two lowercase digits for each byte with nothing between them, so expectations can be joined from
// pieces.
std::string Hex(const Bytes& bytes) { return fmt::format("{:02x}", fmt::join(bytes, "")); }

// Nothing here checks that the id suits the payload. A wrong pair would be written as it stands
// and then read back as another kind.
template <class Payload> PhotonEventAdapter Event(int id, Payload payload) {
    return {EventId(id), std::make_shared<Payload>(std::move(payload))};
}

TankData Soldier() {
    return {.playerId = 3,
            .profileId = 77,
            .playerName = "Яр",
            .playerLevel = 9,
            .vip = true,
            .socialPlatform = Novaru::Social::SocialPlatform::Mail,
            .socialUID = "u1",
            .country = "de",
            .clanName = "Owl",
            .teamId = 1,
            .patternId = 4,
            .decalId = 5,
            .maxArmor = 900,
            .armor = 850,
            .attack = 60,
            .rocketAttack = 70,
            .speed = 4.5f,
            .magazine = 30,
            .reloadTime = 2.5f,
            .rof = 450,
            .ircmRof = 6,
            .regeneration = 2,
            .takenDamageRatio = 0.75f,
            .shield = 11};
}

std::string EveryTypeInOneEvent() {
    // Has to come before the values are serialized: a Custom value of an unregistered type is
    // refused with an exception.
    RealtimeTypes::RegisterAll();
    // Besides the records this covers an array within an array, an empty value and an event within
    // an event.
    const Array values{Custom{Soldier()},
                       5,
                       std::string("hi"),
                       true,
                       glm::vec3(1, 2, 3),
                       Array{2.5, Value()},
                       Custom{BonusInfo{1, 2, 3, 4}},
                       Custom{PlayerDisconnectInfo{1, 2, 3}},
                       Custom{RoomCountryInfo{"ru", 5}},
                       Custom{Event(1100, EventInfo_IE())}};
    const Bytes bytes = Serialize(Custom{Event(1500, EventInfo_U(values))});
    return {bytes.begin(), bytes.end()};
}

Value Read(std::string_view input) { return Deserialize(Bytes(input.begin(), input.end())); }

}  // namespace

TEST(RealtimeTypes, EventsHaveTheBytesThatOtherClientsExpectAndComeBackAsTheirOwnKind) {
    Stage stage;
    // The floats 1, 2 and 3 with the lowest byte first: 1.0 is 3f800000 and is written as
    // 0000803f.
    const std::string vector = "0000803f0000004000004040";
    const VehicleEffect effect(7, VehicleEffect::ParameterType::Speed, VehicleEffect::ModifierType::Product, 2, 1, 2,
                               VehicleEffect::BonusType::Consumable, IEIcon::Boost, 3);
    // Byte order belongs to the payload type, not to the format as a whole. EventInfo_I writes 1
    // as 01000000 while EventInfo_II writes it as 00000001, and EventInfo_IID mixes both: its
    // integers start with the highest byte and its double with the lowest. Flags differ too, with
    // four bytes in EventInfo_IB and one in EventInfo_IIB. Making these alike would break the
    // exchange with other clients.
    const std::pair<PhotonEventAdapter, std::string> cases[] = {
        {Event(5, EventInfo_I(1)), "01000000"},
        {Event(199, EventInfo_SimpleEvent()), ""},
        {Event(200, EventInfo_I(-2)), "feffffff"},
        {Event(300, EventInfo_II(1, 2)), "0000000100000002"},
        {Event(400, EventInfo_IV(1, {1, 2, 3})), "01000000" + vector},
        {Event(500, EventInfo_III(1, 2, 3)), "000000010000000200000003"},
        {Event(600, EventInfo_IIIV(1, 2, 3, {1, 2, 3})), "010000000200000003000000" + vector},
        {Event(701, EventInfo_S("я")), "02000000d18f"},
        {Event(800, EventInfo_IIII(1, 2, 3, 4)), "00000001000000020000000300000004"},
        {Event(900, EventInfo_B(true)), "01"},
        {Event(1000, EventInfo_IID(1, 2, 2.0)), "00000001000000020000000000000040"},
        {Event(1100, EventInfo_IE(1, effect)), "01000000070000000401000000400000803f0000000000000040c803000000"},
        {Event(1201, EventInfo_IB(2, true)), "0000000200000001"},
        {Event(1300, EventInfo_IIIIV(1, 2, 3, 4, {1, 2, 3})), "01000000020000000300000004000000" + vector},
        {Event(1400, EventInfo_BIIII(true, 2, 3, 4, 5)), "0100000002000000030000000400000005000000"},
        {Event(1700, EventInfo_IIB(1, 2, true)), "000000010000000201"},
        {Event(1899, EventInfo_V({1, 2, 3})), vector}};
    for (const auto& [event, payloadHex] : cases) {
        const Bytes bytes = PhotonEventAdapter::SerializeAdapter(event);
        const int id = int(event.eventId);
        // The id goes out with its low byte first: 1100 is 4 * 256 + 76, so the event starts with
        // 4c040000.
        EXPECT_EQ(Hex(bytes), fmt::format("{:02x}{:02x}0000{}", id % 256, id / 256, payloadHex));
        const PhotonEventAdapter received = PhotonEventAdapter::DeserializeAdapter(bytes);
        EXPECT_EQ(received.eventInfo->ToString(), event.eventInfo->ToString());
        EXPECT_EQ(PhotonEventAdapter::SerializeAdapter(received), bytes);
        // One byte less must be noticed for each kind. Event 199 has no payload, so there the cut
        // falls into the id itself.
        EXPECT_THROW(PhotonEventAdapter::DeserializeAdapter(ByteView(bytes).first(bytes.size() - 1)), UnreadableBytes)
            << id;
    }
    // 0x9e and 0x07 make 7 * 256 + 158 = 1950, an id without a payload type. It is logged once and
    // refused.
    EXPECT_THROW(PhotonEventAdapter::DeserializeAdapter(Bytes{0x9e, 0x07, 0, 0}), UnreadableBytes);
    EXPECT_EQ(stage.Logged("Dispatcher: unknown event id (1950)"), 1);
}

TEST(RealtimeTypes, RecordsHaveTheBytesThatOtherClientsExpect) {
    EXPECT_EQ(Hex(BonusInfo::Serialize({.amount = 1, .appearanceTime = 2, .ownerId = 4})),
              "00000001000000000000004000000004");
    // A point index takes four more bytes at the end: 20 bytes here against 16 in the record
    // above, which doesn't set one.
    EXPECT_EQ(Hex(BonusInfo::Serialize({.pointIndex = 3})), std::string(39, '0') + "3");
    EXPECT_EQ(Hex(PlayerDisconnectInfo::Serialize({1, 2, 3})), "000000014000000000000003");
    EXPECT_EQ(Hex(RoomCountryInfo::Serialize({"ru", 5})), "00000005020000007275");
    // The country takes two bytes even when it is empty: four for the number, four for the length
    // and two zeros. A code of three letters doesn't fit and throws.
    EXPECT_EQ(RoomCountryInfo::Serialize({}), Bytes(10));
    EXPECT_THROW(RoomCountryInfo::Serialize({"rus", 5}), std::length_error);
    EXPECT_EQ(TankData::Serialize({}), Bytes(104));
    // The order is that of the wire, not of the struct: the level 9 follows the player's id
    // directly. Integers and floats start with their highest byte, and a text follows its length
    // in bytes, so the two Cyrillic letters of the name count as 4.
    EXPECT_EQ(Hex(TankData::Serialize(Soldier())),
              "0000000300000009"
              "00000004d0afd180"
              "000000026465"
              "00000384000003520000003c00000046"
              "4090000043e1000040c00000"
              "0000001e40200000"
              "0000000000000004"
              "000000027531"
              "000000040000000100000005"
              "000000000000004d00000001"
              "000000034f776c"
              "000000020000000b3f400000");
}

// The check sits on the receiving side, where the numbers and the length come from another client.
TEST(RealtimeTypes, AUnitWithAnOverlongTextOrWithoutAFiniteNumberIsUnreadable) {
    for (const TankData& unit :
         {TankData{.playerName = std::string(5000, 'W')}, TankData{.rof = INFINITY}, TankData{.takenDamageRatio = NAN}})
        EXPECT_THROW(TankData::Deserialize(TankData::Serialize(unit)), UnreadableBytes);
}

TEST(RealtimeTypes, AUnitsNamesComeOnOneLineAndCut) {
    // Compare this with the 5000 characters above: a name of 200 is still accepted but cut to 32
    // and an ellipsis, and a line break becomes a space.
    const TankData unit =
        TankData::Deserialize(TankData::Serialize({.playerName = "two\nlines", .clanName = std::string(200, 'W')}));
    EXPECT_EQ(unit.playerName, "two lines");
    EXPECT_EQ(unit.clanName, std::string(32, 'W') + "…");
}

TEST(RealtimeTypes, AllTravelInsideAnEvent) {
    Stage stage;
    const Value value = Read(EveryTypeInOneEvent());
    // The cast to a reference throws if the payload came back as another kind. The payload belongs
    // to the value, which therefore has to stay alive while it is used.
    const auto& payload = dynamic_cast<const EventInfo_U&>(*value.As<PhotonEventAdapter>()->eventInfo);
    EXPECT_EQ(*payload[0].As<TankData>(), Soldier());
    EXPECT_EQ(*payload[1].As<int>(), 5);
    // A value is handed out only as the type it holds: asking an int for a float gives a null
    // pointer, not a conversion.
    EXPECT_EQ(payload[1].As<float>(), nullptr);
    EXPECT_EQ(*payload[2].As<std::string>(), "hi");
    EXPECT_EQ(*payload[5].As<Array>()->front().As<double>(), 2.5);
    EXPECT_EQ(*payload[6].As<BonusInfo>(), BonusInfo(1, 2, 3, 4));
    EXPECT_EQ(*payload[7].As<PlayerDisconnectInfo>(), PlayerDisconnectInfo(1, 2, 3));
    EXPECT_EQ(*payload[8].As<RoomCountryInfo>(), RoomCountryInfo("ru", 5));
}

TEST(RealtimeTypes, TheFirstRegistrationOfACodeOrATypeStays) {
    Stage stage;
    RealtimeTypes::RegisterAll();
    auto& types = TypeRegistry::Current();
    // The type already has the code 66, so it can't take a second one. The next line tries the
    // opposite, a new type under a code that is taken.
    EXPECT_FALSE(types.Register(99, BonusInfo::Serialize, BonusInfo::Deserialize));
    EXPECT_FALSE(types.Register<int>(66, [](const int&) { return Bytes(); }, [](ByteView) { return 0; }));
    EXPECT_EQ(types.Find(66)->type, typeid(BonusInfo));
    // A refused registration leaves nothing behind, neither under the new code nor for int, which
    // still can't be serialized.
    EXPECT_EQ(types.Find(99), nullptr);
    EXPECT_THROW(Serialize(Custom{1}), std::invalid_argument);
}

TEST(RealtimeTypes, EventsInsideEventsCannotExhaustTheStack) {
    Stage stage;
    RealtimeTypes::RegisterAll();
    Value value;
    // Each round wraps the event made so far in another one, twenty deep. Reading must stop with
    // an exception, since each level would otherwise take more of the stack.
    for (int depth = 0; depth < 20; ++depth) value = Custom{Event(1500, EventInfo_U(Array{value}))};
    EXPECT_THROW(Deserialize(Serialize(value)), UnreadableBytes);
}

FUZZ(RealtimeTypes, Deserialize, EveryTypeInOneEvent()) {
    // Damaged input can hold unknown ids, which are logged; this keeps the fuzzer's output quiet.
    const engine::LogTarget quiet([](std::string_view, engine::Severity) {});
    RealtimeTypes::RegisterAll();
    try {
        // Whatever could be read must also be writable again, so an exception other than
        // UnreadableBytes counts as a failure.
        Serialize(Read(input));
    } catch (const UnreadableBytes&) {
        SUCCEED() << "refused";
    }
}
