#include "game/features/hangar/menu/MenuController.h"

#include "engine/sound/AudioSource.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/menu/FuelBarManager.h"
#include "game/features/hangar/menu/HangarSoundController.h"
#include "game/features/hangar/shops/boxes/HangarBuyingBox.h"
#include "game/features/settings/Settings.h"
#include "game/features/social/Avatar.h"
#include "game/features/sound/AudioDispatcher.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"
#include "support/FakeNetwork.h"
#include "support/Game.h"
#include "support/Places.h"

using namespace Novaru::Global::Messages;

namespace {

struct MainMenu : testing::Test {
    std::string TextOf(std::string_view label) { return game.Find(label).Get<ui::TextMesh>()->Text(); }
    void Publish(const auto& message) { game.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(message); }

    Game game;
    ProfileInfo& profile = game.Play("menu").Get<ProfileInfo>();
};

TEST_F(MainMenu, ShowsOneActionBoxAndRemembersTheLastWithAPrice) {
    using enum ActionBoxType;
    const std::tuple<ActionBoxType, std::string, std::string> STEPS[] = {{Rent, "rentBox", "rentBox"},
                                                                         {Install, "installBox", "rentBox"},
                                                                         {BaseKit, "baseKitBox", "rentBox"},
                                                                         {Sale, "saleBuyingBox", "saleBuyingBox"},
                                                                         {KitTank, "", "saleBuyingBox"}};
    EXPECT_EQ(MenuController::CurrentActionBox(), nullptr);
    for (const auto& [type, shown, current] : STEPS) {
        MenuController::SetActionBoxType(type);
        EXPECT_EQ(ShownBelow(*MenuController::Instance->Owner().Below("actionBoxes")), shown);
        EXPECT_EQ(MenuController::CurrentActionBox()->Name(), current);
    }
}

TEST_F(MainMenu, RefreshesThePlayerButNotTheMoney) {
    const std::string silver = TextOf("lblSilver");
    profile.SetPlayerName("Marlow_77");
    profile.ReplenishBalance({100, Novaru::Core::Prices::Common::PriceCurrency::Silver});
    MenuController::ShowUserInfo();
    EXPECT_EQ(std::pair(TextOf("lblUserName"), TextOf("lblSilver")), std::pair(std::string("Marlow_77"), silver));
}

TEST_F(MainMenu, RefuelsAndSaysWhenTheNextCanComes) {
    EXPECT_EQ(TextOf("lblNextCan"), "tank is full");
    game.Get<GameData>().refuellingTime = 600;
    profile.SetFuel(2);
    profile.RefuelByTime(1140);
    EXPECT_EQ(FuelBarManager::Instance->FilledCanAmount(), 3);
    EXPECT_EQ(TextOf("lblFuel") + ", " + TextOf("lblNextCan"), "Fuel 3 of 10, next can 01:00");

    EXPECT_EQ(TextOf("lblVipTime"), "No VIP");
    profile.SetVipExpirationDate(int(GameData::CorrectedCurrentTimeStamp().seconds) + (3 * 24 + 4) * 3600 + 60);
    game.Run(1.1);
    EXPECT_EQ(TextOf("lblVipTime"), "3d 4h");
}

TEST_F(MainMenu, StaysWhileThereIsNoBank) {
    Bank::Instance = {};
    MenuController::Instance->GoToBank(Bank::Tab::Gold, true, false);
    EXPECT_EQ(game.Logged("Bank is not initialized;"), 1);
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
}

TEST_F(MainMenu, EachSoundPlaysItsOwnClipOnce) {
    auto& sounds = game.Get<HangarSoundController>();
    const auto& voices = sounds.Owner().Get<engine::AudioSource>()->Voices();
    const auto clipOf = [](HangarButtonSounds sound) {
        return engine::AudioClip::Load(fmt::format("Sounds/{}", engine::NameOf(sound)));
    };
    for (auto sound : engine::ValuesOf<HangarButtonSounds>()) {
        Publish(PlaySoundMessage{sound});
        ASSERT_EQ(voices.size(), std::size_t(sound) + 1);
        EXPECT_EQ(voices.back().clip, clipOf(sound));
        EXPECT_EQ(voices.back().volumeScale, Settings::SoundVolume());
    }
    for (auto sound : engine::ValuesOf<HangarButtonSounds>()) EXPECT_FALSE(AudioDispatcher::IsPlaying(clipOf(sound)));

    const auto toBattle = clipOf(HangarButtonSounds::ToBattle);
    EXPECT_EQ(sounds.GetAudioClipLengthInSeconds(HangarButtonSounds::ToBattle), toBattle->Length());
    EXPECT_EQ(voices.back().clip, toBattle);
}

TEST_F(MainMenu, EveryButtonIsHeardOnceAndWhatOnlyCoversOthersIsSilent) {
    const auto& voices = game.Get<HangarSoundController>().Owner().Get<engine::AudioSource>()->Voices();
    const auto heardAt = [&](std::string_view button) {
        game.Run(1.5);
        game.Tap(button);
        game.RunFrames();
        std::string names;
        for (const auto& voice : voices) names += voice.clip->Name() + " ";
        return names;
    };
    EXPECT_EQ(heardAt("btnPullPanel"), "Common ");
    EXPECT_EQ(heardAt("mainLayout"), "") << "the plate behind the list of the best";
    game.Tap("btnSettings");
    EXPECT_EQ(heardAt("btnPicture"), "TabSelectSound ");
    EXPECT_EQ(heardAt("high"), "Common ");
    EXPECT_EQ(heardAt("btnBack"), "Back ") << "which has a sound of its own";
    game.Take("--click btnBank --click btnGoldMode");
    EXPECT_EQ(heardAt("novaru.550_gold"), "Common ") << "a purchase for real money";
}

TEST(HangarSounds, MissingClipsAreSilentAndAMissingSourceIsAdded) {
    Game game;
    auto& object = game.Load("sounds: HangarSoundController clips=none,Sounds/Common");
    for (auto sound : {HangarButtonSounds::Back, HangarButtonSounds::TabSelectSound})
        EXPECT_EQ(object.Get<HangarSoundController>()->GetAudioClipLengthInSeconds(sound), 0);
    EXPECT_FALSE(object.Get<engine::AudioSource>()->IsPlaying());
    EXPECT_EQ(game.Logged("DO NOT HAVE AUDIOSOURCE ON sounds!"), 1);
}

TEST(TopPanel, TheAvatarFollowsTheNetworkThreeSecondsLater) {
    Game game;
    game.Get<SocialSettings>();  // installs the services
    FakeNetwork network;
    network.BecomeCurrent();
    auto& panel = game.Load("panel: TopPanelHangar\n  avatar: Common/Avatar");
    const auto& shown = panel.Below<Avatar>("avatar").Player();
    game.Run(2.9);
    EXPECT_FALSE(shown.value().Social);
    game.Run(.2);
    EXPECT_EQ(shown->Social.value().Uid, "77");

    network.player = {.NickName = "Marlow"};
    game.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(AfterHangarInitMessage{});
    game.Run(3.1);
    EXPECT_EQ(std::pair(shown->NickName, shown->Id), std::pair(std::string("Marlow"), 1))
        << "the own id, for the marks";
}

}  // namespace
