#include "engine/sound/Audio.h"

#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/OpenAl.h"
#include "support/Hearing.h"

using namespace engine;

namespace {
AudioSource& Source(Stage& stage, std::string_view fields, std::string_view place = "") {
    return *stage.Load(fmt::format("source {}: AudioSource {}", place, fields)).Get<AudioSource>();
}
}  // namespace

TEST(AudioSource, ClipsAdvanceUnheardInRealTimeAndByPitch) {
    Stage stage;
    auto &plain = Source(stage, "clip=Tones/Low playOnWake=true"),
         &fast = Source(stage, "clip=Tones/Low playOnWake=true pitch=2"),
         &looping = Source(stage, "clip=Tones/Low playOnWake=true loop=true");
    Time().scale = 0;
    stage.Run(.9);
    EXPECT_TRUE(plain.IsPlaying());
    EXPECT_FALSE(fast.IsPlaying());
    stage.Run(.2);
    EXPECT_FALSE(plain.IsPlaying());
    ASSERT_TRUE(looping.IsPlaying());
    EXPECT_NEAR(looping.Voices()[0].time, .1, .001);
}

TEST(AudioSource, OneShotsOverlapAndOutliveAChangeOfTheClipButNotTheSource) {
    Stage stage;
    auto& source = Source(stage, "clip=Tones/Low loop=true");
    source.Play();
    source.Play();
    source.PlayOneShot(AudioClip::Load("Tones/High"));
    source.PlayOneShot(AudioClip::Load("Tones/Absent"));
    EXPECT_EQ(source.Voices().size(), 2);
    source.SetClip(AudioClip::Load("Tones/Middle"));
    ASSERT_EQ(source.Voices().size(), 1);
    EXPECT_EQ(source.Voices()[0].clip->Name(), "High");
    stage.Run(1.1);
    EXPECT_FALSE(source.IsPlaying()) << "a one-shot never loops";

    source.Play();
    source.Owner().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    Source(stage, "clip=Tones/Low playOnWake=true").Owner().DestroyNow();
    EXPECT_TRUE(stage.Get<Audio>().WhatIsHeard().empty());
}

TEST(Audio, ASourceGetsSofterWithItsDistanceFromTheListener) {
    const std::tuple<const char*, float, float> CASES[] = {
        {"spatialBlend=0", 40, 1},
        {"spatialBlend=1", 1, 1},
        {"spatialBlend=1", 8, .25f},
        {"spatialBlend=1", 100, .1f},
        {"spatialBlend=0.5", 8, .625f},
        {"spatialBlend=1 rolloffMode=Linear", 11, .5f},
        {"spatialBlend=1 rolloffMode=Linear", 30, 0},
        {"spatialBlend=1 rolloffMode=Custom curves.customRolloff=0,1,0.5,0.2", 5, .6f},
        {"curves.spatialBlend=0.1,0,0.2,1", 8, .25f}};
    Stage stage;
    stage.Load("ears at=0,0,100: AudioListener");
    for (const auto& [fields, distance, gain] : CASES) {
        auto& source =
            Source(stage, fmt::format("clip=Tones/Low playOnWake=true minDistance=2 maxDistance=20 {}", fields),
                   fmt::format("at={},0,100", distance));
        EXPECT_NEAR(stage.Get<Audio>().WhatIsHeard().at(0).gain, gain, .001) << fields << " at " << distance;
        source.Stop();
    }
}

TEST(Speakers, PlayAtTheLoudnessOfSourceShotAndGroup) {
    Stage stage;
    auto& source = Source(stage, "clip=Tones/Middle loop=true output=sfx");
    const AudioClipPointer low = AudioClip::Load("Tones/Low");
    Hearing hearing(stage);
    hearing.Prepare();
    EXPECT_EQ(hearing.Sample().Loudness(), glm::vec2(0));

    source.Play();
    const Recording full = hearing.Sample();
    const double whole = full.At(440);
    EXPECT_GT(whole, .25);
    EXPECT_NEAR(full.Loudness().x, full.Loudness().y, .001);
    source.volume = .5f;
    source.PlayOneShot(low, .4f);
    const Recording both = hearing.Sample();
    EXPECT_NEAR(both.At(440) / whole, .5, .01);
    EXPECT_NEAR(both.At(220) / whole, .2, .01);

    stage.Get<AudioMixer>().SetFloat("musicVolume", -80);
    stage.Get<AudioMixer>().SetFloat("sfxVolume", -20);
    hearing.Listen(1);
    const Recording soft = hearing.Sample();
    EXPECT_NEAR(soft.At(440) / whole, .05, .002) << "and it has looped";
    EXPECT_LT(soft.At(220), .0001);
    source.pitch = 2;
    EXPECT_NEAR(hearing.Sample().At(880) / whole, .05, .002);

    stage.SetPaused(true);
    EXPECT_LT(hearing.Sample().Loudness().x, .0001);
    stage.SetPaused(false);
    EXPECT_GT(hearing.Sample().Loudness().x, .005);
    source.Stop();
    EXPECT_LT(hearing.Sample().Loudness().x, .0001);
}

