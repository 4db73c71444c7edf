/*
 * Tests the music box, the volume sliders, random and looping sounds and the muffling trigger on a
 * simulated stage, then measures the game's own sound files sample by sample. In the music tests,
 * entering a scene picks a track and MusicBox::Play starts it; a new voice number on the source
 * marks the next track. The box is reached through static functions, so its state is shared by
 * whatever a test does on one stage. The last tests join the parts in a running game, with real
 * scenes and the mixer.
 */
#include "engine/physics/Collider.h"
#include "engine/sound/Audio.h"
#include "engine/sound/AudioMixer.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/battle/core/MoveStatistic.h"
#include "game/features/battle/maps/ActivateLowPassFilter.h"
#include "game/features/battle/units/SoldierController.h"
#include "game/features/settings/Settings.h"
#include "game/state/project/sound/AudioSourceExtensions.h"
#include "game/state/project/sound/IVolumeControls.h"
#include "game/state/project/sound/MusicBox.h"
#include "game/state/project/sound/SoundSetItem.h"
#include "game/state/project/sound/VolumeSettings.h"
#include "support/Game.h"
#include "support/Hearing.h"

using namespace engine;

// On waking it puts itself into InBattle, and from then on ::Settings answers with these two
// volumes instead of the 0 it gives on a map without such a component.
struct LoudBattleSettings : Component, IVolumeControls {
    void OnWake() override { InBattle = this; }
    float SoundVolume() const override { return .4f; }
    float MusicVolume() const override { return .3f; }
};
COMPONENT(LoudBattleSettings);

// The object's name decides who is the player's own soldier, so one test can load both kinds from
// the same text.
struct WalkingSoldier : SoldierController {
    bool IsMain() const override { return Name() == "me"; }
};
COMPONENT(WalkingSoldier);

namespace {
constexpr auto HANGAR = "Hangar_Marrowgate_Standart", MAP = "scnb_Marrowgate_1";

/// A music box whose tracks last a second, among empty scenes.
struct Music : Stage {
    // The given text becomes the value of key 7 in a larger object; the doubled braces are how fmt
    // writes single ones. In the test data 701 holds the tracks of MAP and 702 those of the map
    // whose name ends in 2.
    explicit Music(std::string_view maps = R"({"21": ["One", "Two"], "701": ["One", "Two", "Three"]})")
        : source(*Load(fmt::format("box: MusicBox allTracksJson='{{\"7\": {}}}'", maps)).Get<AudioSource>()) {}
    // The scene is empty whatever its name, so the box has nothing but the name to go by. The
    // frame gives it time to react.
    void Enter(std::string scene) {
        scenes.Load(std::move(scene), Template::FromText("empty", "Empty"));
        RunFrames();
    }
    /// How often, of so many changes, a track followed itself.
    int Repeats(int changes) {
        int repeats = 0;
        for (; changes > 0; --changes) {
            // This has to be a copy: the source's voices change while the loop below waits.
            const AudioSource::Voice last = source.Voices().at(0);
            // The voice's number tells a restart of the same clip from a clip that is still
            // running. The limit lies a tenth above the length of a track.
            RunUntil([&] { return source.Voices().at(0).number != last.number; }, 1.1);
            repeats += source.Clip() == last.clip;
        }
        return repeats;
    }

    AudioSource& source;
};

/// The loudest sample, and the loudest of the last thousandth of a second.
std::pair<float, float> PeaksOf(const AudioClip& clip) {
    const Samples samples = clip.MakeSamples();
    const auto peak = [](std::span<const std::int16_t> values) {
        // The minus and the plus turn the 16-bit values into int. So -32768 becomes 32768 without
        // overflow, and std::max gets two arguments of one type. The range must not be empty, for
        // minmax needs at least one value.
        const auto [least, most] = std::ranges::minmax(values);
        return float(std::max(-least, +most)) / INT16_MAX;
    };
    // The clip must be at least a thousandth of a second long, since last() may not ask for more
    // values than there are.
    return {peak(samples.values), peak(std::span(samples.values).last(Samples::RATE / 1000))};
}
}  // namespace

