/*
 * Checks which spoken line follows a request, a message or a battle event, by looking for playing
 * audio sources and turning their clip names back into voice keys. The chosen language decides
 * whether a voice set stands in the scene at all, and the set in the scene decides which requests
 * are answered. Reading a line with Said also silences it, so the next check starts from quiet;
 * Speaking leaves it running, for tests of one line cutting off another. Intervals are measured on
 * the scaled clock, which Wait moves without running a frame.
 */
#include <gmock/gmock.h>

#include "engine/sound/Synthesizer.h"
#include "engine/storage/Resources.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/features/sound/AudioDispatcher.h"
#include "game/features/voice/VoiceManager.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Device.h"
#include "support/Battle.h"

using namespace engine;
using namespace testing;
using namespace Novaru::Global::Messages;
using Voice = VoiceEventKey;
using Language = Localizer::LocalizationLanguage;
using Novaru::Core::Enums::BonusType;

namespace {

/// A game in Russian that stands in the hangar.
class Announcer : public Battle {
public:
    explicit Announcer(Mode mode = Mode::Deathmatch) : Battle(mode, Start::InHangar) { Choose(Language::Russian); }

    // Stores the language in the profile as well as in the localizer, waits for the texts to load,
    // and then runs a little longer so that the scene can add or drop its voice set before the
    // caller looks.
    void Choose(Language language) {
        Get<ProfileInfo>().LanguageIndex = int(language);
        Localizer::Instance->SetLanguage(language);
        RunUntil([] { return Localizer::Instance->Loaded(); });
        Run(.2);
    }
    template <class Message> void Publish(const Message& message) {
        Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(message);
    }
    // The message carries a plain number, so a test can also ask for keys that don't exist, such
    // as -1.
    void Ask(Voice key) { Publish(VoiceRequiredMessage{int(key)}); }
    static std::vector<std::string> Sets() {
        std::vector<std::string> names;
        for (const VoiceManager* set : Scenes::Current().FindAll<VoiceManager>()) names.push_back(set->Owner().Name());
        return names;
    }

