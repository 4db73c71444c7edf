#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/input/KeyNames.h"
#include "engine/sound/Audio.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioMixer.h"
#include "game/common/status/GameStage.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/input/HintManager.h"
#include "game/features/battle/sound/SoundVehicleBlender.h"
#include "game/features/battle/sound/VehicleStateDispatcher.h"
#include "game/features/battle/units/vehicles/TankAnimationController.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/sound/MusicBox.h"
#include "game/state/project/sound/SoundSetItem.h"
#include "support/BotBattle.h"
#include "support/Hearing.h"

using namespace engine;
using namespace testing;

namespace {

TEST(CountdownBeep, BeepsEachSecondFromTenAndTwiceAsOftenFromFive) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    battle.Get<GameData>().rules.battleDuration = 15;
    battle.Enter();
    const auto tick = AudioClip::Load("Sounds/TimerTick");
    const auto& source = *Camera::Main()->Owner().Get<AudioSource>();
    std::map<std::uint64_t, int> secondsLeftAtBeep;
    battle.RunUntil([&] {
        for (const auto& voice : source.Voices())
            if (voice.clip == tick) secondsLeftAtBeep.emplace(voice.number, BattleController::TimeRemaining());
        return BattleController::IsBattleFinished();
    });
    const auto beeps = secondsLeftAtBeep | std::views::values;
    EXPECT_THAT(std::vector(beeps.begin(), beeps.end()), ElementsAre(10, 9, 8, 7, 6, 5, 5, 4, 4, 3, 3, 2, 2, 1, 1));
}

/// A piece of music as the speakers play it in a battle.
Recording BattleMusic(Battle& battle, std::string_view piece) {
    const Samples samples = AudioClip::Load(fmt::format("Marrowgate/Music/{}", piece))->MakeSamples();
    const float gain = SettingsValues::MusicVolume() * battle.Get<AudioMixer>().GainOf("music") / INT16_MAX;
    Recording music;
    for (std::size_t at = 0; at + 1 < samples.values.size(); at += 2)
        music.samples.emplace_back(samples.values[at] * gain, samples.values[at + 1] * gain);
    return music;
}

TEST(BattleSounds, TheFightIsLouderThanTheMusicAlsoOnAPhoneAndNothingClips) {
    BotBattle battle(Battle::Mode::Deathmatch, Battle::Opponents::Bots, MapId::scnb_Marrowgate_3);
    battle.SteerMeAs(BotBattle::Kind::Fighter);
    MusicBox::Stop();
    battle.Play(30);  // until the soldiers have met
    Hearing hearing(battle);
    hearing.Prepare();
    const Recording fight = hearing.Listen(60);  // half a minute can fall between two fights
    for (const char* piece : {"Advance", "Crossfire", "Breakthrough", "Standoff"}) {
        const Recording music = BattleMusic(battle, piece);
        EXPECT_GT(DecibelsBetween(fight, music), 3) << piece;
        EXPECT_GT(DecibelsBetween(fight.Above(450), music.Above(450)), 3) << piece;
    }
    EXPECT_LT(fight.Peak(), 1.001);
}

/// The loudest hundredth of a second once the crack of a shot is over, without what is deep.
float AfterTheCrack(const Recording& sound) {
    constexpr std::size_t WINDOW = Samples::RATE / 100;
    const Recording high = sound.Above(1200);
    float loudest = 0;
    for (std::size_t start = WINDOW / 2; start + WINDOW <= high.samples.size(); start += WINDOW / 2) {
        const auto begin = high.samples.begin() + std::ptrdiff_t(start);
        loudest = std::max(loudest, glm::length(Recording{{begin, begin + WINDOW}}.Loudness()));
    }
    return loudest;
}

TEST(BattleSounds, AHitFarAwayIsHeardOverTheOwnFire) {
    constexpr const char* WEAPONS[] = {"Wasp", "Viper", "Sparrow", "Badger", "Dragon", "Bison", "Mammoth", "Falcon"};
    Stage stage;
    stage.Load("ears: AudioListener");
    std::map<std::string, SoundSetItem*> sets{
        {"", stage.Load("hits at=0,0,25: Marrowgate/SoundSets/BodyHits").Get<SoundSetItem>()}};
    for (const char* name : WEAPONS)
        sets[name] =
            stage.Load(fmt::format("{0} at=0,0,4: Marrowgate/Weapon/WeaponSoldier/{0}", name)).GetBelow<SoundSetItem>();
    Hearing hearing(stage);
    hearing.Prepare();
    const auto loudnessOf = [&](const std::string& name) {
        sets[name]->PlayRandom(*sets[name]->propertySource, .5f);
        const float loudness = AfterTheCrack(hearing.Listen(.08));
        hearing.Listen(1);
        return loudness;
    };
    const float hit = loudnessOf("");
    for (const char* name : WEAPONS) EXPECT_GT(hit, loudnessOf(name)) << name;
}