TEST(MusicBox, RepeatsATrackOnlyInTheHangarOrWhenThereIsNoOther) {
    Music music(R"({"21": ["One", "Two"], "701": ["One", "Two", "Three"], "702": ["One", "One"]})");
    music.Enter(MAP);
    // Entering a map picks a track but does not start it; that waits for Play.
    EXPECT_TRUE(music.source.Clip());
    EXPECT_FALSE(music.source.IsPlaying());
    MusicBox::Play();
    EXPECT_EQ(music.Repeats(40), 0);
    music.Enter(HANGAR);
    EXPECT_FALSE(music.source.IsPlaying()) << "the map's track has stopped";
    MusicBox::Play();
    // If two tracks are drawn evenly, forty changes without one repeat have a chance of one in two
    // to the fortieth, so this check does not fail by bad luck.
    EXPECT_GT(music.Repeats(40), 0);
    music.Enter("scnb_Marrowgate_2");
    MusicBox::Play();
    // The list for this map names One twice. There is no other track to turn to, so each of the
    // three changes repeats it.
    EXPECT_EQ(music.Repeats(3), 3);
}

TEST(MusicBox, PlaysOnThroughLoadingAndEndsInASceneWithoutTracks) {
    Music music;
    music.Enter(MAP);
    MusicBox::Play();
    const auto voice = music.source.Voices().at(0).number;
    // A second Play must not start the track anew. The number is compared after the two scenes
    // below, so one check covers this call and both changes of scene.
    MusicBox::Play();
    music.Enter("LoadingScene");
    music.Enter("EmptyScene");
    EXPECT_EQ(music.source.Voices().at(0).number, voice);
    EXPECT_EQ(music.Repeats(3), 0);

    music.Enter("scnb_Marrowgate_8");
    // The running track has at most a second left and the one picked in advance lasts another. At
    // 1.5 the second is heard, and at 2.5 both are over with no third to follow.
    music.Run(1.5);
    EXPECT_TRUE(music.source.IsPlaying()) << "the track that was picked in advance";
    music.Run(1);
    EXPECT_FALSE(music.source.Clip());
    EXPECT_TRUE(music.errors.empty());
}

TEST(MusicBox, TakesTheVolumeOfTheSettingsAndStopsOnlyAtZero) {
    Music music;
    music.Enter(MAP);
    EXPECT_EQ(::Settings::SoundVolume() + ::Settings::MusicVolume(), 0);
    music.Add<LoudBattleSettings>();
    EXPECT_EQ(::Settings::SoundVolume(), .4f);
    MusicBox::Play();
    EXPECT_EQ(MusicBox::Volume(), .3f);
    // However soft, a volume above zero keeps the box playing, and the track that comes next must
    // not fall back to the .3 of the settings.
    MusicBox::SetVolume(.001f);
    EXPECT_TRUE(music.source.IsPlaying());
    EXPECT_EQ(music.Repeats(2), 0);
    EXPECT_EQ(MusicBox::Volume(), .001f) << "the next track is as soft";
    MusicBox::SetVolume(0);
    EXPECT_EQ(MusicBox::Volume(), 0);
    music.Run(3);
    EXPECT_FALSE(music.source.Clip());
    // Play is not called again. Raising the volume from zero has to bring the music back by
    // itself, or there would be no voices whose changes could be counted.
    MusicBox::SetVolume(.2f);
    EXPECT_EQ(music.Repeats(2), 0);
}

TEST(MusicBox, FadesOutUnlessOtherMusicFollows) {
    Music music;
    music.Enter(MAP);
    music.Add<LoudBattleSettings>();
    MusicBox::Play();
    // The followed round comes first, because the other one ends in silence. After 3 seconds the
    // fade from .3 is under way and lies between .06 and .18. Play then cancels it and restores
    // .3; without Play the source has stopped 3 seconds later.
    for (const bool isFollowed : {true, false}) {
        MusicBox::FadeOut();
        music.Run(3);
        EXPECT_TRUE(music.source.IsPlaying());
        EXPECT_THAT(MusicBox::Volume(), testing::AllOf(testing::Gt(.06f), testing::Lt(.18f)));
        if (isFollowed) MusicBox::Play();
        music.Run(3);
        EXPECT_EQ(music.source.IsPlaying(), isFollowed);
        if (isFollowed) EXPECT_EQ(MusicBox::Volume(), .3f);
    }
}

TEST(MusicBox, ASecondOneGoesAndLeavesTheFirst) {
    Music music;
    // A Ref turns false once its object is destroyed, which lets the test watch the second box go
    // without touching a dead object.
    const Ref<SceneObject> second = &music.Load("second: MusicBox");
    music.RunFrames();
    EXPECT_FALSE(second);
    EXPECT_EQ(MusicBox::Instance->Name(), "box");
}