TEST(Speakers, PlayASourceFromWhereItIsAndThroughTheListenersFilter) {
    Stage stage;
    SceneObject& ears = stage.Load("ears: AudioListener, AudioLowPassFilter cutoffFrequency=1000");
    auto& source = Source(stage, "clip=Tones/High loop=true spatialBlend=1 bypassListenerEffects=true", "at=1,0,0");
    Hearing hearing(stage);
    hearing.Prepare();
    source.Play();
    const glm::vec2 right = hearing.Sample().Loudness();
    EXPECT_GT(right.y, right.x * 4);
    ears.SetAngles({0, 180, 0});
    EXPECT_NEAR(hearing.Sample().Loudness().x, right.y, .01);
    source.bypassListenerEffects = false;
    EXPECT_LT(hearing.Sample().Loudness().x, right.y * .2);
    ears.Get<AudioLowPassFilter>()->SetEnabled(false);
    EXPECT_NEAR(hearing.Sample().Loudness().x, right.y, .01);
}

TEST(Speakers, TurnTheMixDownBeforeItClips) {
    Stage stage;
    auto& source = Source(stage, "");
    const AudioClipPointer middle = AudioClip::Load("Tones/Middle");
    Hearing hearing(stage);
    hearing.Prepare();
    for (int shot = 0; shot < 10; ++shot) source.PlayOneShot(middle);
    const float peak = hearing.Listen(.2).Peak();
    EXPECT_GT(peak, .9);
    EXPECT_LT(peak, 1.001);
}

TEST(Speakers, JoinAClipWhereItHasGotTo) {
    Stage stage;
    auto& source = Source(stage, "");
    source.SetClip(std::make_shared<AudioClip>("two tones", "instrument sine\nplay sine step=10 A3 A4"));
    source.Play();
    stage.Run(11);
    Hearing hearing(stage);
    hearing.Prepare();
    EXPECT_GT(hearing.Sample().At(440), .25);
}

/// The sound server goes, and is not back at the first attempt.
TEST(Speakers, PlayOnWhereTheClipsAreOnceALostDeviceIsBack) {
    static int lostDevices, failures;
    Stage stage;
    auto& source = Source(stage, "");
    source.SetClip(std::make_shared<AudioClip>("two tones", "instrument sine\nplay sine step=10 A3 A4"));
    Hearing hearing(stage);
    source.Play();
    hearing.Prepare();
    EXPECT_GT(hearing.Sample().At(220), .25);

    static const auto isConnected = engine::alcGetIntegerv;
    static const auto open = engine::alcLoopbackOpenDeviceSOFT;
    lostDevices = failures = 1;
    engine::alcGetIntegerv = [](ALCdevice* device, ALCenum property, ALCsizei size, ALCint* values) noexcept {
        if (property == ALC_CONNECTED && lostDevices > 0) *values = --lostDevices;
        else isConnected(device, property, size, values);
    };
    engine::alcLoopbackOpenDeviceSOFT = [](const ALCchar* name) noexcept {
        return failures-- > 0 ? nullptr : open(name);
    };
    stage.RunUntil([&] { return stage.Logged("The sound device is open") == 2; });
    hearing.Prepare();
    hearing.Listen(9);
    EXPECT_GT(hearing.Sample().At(440), .25);
    EXPECT_LT(failures, 0);
}

TEST(Speakers, StaySilentWithoutADeviceAndFindOneThatComesLater) {
    setenv("ALSOFT_DRIVERS", "absent", 1);
    Stage stage;
    auto& speakers = stage.services.Create<Speakers>();
    speakers.Open();
    auto& source = Source(stage, "clip=Tones/Low playOnWake=true");
    stage.Run(5);
    EXPECT_FALSE(speakers.IsOpen());
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(stage.Logged("Playing in silence"), 1);

    setenv("ALSOFT_DRIVERS", "null", 1);
    stage.RunUntil([&] { return speakers.IsOpen(); });
    EXPECT_TRUE(stage.errors.empty());
}

TEST(Speakers, HoldUpNeitherFramesNorTheEndWhileTheSoundServerIsSilent) {
    static const std::atomic<bool> hasAnswered = false;
    LoadOpenAl();
    engine::alcOpenDevice = [](const ALCchar*) noexcept -> ALCdevice* { return hasAnswered.wait(false), nullptr; };
    Stage stage;
    auto& speakers = stage.services.Create<Speakers>();
    speakers.Open();
    stage.loop.RunFrame(Stage::FRAME);
    EXPECT_FALSE(speakers.IsOpen());
}