    /// The lines that are being spoken, without the numbers of their variants.
    static std::string Speaking() {
        // Lines that overlap are joined into one string, so a comparison with a single name also
        // proves that nothing else is being spoken.
        std::string lines;
        for (const AudioSourceInsert& insert : AudioDispatcher::Instance->Pool()) {
            if (!insert.source || !insert.source->IsPlaying()) continue;
            const std::string& name = insert.source->Clip()->Name();
            // The name is cut at the first 1, 2 or 3, so a clip called ShellHit2 counts as
            // ShellHit.
            const std::string line = name.substr(0, name.find_first_of("123"));
            // A clip whose name is no voice key is some other sound of the game and is passed
            // over.
            if (FromName<Voice>(line)) lines += line;
        }
        return lines;
    }
    /// What is being spoken, which is then cut off.
    static std::string Said() {
        // The line has to be read before the sources stop, since only playing ones are counted.
        const std::string line = Speaking();
        for (const AudioSourceInsert& insert : AudioDispatcher::Instance->Pool())
            if (insert.source) insert.source->Stop();
        return line;
    }
    /// Lets the intervals run out.
    void Wait(double seconds) { loop.clock.scaled += seconds; }
};

// The requests at 7 and 14 come less than 5 seconds after the last play. Those at 12 and 30 come
// late enough but are the fourth and the eighth, and with a limit of 3 they are refused, so
// requests turned down for the interval count too. The caller records the time of each play.
TEST(VoiceClip, KeepsItsIntervalAndCountsRequests) {
    Stage stage;
    VoiceClip clip;
    clip.intervalLimitSeconds = 5;
    clip.triesLimit = 3;
    std::vector<double> played;
    for (const double time : {4, 6, 7, 12, 13, 14, 20, 30}) {
        stage.loop.clock.scaled = time;
        if (clip.CheckPlaybackAvailability()) played.push_back(clip.lastPlayedTime = time);
    }
    EXPECT_THAT(played, ElementsAre(6, 13, 20));
}

TEST(Voices, EveryLineIsRecordedAudibleAndInASet) {
    Stage stage;
    const Resources& resources = Resources::Current();
    // The set files are joined as plain text, and a line counts as belonging to a set if its path
    // occurs anywhere in them.
    std::string sets;
    for (const std::string& file : resources.List("resources/Marrowgate/VoiceManagers"))
        sets += *resources.Read("resources/Marrowgate/VoiceManagers/" + file);
    std::istringstream lines(*resources.Read("resources/Sounds/Voice/lines.txt"));
    std::size_t bytes = 0;
    for (std::string line; std::getline(lines, line);) {
        if (line.empty() || line.starts_with('#')) continue;
        // The clip's name is the part of the line before the first space.
        const std::string path = "Sounds/Voice/" + line.substr(0, line.find(' '));
        const AudioClipPointer clip = AudioClip::Load(path);
        // Stops the test here, because the clip is used right below.
        ASSERT_TRUE(clip) << path;
        const Samples samples = clip->MakeSamples();
        // The loudest sample must pass 10000, which a silent or very faint recording would not.
        EXPECT_GT(std::ranges::max(samples.values), 10000) << path;
        EXPECT_THAT(clip->Length(), testing::AllOf(Gt(.5), Lt(4))) << path;
        EXPECT_THAT(sets, HasSubstr(path));
        bytes += samples.values.size();
    }
    // The sum is of sample values over all clips, and keeps the whole collection within bounds.
    EXPECT_THAT(bytes, testing::AllOf(Gt(500'000), Lt(3'000'000)));
}

TEST(Voices, TheHangarSpeaksOnlyRussian) {
    Announcer game;
    EXPECT_THAT(game.Sets(), ElementsAre(HasSubstr("HangarMRG")));
    game.Take("--click btnShopWindow");
    // Read without stopping the line, so that the next message has something to cut off.
    EXPECT_EQ(game.Speaking(), "VehicleShopEnter");
    game.Publish(UnitInstalledMessage{});
    EXPECT_EQ(game.Said(), "VehicleInstall") << "it has cut off the line before it";
    // This line comes with a delay: nothing is heard at once, and it is there after 0.6 seconds.
    game.Publish(ModuleReceivedMessage{});
    EXPECT_EQ(game.Said(), "");
    game.Run(.6);
    EXPECT_EQ(game.Said(), "ModuleDelivered");
    game.Ask(Voice::GoToBattleLesson);
    // None of these may cut off the lesson or add a line of its own, including the two numbers
    // that are no voice keys.
    for (const Voice key : {Voice::MapSelection, Voice::EnemyKilled, Voice(-1), Voice(900)}) game.Ask(key);
    EXPECT_EQ(game.Said(), "GoToBattleLesson");

    game.Choose(Language::English);
    EXPECT_THAT(game.Sets(), IsEmpty());
    game.Choose(Language::Russian);
    // Three submissions arrive before a frame has run, and they must still leave one set, not
    // three.
    for (int count = 0; count < 3; ++count) game.Publish(SettingsSubmitedMessage{});
    game.Run(.2);
    EXPECT_THAT(game.Sets(), SizeIs(1));
}

TEST(Voices, TheHangarsSetIsThereBeforeItsFirstLine) {
    Game game;
    // The locale has to be set before the game starts, since nothing here chooses Russian later.
    platform::Device().locale = "ru-RU";
    // This reference keeps filling while the game runs. It must still be empty when the set
    // appears, because a request made earlier would find nobody to speak it.
    const auto& requests = game.Veteran().Heard<VoiceRequiredMessage>();
    game.Play("options").RunUntil([] { return !Announcer::Sets().empty(); });
    EXPECT_THAT(requests, IsEmpty());
    game.Take("--until menu --click btnArmory");
    EXPECT_EQ(Announcer::Said(), "ModuleShopEnter");
}

TEST(Voices, TheBattlesEventsHaveTheirLines) {
    Announcer game(Battle::Mode::Team);
    game.Enter();
    const int me = game.Me().PlayerId(), team = game.Me().TeamId();
    const int mate = game.AddPlayer("Mate", team).ActorNumber(), foe = game.AddPlayer("Foe", 1 - team).ActorNumber();
    // Moving the clock by 31 seconds keeps an earlier line's interval from hiding the result. No
    // frame runs between the event and the reading, so the line has to start while the event is
    // being sent.
    const auto lineOf = [&](EventId id, const auto& payload) {
        game.Said();
        game.Wait(31);
        Dispatcher::SendLocalEvent(id, &payload);
        return game.Said();
    };
    using enum EventId;
    // The first number is who fired: my own hit is announced, and the same hit by a teammate is
    // not.
    EXPECT_EQ(lineOf(ShellHit, EventInfo_IIIIV(me, 1, foe, 0)), "ShellHit");
    EXPECT_EQ(lineOf(ShellHit, EventInfo_IIIIV(mate, 1, foe, 0)), "");
    EXPECT_EQ(lineOf(TankTakesDamage, EventInfo_U({foe, 1, me, 0, glm::vec3(0), false})), "GoodShot");
    EXPECT_EQ(lineOf(TankTakesDamage, EventInfo_U({foe, 1, mate, 0, glm::vec3(0), false})), "");
    EXPECT_EQ(lineOf(TankShotMissed, EventInfo_I(me)), "MissedShot");
    EXPECT_EQ(lineOf(TargetAimed, EventInfo_IIB(me, foe, false)), "");
    EXPECT_EQ(lineOf(TargetAimed, EventInfo_IIB(me, foe, true)), "ShotRequired");
    EXPECT_EQ(lineOf(ItemTaken, EventInfo_III(int(BonusType::Silver), 1, me)), "PickedUpBonusSilver");
    EXPECT_EQ(lineOf(ItemTaken, EventInfo_III(int(BonusType::Silver), 1, mate)), "");
    EXPECT_EQ(lineOf(ItemTaken, EventInfo_III(int(BonusType::Boost), 1, me)), "");
    EXPECT_EQ(lineOf(BattleChatCommand, EventInfo_U({mate, 2})), "ChatHelpMe");
    EXPECT_EQ(lineOf(BattleChatCommand, EventInfo_U({mate, 6})), "");
    // The victim comes first and the killer second. Neither a teammate nor the unknown number 777
    // counts as an enemy killed.
    EXPECT_EQ(lineOf(TankKilled, EventInfo_II(mate, me)), "");
    EXPECT_EQ(lineOf(TankKilled, EventInfo_II(777, me)), "");
    EXPECT_EQ(lineOf(TankKilled, EventInfo_II(foe, me)), "EnemyKilled");

    // From the crash until the respawn, a chat command brings no line.
    Dispatcher::Send(VehicleCrashing, EventInfo_I(me));
    EXPECT_EQ(lineOf(BattleChatCommand, EventInfo_U({mate, 0})), "");
    Dispatcher::Send(MyTankRespawned);
    EXPECT_EQ(lineOf(TankKilled, EventInfo_II(me, foe)), "MyTankDestroyed");
}

TEST(Voices, HitsAreRareAndGiveWayToAKillUntilTheVoiceIsSwitchedOff) {
    Announcer game;
    game.Enter().Run(.2);
    game.Wait(30);
    // The waits add up from the last play: 29 seconds later the line is refused, and at 31 it is
    // spoken again.
    for (const auto& [wait, line] : {std::pair(0, "ShellHit"), {29, ""}, {2, "ShellHit"}}) {
        game.Wait(wait);
        game.Ask(Voice::ShellHit);
        EXPECT_EQ(game.Said(), line);
    }
    const int victim = game.AddPlayer().ActorNumber();
    // The kill cuts off GoodShot, and the MissedShot asked for after it can't cut off the kill.
    game.Ask(Voice::GoodShot);
    Dispatcher::Send(EventId::TankKilled, EventInfo_II(victim, game.Me().PlayerId()));
    game.Ask(Voice::MissedShot);
    EXPECT_EQ(game.Said(), "EnemyKilled");

    game.Run(4);  // the notice of the kill would close the settings
    game.Take("--click btnBattleSettings --click voiceDisabled --click btnSubmitSettings --wait 0.2");
    EXPECT_THAT(game.Sets(), IsEmpty());
    // The same clicks again flip the switch back, and the battle's set returns.
    game.Take("--click btnBattleSettings --click voiceDisabled --click btnSubmitSettings --wait 0.2");
    EXPECT_THAT(game.Sets(), ElementsAre(HasSubstr("BattleMRG")));
}

TEST(Voices, TheFirstBattleHasItsLessonsAtOnceAndAboveAllElse) {
    Announcer game;
    game.Enter();
    // An unfinished battle tutorial calls for another set, but the profile alone doesn't swap it:
    // the submitted settings make the game choose anew.
    game.Get<ProfileInfo>().accomplishedTutorials[Tutorials::battleTutorial] = false;
    game.Publish(SettingsSubmitedMessage{});
    game.Run(.2);
    EXPECT_THAT(game.Sets(), ElementsAre(HasSubstr("BattleTutorialMRG")));
    // In each round the lesson cuts off a line that is already running, and the same line asked
    // for again can't cut off the lesson. The clock stands still between rounds, so EnemyKilled
    // must not be held back by an interval here.
    for (const int lesson : {15, 20, 21, 22, 25, 54, 55, 58, 59, 65}) {
        game.Ask(Voice::EnemyKilled);
        EXPECT_EQ(game.Speaking(), "EnemyKilled");
        game.Ask(Voice(lesson));
        game.Ask(Voice::EnemyKilled);
        EXPECT_EQ(game.Said(), NameOf(Voice(lesson)));
    }
}

}  // namespace