TEST(MusicBox, SaysWhatIsWrongWithItsTracks) {
    // The first three texts leave nothing to play. The last one closes the inner object early and
    // adds a second outer entry, 14, whose value is a number: that entry is reported, yet the
    // tracks under 7 are still read and played.
    const std::tuple<const char*, const char*, bool> CASES[] = {
        {R"({"701": [""]})", "Empty track for scene scnb_Marrowgate_1", false},
        {R"({"701": [5]})", "Cant find track 5 in resources!", false},
        {R"({"701": ["One"], "map": []})", "Cant Deserialize tracks string", false},
        {R"({"701": ["One"]}, "14": 3)", "Cant Deserialize tracks string", true}};
    for (const auto& [maps, line, plays] : CASES) {
        Music music(maps);
        music.Enter(MAP);
        EXPECT_EQ(music.Logged(line), 1) << maps;
        MusicBox::Play();
        EXPECT_EQ(music.source.IsPlaying(), plays) << maps;
    }
}

TEST(VolumeSettings, BindTheSlidersToTheMixerAndTheMusic) {
    Music music;
    music.Enter(HANGAR);
    auto &effects = *music.Show("effects: PlainSlider").Get<ui::Slider>(),
         &tracks = *music.Show("tracks: PlainSlider").Get<ui::Slider>();
    auto& mixer = music.Get<AudioMixer>();
    // The settings are not part of a scene here, so the test calls OnAwake itself.
    const auto volumes = MakeOwned<VolumeSettings>(&mixer, &effects, &tracks);
    volumes->OnAwake();
    EXPECT_EQ(std::pair(effects.Value(), tracks.Value()), std::pair(1.f, .4f));
    EXPECT_NEAR(mixer.GetFloat("sfxVolume").value(), 1.06, .001);
    // Waking writes the level of the effects to the mixer but leaves that of the music unset. With
    // the slider at 0 it is -20.
    EXPECT_FALSE(mixer.GetFloat("musicVolume"));
    EXPECT_FALSE(music.source.IsPlaying());

    effects.SetValue(.25f);
    // At a quarter the slider gives .53, half of the 1.06 it gives at 1, so the level does not
    // fall in proportion to the slider.
    EXPECT_NEAR(mixer.GetFloat("sfxVolume").value(), .53, .001);
    tracks.SetValue(.8f);
    EXPECT_TRUE(music.source.IsPlaying());
    // The music box gets half of the slider's value: .8 becomes .4 here, and 1 becomes .5 at the
    // end of the test.
    EXPECT_EQ(MusicBox::Volume(), .4f);
    tracks.SetValue(0);
    EXPECT_EQ(mixer.GetFloat("musicVolume"), -20);
    EXPECT_FALSE(music.source.IsPlaying());

    music.preferences.SetFloat("MusicVolume", .1f);
    // SetDefault leaves the slider where it was. After SetScrollbars the stored .1 has reached the
    // music box.
    volumes->SetDefault();
    EXPECT_EQ(tracks.Value(), 0);
    volumes->SetScrollbars();
    EXPECT_EQ(MusicBox::Volume(), .1f);
    // From here the sliders no longer reach this object. That also keeps it from answering beside
    // the second one below, which uses the same sliders.
    volumes->UnSubscribe();
    effects.SetValue(0);
    EXPECT_EQ(volumes->SoundVolume(), .5f);

    // Without a mixer the music slider must still work, since it acts on the music box too.
    const auto withoutMixer = MakeOwned<VolumeSettings>(nullptr, &effects, &tracks);
    withoutMixer->OnAwake();
    tracks.SetValue(1);
    EXPECT_EQ(MusicBox::Volume(), .5f);
}

