#pragma once
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/loading/Loading.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"
#include "support/Game.h"

/// A game on its way into the hangar.
struct InHangar : testing::Test, Game {
    using Game::Run;
    using Sound = Novaru::Global::Messages::PlaySoundMessage::ButtonSounds;

    ProfileInfo& Profile() { return Get<ProfileInfo>(); }
    static HangarController& Hangar() { return *HangarController::Instance; }
    static std::string Page() { return GUIPager::ActivePageName(); }
    std::string Text(std::string_view label) { return Hangar().Owner().Below<ui::TextMesh>(label).Text(); }
    template <class Message> void Publish(const Message& message = {}) {
        Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(message);
    }

    /// To the loading scene, from where the game comes back by itself.
    void Leave() {
        Loading::gotoLoadingScene();
        RunUntil([] { return !HangarController::Instance; });
    }

    /// Waits for the next hangar, which opens on the results of a battle, and goes on to its main menu.
    void ComeBackToMenu(double seconds = 120) {
        Until("results", seconds);
        GUIPager::ToMainMenu();
    }

    /// Replaces the hangar's pager by one that has these empty pages besides the main menu, which it shows.
    void UsePages(std::initializer_list<std::string_view> names) {
        std::string text = "pager: GUIPager blackAlphaLayer=dark\n  dark\n  pages\n    MainMenu: Page\n";
        for (std::string_view name : names) text += fmt::format("    {}: Page\n", name);
        GUIPager::Instance->Owner().DestroyNow();
        Hangar().Owner().Load(text);
        GUIPager::ToMainMenu();
    }

    /// On a button of this name, whether the menu shows one or not.
    void Click(std::string_view name) {
        engine::SceneObject& button =
            Hangar().GuiCamera()->Owner().Load(fmt::format("{}: PlainButton click=ButtonClick", name));
        Tap(button);
        button.DestroyNow();
    }

    /// The interface's sounds that are asked for while something is done.
    std::vector<Sound> SoundsOf(const std::function<void()>& action) {
        const auto& messages = Heard<Novaru::Global::Messages::PlaySoundMessage>();
        action();
        std::vector<Sound> sounds;
        sounds.reserve(messages.size());
        for (const auto& message : messages) sounds.push_back(message.Sound);
        return sounds;
    }
};
