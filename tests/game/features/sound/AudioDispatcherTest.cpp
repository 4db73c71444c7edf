/*
 * Plays clips through the pool of sources and checks how it grows and shrinks, and how place,
 * distance and walls change a sound. Tone makes the clips, and SourceOf finds the source that
 * plays one, so volume, blend and filter can be read from it.
 */
#include "game/features/sound/AudioDispatcher.h"

#include "engine/graphics/Camera.h"
#include "engine/sound/AudioListener.h"
#include "game/state/project/SettingsValues.h"
#include "support/Battle.h"

using namespace engine;

namespace {

// Each call makes a new clip, so that equal tones can still be told apart by pointer.
AudioClipPointer Tone(float seconds) {
    return std::make_shared<AudioClip>("tone", fmt::format("instrument a\nplay a step={} A4\n", seconds));
}

const AudioSource& SourceOf(const AudioClipPointer& clip) {
    // An entry of the pool may have no source, hence the check.
    for (const AudioSourceInsert& insert : AudioDispatcher::Instance->Pool())
        if (insert.source && insert.source->Clip() == clip) return *insert.source;
    throw std::runtime_error("no source has the clip");
}

TEST(AudioDispatcher, GrowsOnDemandAndShrinksAroundWhatStillPlays) {
    Game game;
    game.Play("menu");
    const auto& pool = AudioDispatcher::Instance->Pool();
    for (int count = 0; count < 7; ++count) AudioDispatcher::PlayClip(Tone(1));
    const auto longClip = Tone(60);
    AudioDispatcher::PlayClip(longClip);
    AudioDispatcher::PlayClip(nullptr);
    // Seven short clips and the long one; the null clip takes no source.
    EXPECT_EQ(pool.size(), 8);
    EXPECT_EQ(SourceOf(longClip).spatialBlend, 0);
    EXPECT_EQ(SourceOf(longClip).volume, SettingsValues::SoundVolume());

    game.Run(19);
    EXPECT_EQ(pool.size(), 8);
    game.Run(12);
    // After 31 seconds the short tones are long over and the pool shrinks to 5, but the source of
    // the 60 second clip must survive.
    EXPECT_EQ(pool.size(), 5);
    EXPECT_TRUE(AudioDispatcher::IsPlaying(longClip));
    AudioDispatcher::Stop(longClip);
    EXPECT_FALSE(AudioDispatcher::IsPlaying(longClip));
}

TEST(AudioDispatcher, InABattleSoundsComeFromTheirPlaceAndAreMuffledBehindWalls) {
    Battle battle;
    battle.Run(1);
    SettingsValues::SetGraphicsLevel(2);
    const glm::vec3 lens = Camera::Main()->Owner().WorldPosition(), up{0, 1, 0};
    const auto near = Tone(1), far = Tone(1), hidden = Tone(1);
    battle.Load("ceiling at=0,30,0: BoxCollider size=400,1,400");
    AudioDispatcher::PlayClipAtPosition(near, lens + up, .5f);
    AudioDispatcher::PlayClipAtPosition(hidden, lens + up * 64.f);
    // At 66 metres it is out of earshot and is not started, while 64 still is, though muffled by
    // the ceiling between.
    AudioDispatcher::PlayClipAtPosition(far, lens + up * 66.f);
    battle.RunFrames(2);

    EXPECT_FALSE(AudioDispatcher::IsPlaying(far));
    EXPECT_EQ(SourceOf(near).spatialBlend, 1);
    EXPECT_EQ(SourceOf(near).volume, SettingsValues::SoundVolume() * .5f);
    EXPECT_EQ(SourceOf(near).Owner().Get<AudioLowPassFilter>()->cutoffFrequency, 21990);
    EXPECT_EQ(SourceOf(hidden).Owner().Get<AudioLowPassFilter>()->cutoffFrequency, 4186);

    SceneObject& carrier = battle.Load("carrier");
    AudioDispatcher::PlayClipAtPosition(far, lens, &carrier);
    // The source goes down with its carrier, and the pool has to cope when the clip is played
    // next.
    carrier.DestroyNow();
    AudioDispatcher::PlayClip(far);
    EXPECT_EQ(SourceOf(far).Owner().WorldPosition(), Camera::Main()->Owner().WorldPosition());
}

}  // namespace
