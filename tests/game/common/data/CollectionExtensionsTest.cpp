/*
 * Checks how values are taken out of parsed JSON and how numbers and texts are laid out in bytes.
 * The Extraction fixture reads single keys of one dictionary and is a log record itself, so its
 * tests can tell a silent failure from a reported one. The PeerBytes tests pass an offset from
 * call to call, which moves past what was written or read and stays put on failure.
 */
#include "game/common/data/CollectionExtensions.h"

#include "game/common/collections/ExtensionMethods.h"
#include "game/common/data/PhotonExtensions.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

using namespace testing;
using namespace CollectionExtensions;
using engine::Json;

namespace {

NAMED_ENUM(Metal, int, Silver, Gold)

struct Extraction : Test, LogRecord {
    const Json dict = Json::Parse(R"({"half": 7.5, "padded": " 12 ", "fraction": "12.0", "big": 4000000000, "minus": -1,
        "one": 1.0, "name": "gOLD", "none": null, "list": [5, 6], "map": {"b": 1, "a": 2}})");

    // The false makes a failure silent, and an empty optional stands for it. The output gives the
    // type and the value before the call.
    template <class T> std::optional<T> Read(std::string_view key, T output = {}) {
        return Extract(dict, key, output, false) ? std::optional(output) : std::nullopt;
    }
};

TEST_F(Extraction, ConvertsValuesThatFitTheTarget) {
    EXPECT_EQ(Read<int>("half"), 8);
    EXPECT_EQ(Read<int>("padded"), 12);
    EXPECT_EQ(Read<std::int64_t>("big"), 4'000'000'000);
    // A null turns into an empty text and overwrites "before", whereas for an int it is a failure.
    EXPECT_EQ(Read<std::string>("none", "before"), "");
    EXPECT_EQ(Read<Metal>("name"), Metal::Gold);
    EXPECT_EQ(Read<Metal>("one"), Metal::Gold);
    // A number is accepted even if no enumerator has it, so a Metal read this way need not be a
    // named one.
    EXPECT_EQ(Read<Metal>("padded"), Metal(12));
    // Compares addresses, since a copy of the list would be equal too.
    EXPECT_EQ(&Read("list", Json::Array())->Items(), &dict["list"].Items());

    for (auto key : {"fraction", "big", "none", "list", "missing"}) EXPECT_FALSE(Read<int>(key)) << key;
    EXPECT_FALSE(Read<std::uint64_t>("minus"));
    EXPECT_FALSE(Read<bool>("name"));
    EXPECT_FALSE(Read<std::string>("list"));
    EXPECT_FALSE(Read("map", Json::Array()));
    EXPECT_EQ(ExtractOrDefault(dict, "name", 1.5f), 1.5f);
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(Extraction, LogsWhatIsNecessaryButNeverAnUnknownEnumerator) {
    int number = 3;
    Metal metal = Metal::Gold;
    EXPECT_FALSE(Extract(dict, "missing", number));
    EXPECT_FALSE(Extract(dict, "fraction", number));
    EXPECT_FALSE(Extract(dict, "fraction", metal));
    EXPECT_EQ(number, 3);
    // Three calls fail but only two are logged: the enum's failure stays silent.
    EXPECT_THAT(log, ElementsAre("[ERROR] Dictionary parsing error. No value with key 'missing'",
                                 "[ERROR] Dictionary parsing error. Value with key 'fraction' is text, int expected."));
}

TEST_F(Extraction, ItsTwinIsSilentOnAMissingKeyAndReportsEveryFailure) {
    Metal metal = Metal::Gold;
    EXPECT_EQ(NV::ExtensionMethods::ExtractOrDefault(dict, "missing", 4), 4);
    EXPECT_FALSE(NV::ExtensionMethods::Extract(dict, "fraction", metal));
    EXPECT_EQ(metal, Metal::Gold);
    EXPECT_THAT(log, ElementsAre(EndsWith("Value with key 'fraction' is text, Metal expected.")));
}

TEST_F(Extraction, TurnsListsAndDictionariesIntoEachOther) {
    // The values keep the order of the document: b comes before a, so the list is [1,2], not
    // [2,1].
    EXPECT_EQ(ExtractOList(dict, "map").ToText(), "[1,2]");
    EXPECT_EQ(ExtractODictionary(dict, "list").ToText(), R"({"0":5,"1":6})");
    EXPECT_EQ(ExtractOList(dict, "name"), Json::Array());
    EXPECT_EQ(ExtractODictionary(Json(), "map"), Json::Object());
    EXPECT_EQ(ExtractODictionary(dict, "map"), dict["map"]);
}

TEST_F(Extraction, AMissingKeyGivesTheZeroValueInEveryKindOfMap) {
    EXPECT_EQ(GetValueOrDefault(dict.Members(), "minus"), -1);
    EXPECT_EQ(GetValueOrDefault(dict.Members(), "missing"), Json());
    EXPECT_EQ(GetValueOrDefault(std::map<int, std::string>{{1, "one"}}, 2), "");
}

TEST(PeerBytes, HoldBigEndianIntegersAndTexts) {
    std::vector<std::uint8_t> bytes(8);
    int offset = 0;
    PhotonExtensions::Serialize(std::array{-2, 3}, bytes, offset);
    // Each integer takes four bytes, the highest first; -2 is FF FF FF FE in two's complement.
    EXPECT_THAT(bytes, ElementsAre(255, 255, 255, 254, 0, 0, 0, 3));
    bytes.insert(bytes.end(), {'a', 'b', 'c'});

    offset = 0;
    // Reading one integer leaves the offset at 4, where the 3 now serves as the length of the
    // text. Four bytes of length and three letters lead to 11.
    EXPECT_THAT(PhotonExtensions::Deserialize(1, bytes, offset), ElementsAre(-2));
    EXPECT_EQ(StringFromPhotonBytes(bytes, offset), "abc");
    EXPECT_EQ(offset, 11);
}

TEST(PeerBytes, AreCheckedBeforeAnythingIsReadOrAllocated) {
    LogRecord record;
    std::vector<std::uint8_t> bytes{255, 255, 255, 255, 127, 255, 255, 255, 'a'};
    // At 0 the length reads as -1, at 4 as 2147483647 with a single byte behind it. At 6 only
    // three bytes are left, too few for a length.
    for (int index : {0, 4, 6, -1, INT_MAX}) EXPECT_FALSE(StringFromPhotonBytes(bytes, index)) << index;
    EXPECT_EQ(record.Logged("Exception: "), 5);

    int offset = 4;
    // Five bytes remain from offset 4, one integer's worth. A count of INT_MAX has to be refused
    // before it is multiplied by four, which would overflow an int.
    for (int count : {2, -1, INT_MAX})
        EXPECT_THROW(PhotonExtensions::Deserialize(count, bytes, offset), std::out_of_range);
    EXPECT_THROW(PhotonExtensions::Serialize(std::array{1, 2}, bytes, offset), std::out_of_range);
    EXPECT_EQ(offset, 4);
}

// The explicit 7 keeps the zero bytes of the seed, at the first of which a plain literal would
// end.
FUZZ(PeerBytes, ReadText, std::string("\0\0\0\3abc", 7)) {
    const engine::LogTarget silence([](auto...) {});
    int index = 0;
    StringFromPhotonBytes(std::vector<std::uint8_t>(input.begin(), input.end()), index);
    EXPECT_LE(index, std::ssize(input));
}

}  // namespace