/// How long no music has been heard at a stretch, until the condition holds.
double LongestSilenceUntil(Battle& battle, const std::function<bool()>& condition) {
    double longest = 0, since = Time().unscaled;
    battle.RunUntil([&] {
        for (const Heard& heard : battle.Get<Audio>().WhatIsHeard())
            if (heard.voice.clip == MusicBox::Instance->Owner().Get<AudioSource>()->Clip() && heard.gain > .02f)
                since = Time().unscaled;
        longest = std::max(longest, Time().unscaled - since);
        return condition();
    });
    return longest;
}

TEST(BattleSounds, MusicPlaysAllTheWayFromTheBattleToTheHangar) {
    Battle battle;
    battle.Take("--click btnBattleSettings --click btnExitToHangar");
    EXPECT_LT(LongestSilenceUntil(battle, [] { return GameStage::Find("results")->IsReached(); }), .5);
}

/// The names of all clips that are heard while the game runs until the condition holds.
std::set<std::string> HeardUntil(Battle& battle, const std::function<bool()>& condition) {
    std::set<std::string> names;
    battle.RunUntil([&] {
        for (const Heard& heard : battle.Get<Audio>().WhatIsHeard()) names.insert(heard.voice.clip->Name());
        return condition();
    });
    return names;
}

TEST(BattleSounds, TheEndIsHeardAndThenTheSoldiersAreSilent) {
    for (const bool hasWon : {true, false}) {
        BotBattle battle(Battle::Mode::Deathmatch, Battle::Opponents::Bots);
        battle.SteerMeAs(BotBattle::Kind::Fighter);
        battle.Play(60, [&] {
            return std::ranges::any_of(*BattleController::allVehicles, [](const auto& entry) {
                return entry.second->IsBot() && dynamic_cast<SoldierController&>(*entry.second).IsFiringBurst();
            });
        });
        for (const Bots::BotAI* brain : BotBattle::Brains())
            brain->SlaveController().Statistics().score = hasWon ? -1 : 10000;
        BattleController::EndBattle(EndBattleCause::Timeouted);
        const auto names = HeardUntil(battle, [] { return StatTable::State() == StatTable::TableState::BattleEnd; });
        EXPECT_EQ(names.contains("WinDialog"), hasWon);
        EXPECT_EQ(names.contains("Stop"), !hasWon);
        battle.Run(.4);  // the last shots die away
        const double end = Time().scaled + 5;
        EXPECT_THAT(HeardUntil(battle, [&] { return Time().scaled > end; }),
                    Not(Contains(testing::AnyOf(StartsWith("Shot"), StartsWith("Step")))));
    }
}

TEST(VehicleStateDispatcher, AnnouncesEachNewState) {
    Battle battle;
    const auto& heard = battle.Listen(EventId::EngineStateChanged);
    VehicleStateDispatcher states;
    states.Init(battle.Me());
    using enum EngineState;
    const std::tuple<float, float, EngineState> CASES[] = {
        {0, 5, ForwardAcceleration},   {5, 5.05f, Movement},   {5.05f, 5.05f, None},
        {5, 2, ForwardBrake},          {0, 0, Idle},           {0, -2, BackwardAcceleration},
        {-2, -2.05f, ReverseMovement}, {-2, 0, BackwardBrake}, {-1, 0, None}};
    std::vector<std::string> expected;
    for (auto [from, to, state] : CASES) {
        states.RegisterMovement(from, to, .1f);
        if (state != None) expected.push_back(EventInfo_II(battle.Me().PlayerId(), int(state)).ToString());
    }
    EXPECT_EQ(heard, expected);
}

