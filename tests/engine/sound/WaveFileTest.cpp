#include "engine/sound/WaveFile.h"

#include <gmock/gmock.h>

#include "engine/sound/AudioClip.h"
#include "engine/storage/Resources.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

using namespace engine;
using namespace std::string_literals;

namespace {

/// Five samples at 8000 Hz, behind a chunk of odd length.
const std::string WAVE =
    "RIFF\x34\0\0\0WAVE"
    "fmt \x10\0\0\0\7\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x08\0"
    "note\1\0\0\0x\0"
    "data\5\0\0\0\xff\x80\x00\xef\x7e"s;

std::string Changed(std::size_t at, const std::string& bytes) {
    return std::string(WAVE).replace(at, bytes.size(), bytes);
}

TEST(WaveFile, IsLoadedAsAClip) {
    Stage stage;
    const TempFolder folder;
    WriteFile(folder.path / "resources/Line.wav", WAVE);
    Resources::Current().LayOver(folder.path);
    const AudioClipPointer clip = AudioClip::Load("Line");
    EXPECT_FLOAT_EQ(clip->Length(), 5 / 8000.f);
    EXPECT_EQ(clip->MakeSamples().rate, 8000);
    EXPECT_THAT(clip->MakeSamples().values, testing::ElementsAre(0, 32124, -32124, 132, -8));
}

TEST(WaveFile, ADamagedOneIsLoggedAndSilent) {
    Stage stage;
    const TempFolder folder;
    Resources::Current().LayOver(folder.path);
    for (const std::string& bytes : {""s, WAVE.substr(0, WAVE.size() - 1), Changed(0, "OggS"), Changed(20, "\1"),
                                     Changed(22, "\2"), Changed(24, "\0\0"s), Changed(50, "\0"s)}) {
        WriteFile(folder.path / "resources/Line.wav", bytes);
        EXPECT_THAT(AudioClip::Load("Line")->MakeSamples().values, testing::Each(0));
        EXPECT_THAT(std::exchange(stage.errors, {}), testing::ElementsAre(testing::HasSubstr("Line is damaged")));
    }
}

}  // namespace

FUZZ(WaveFile, Read, WAVE) {
    try {
        EXPECT_LT(ReadWaveFile(input).values.size(), input.size());
    } catch (const std::runtime_error& refusal) {
        EXPECT_STRNE(refusal.what(), "");
    }
}