TEST(SoundSetItem, PlaysEachOfItsClipsAndHandsOnItsSettings) {
    Stage stage;
    auto& set = *stage
                     .Load(
                         "set: SoundSetItem items=Tones/Low,Tones/High propertySource=self, "
                         "AudioSource output=sfx maxDistance=30 pitch=3 curves.spread=0,90")
                     .Get<SoundSetItem>();
    auto& source = stage.Add<AudioSource>();
    AudioSourceExtensions::CopyProperties(source, set);
    // The pair 0,90 is a point of the curve, value 90 at place 0, and not a range from 0 to 90.
    EXPECT_EQ(std::tuple(source.output, source.maxDistance, source.curves.spread.At(0)), std::tuple("sfx", 30, 90));
    for (int count = 0; count < 200; ++count) set.PlayRandom(source, .5f);
    // No frame runs during the 200 calls, so their voices are all still there to be counted. For
    // an even choice between two clips the spread is about 7, and the allowed 35 is five times
    // that.
    EXPECT_NEAR(double(std::ranges::count(source.Voices(), set.items[0], &AudioSource::Voice::clip)), 100, 35);
    // A call that names no pitch leaves the source at 1, although the set's own source has 3.
    EXPECT_EQ(source.pitch, 1);
    EXPECT_TRUE(set.PlayRandom(source, .5f, 2));
    EXPECT_EQ(source.pitch, 2);
    set.items.clear();
    // An empty set must refuse before it changes the source, so the pitch stays at 2 and does not
    // become 4.
    EXPECT_FALSE(set.PlayRandom(source, .5f, 4));
    EXPECT_EQ(source.pitch, 2);
}

TEST(RandomLoop, PausesBetweenClipsOrLoopsTheFirst) {
    Stage stage;
    // Equal minimum and maximum take the chance out of delay and pitch. The checks fall at 1, 3, 5
    // and 7 seconds: birds are silent, heard, silent, heard, with a pause before each clip, while
    // wind goes on once its first delay is over.
    constexpr auto TEXT =
        "birds: Audio_Random_Loop clips=Tones/Low minDelay=2 maxDelay=2 minPitch=0.5 maxPitch=0.5 loop={}";
    SceneObject &birds = stage.Load(fmt::format(TEXT, false)), &wind = stage.Load(fmt::format(TEXT, true));
    // It has no clips, and must pass the same time without an error.
    stage.Load("mute: Audio_Random_Loop");
    stage.Run(1);
    for (int turn = 0; turn < 4; ++turn, stage.Run(2)) {
        EXPECT_EQ(birds.Get<AudioSource>()->IsPlaying(), turn % 2 == 1) << turn;
        EXPECT_EQ(wind.Get<AudioSource>()->IsPlaying(), turn > 0) << turn;
    }
    EXPECT_TRUE(stage.errors.empty());
}

TEST(ActivateLowPassFilter, MufflesForAsLongAsTheOwnSoldierIsInside) {
    Game stage;
    stage.services.Bind<MoveStatistic>();
    auto& filter =
        *stage.Load("cellar: BoxCollider isTrigger=true, ActivateLowPassFilter filtres=self, AudioLowPassFilter")
             .Get<AudioLowPassFilter>();
    constexpr auto SOLDIER = "{} at=9,0,0: WalkingSoldier, BoxCollider, RigidBody isKinematic=true";
    SceneObject &me = stage.Load(fmt::format(SOLDIER, "me")), &other = stage.Load(fmt::format(SOLDIER, "other"));
    // Both soldiers start at x 9, outside the cellar, which lies around 0. The frame after the
    // move lets the trigger notice it before the filter is read.
    auto isMuffledAfter = [&](SceneObject& soldier, float x) {
        soldier.SetPosition({x, 0, 0});
        stage.RunFrames();
        return filter.IsEnabled();
    };
    filter.SetEnabled(false);
    // The order matters: the other soldier is already inside when the own one enters, and leaves
    // first. Neither his coming nor his going may switch the filter.
    EXPECT_FALSE(isMuffledAfter(other, 0));
    EXPECT_TRUE(isMuffledAfter(me, 0));
    EXPECT_TRUE(isMuffledAfter(other, 9));
    EXPECT_FALSE(isMuffledAfter(me, 9));
}

TEST(GameSounds, AreAllThereWellHeardAndNeitherClipNorEndWithAClick) {
    Stage stage;
    std::vector<std::string> paths;
    // The paths come from the enumeration itself, so a button sound added there without a clip of
    // the same name fails here.
    for (auto sound : ValuesOf<Novaru::Global::Messages::PlaySoundMessage::ButtonSounds>())
        paths.push_back(fmt::format("Sounds/{}", NameOf(sound)));
    for (auto track :
         {"Evening", "Workbench", "Morning", "Lamplight", "Advance", "Crossfire", "Breakthrough", "Standoff"})
        paths.push_back(fmt::format("Marrowgate/Music/{}", track));
    for (const std::string& path : paths) {
        const AudioClipPointer clip = AudioClip::Load(path);
        // The check must end the test, because the pointer is dereferenced next.
        ASSERT_TRUE(clip) << path;
        const auto [peak, end] = PeaksOf(*clip);
        EXPECT_THAT(peak, testing::AllOf(testing::Gt(.3f), testing::Lt(.99f))) << path;
        EXPECT_LT(end, .01f) << path;
    }
}