TEST(HintManager, NamesTheKeyOfItsAction) {
    Game game;
    for (auto [action, text] : {std::pair("UseConsumable2", "2"), {"Fire Primary", "space"}, {"Double Tap", ""}}) {
        auto& hint = game.Show(fmt::format("hint: HintManager actionId=\"{}\"\n  wrapper\n    label: Text", action));
        hint.Get<HintManager>()->Initialize();
        EXPECT_EQ(hint.Below<ui::TextMesh>("label").Text(), text);
        EXPECT_EQ(hint.Child("wrapper")->IsActive(), *text != 0);
    }
    auto& reload = game.Show("hint: HintManager actionId=ForceReload\n  wrapper\n    label: Text");
    reload.Get<HintManager>()->Initialize();
    EXPECT_EQ(reload.Below<ui::TextMesh>("label").Text(), "r");
    (*keyboardLayout)[Key::R] = "P";
    onKeyboardLayoutChange->Raise();
    EXPECT_EQ(reload.Below<ui::TextMesh>("label").Text(), "p");
}

struct VantorraVehicle : Test {
    VantorraVehicle() { GameIdentity::SetCurrentGame(GameIdentity::Game::Vantorra); }
    Battle game;
};

TEST_F(VantorraVehicle, EngineSoundsBlendBySpeedAndFade) {
    auto& tank = game.Load(
        "tank: SoundVehicleBlender\n  + moveForwardSounds clip=Sounds/Common min=0 normMin=2 normMax=4 max=6");
    auto& blender = *tank.Get<SoundVehicleBlender>();
    for (auto [speed, volume] : {std::pair(1.f, .5f), {3, 1}, {5, .5f}, {7, 0}, {-1, 0}}) {
        blender.SetRpmQualifier(speed);
        game.RunFrames();
        EXPECT_FLOAT_EQ(tank.Get<AudioSource>()->volume, volume * SettingsValues::SoundVolume()) << speed;
    }
    EXPECT_TRUE(tank.Get<AudioSource>()->IsPlaying());

    AudioWrapper& horn = blender.SetAudioSource(AudioClip::Load("Sounds/Common"), true, .5f);
    horn.Play(SoundControllerBase::FADING_SPEED);
    horn.Stop(SoundControllerBase::FADING_SPEED);
    game.Run(.7);
    EXPECT_TRUE(horn.IsStarting());
    game.Run(.2);
    EXPECT_NEAR(horn.Volume(), .5, .02);
    horn.Stop(SoundControllerBase::FADING_SPEED);
    game.Run(1);
    EXPECT_FALSE(horn.IsPlaying());
    EXPECT_EQ(horn.Volume(), .5f);
}

TEST_F(VantorraVehicle, TracksAndWheelsRunWithTheUnit) {
    auto& tank = game.Load(
        "tank active=false: CaterpillarMotion\n"
        "  caterpillarLeft: MeshRenderer model=props/boat material=Materials/CoolHouse\n"
        "  wheelsRight\n    wheel");
    tank.Add<VehicleController>();
    tank.SetActive(true);
    game.RunFrames();
    tank.Get<VehicleController>()->SetPosSyncVelocity({0, 0, .5f});
    game.Run(1);
    tank.Get<VehicleController>()->SetPosSyncVelocity({0, 0, .3f});  // too slow to count
    game.Run(1);
    EXPECT_NEAR(tank.Below("wheel")->Angles().x, 40, .1);
    EXPECT_NEAR(tank.Below<MeshRenderer>("caterpillarLeft").Material()->Number("_MainTexOffsetV"), .2, .001);
    EXPECT_EQ(Material::Load("Materials/CoolHouse")->Number("_MainTexOffsetV"), 0);
}

TEST_F(VantorraVehicle, AClipThatPlaysIsNotRestarted) {
    auto& controller = *game.Load("tank: Animation, TankAnimationController\n  barrel").Get<TankAnimationController>();
    const auto recoil = std::make_shared<AnimationClip>("Recoil", "length 1\nplace barrel 0=0,0,0 1=0,0,-1\n");
    controller.PlayClip(nullptr);
    EXPECT_FALSE(controller.IsPlaying());
    controller.PlayClip(recoil);
    game.Run(.6);
    controller.PlayClip(recoil);
    EXPECT_TRUE(controller.IsPlaying());
    game.Run(.5);
    EXPECT_FALSE(controller.IsPlaying());
    EXPECT_NEAR(controller.Owner().Child("barrel")->Position().z, -1, .01);
}

}  // namespace