TEST(GameSounds, NoClipIsLouderThanASampleCanBe) {
    Stage stage;
    const auto resources = Resources::FindFolder() / "resources";
    // Walking the folder covers new sounds without a list to maintain. A file's name is its path
    // below resources without the extension, as in Sounds/Back.
    for (const auto& file : std::filesystem::recursive_directory_iterator(resources / "Sounds")) {
        const std::filesystem::path& path = file.path();
        if (path.extension() != ".sound" || path.stem() == "Kit") continue;
        const std::string name = path.lexically_relative(resources).replace_extension().string();
        EXPECT_LT(PeaksOf(*AudioClip::Load(name)).first, .99f) << name;
    }
}

TEST(GameSounds, AMapsAmbienceHasNoHoleWhereItsLoopBeginsAgain) {
    Stage stage;
    for (const char* map : {"Airfield", "Dam", "Depot", "Harbour", "Market", "Mill", "Outpost", "Quarry"}) {
        const Samples samples = AudioClip::Load(fmt::format("Sounds/Ambience/{}", map))->MakeSamples();
        const auto loudness = [](std::span<const std::int16_t> values) {
            double sum = 0;
            // The sum is a double because three squares of 32767 already exceed a 32-bit int.
            for (const double value : values) sum += value * value;
            return std::sqrt(sum / double(values.size())) / INT16_MAX;
        };
        const std::span values(samples.values);
        const std::size_t tenth = Samples::RATE / 10;
        const double whole = loudness(values);
        // Each end of the loop, a tenth of a second long, must have more than a third of the
        // loudness of the whole; a fade to silence at either end would be heard as a gap at each
        // turn.
        EXPECT_GT(std::min(loudness(values.first(tenth)), loudness(values.last(tenth))), whole / 3) << map;
        EXPECT_LT(PeaksOf(*AudioClip::Load(fmt::format("Sounds/Ambience/{}", map))).first, .99f) << map;
    }
}

TEST(GameSounds, TheHangarAndTheMapHaveTheirMusic) {
    Game game;
    game.Play("hangar");
    // The reference is used again after the next scene has loaded, which relies on the box
    // outliving the change of scene.
    auto& source = *MusicBox::Instance->Owner().Get<AudioSource>();
    EXPECT_THAT(source.Clip()->Name(), testing::AnyOf("Evening", "Workbench", "Morning", "Lamplight"));
    game.scenes.Load(MAP);
    game.RunFrames();
    EXPECT_THAT(source.Clip()->Name(), testing::AnyOf("Advance", "Crossfire", "Breakthrough", "Standoff"));
}

TEST(GameSounds, ANewPlayerHearsTheHangarsMusicAndItsButtons) {
    Game game;
    game.Play("menu").Run(1);
    game.Tap("btnSettings");
    std::map<std::string, float> gains;
    for (const Heard& heard : game.Get<Audio>().WhatIsHeard()) gains[heard.voice.clip->Name()] = heard.gain;
    // A track that is not heard adds 0, as the map creates missing entries, so the sum is the gain
    // of whichever track was picked.
    EXPECT_NEAR(gains["Evening"] + gains["Workbench"] + gains["Morning"] + gains["Lamplight"], .2, .03);
    // 1.06 decibels are a factor of about 1.13, and .5 times 1.13 is .565.
    EXPECT_NEAR(gains["Common"], .565, .001) << "half, and a decibel from the mixer";
}

TEST(AudioDispatcherEntity, PlaysItsSourceAtAButton) {
    Stage stage;
    auto& horn =
        stage.Show(R"(horn: AudioSource clip=Sounds/Back playOnWake=false, AudioDispatcherEntity, AudioSourceLink
  button size=200,100: TouchItem click=Play)");
    EXPECT_FALSE(horn.Get<AudioSource>()->IsPlaying());
    stage.Tap("button");
    EXPECT_TRUE(horn.Get<AudioSource>()->IsPlaying());
    stage.Load("mute: AudioSourceLink");
    // One line in total: the object without a source is reported, the horn is not.
    EXPECT_EQ(stage.Logged("AudioSourceLink: Не установлен AudioSource!"), 1);
}
