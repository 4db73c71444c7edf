#pragma once

#include "../lobby/InHangar.h"
#include "backend/World.h"
#include "game/features/hangar/chat/ChatController.h"
#include "game/features/hangar/chat/ChatManager.h"
#include "game/features/hangar/chat/lines/ChatItemMessage.h"
#include "game/features/hangar/chat/pages/ChatPage.h"
#include "game/ui/indicators/NumericIndicator.h"
#include "game/ui/messagebox/MessageBox.h"

/// A veteran, who is player 1, on a server with the players 2 to 4.
struct InChat : InHangar {
    using ChatRoom = NV::Models::ChatRoom;
    using Fault = backend::Fault;
    using World = backend::World;
    static constexpr const char* COUNTRY = "country ";
    static constexpr double POLL = 5.1;

    /// Lets the test fill the server before the hangar loads.
    void Start(const std::function<void(World&)>& prepare = {}, const char* steps = "--until menu --wait 1") {
        Veteran().Take("--until options");
        server.Visit([&](World& world) {
            for (const char* device : {"2", "3", "4"}) world.accounts.Create(device);
            if (prepare) prepare(world);
        });
        Take(steps);
    }
    void Open() { Take("--click btnPullPanel --click btnChat"); }
    void Post(const std::string& room, int sender, const std::string& text) {
        server.Visit([&](World& world) { world.chats.Post(room, {0, sender, text, world.calendar.UnixTime()}); });
    }
    static void PostNumbers(World& world, int first, int last) {
        for (int number = first; number <= last; ++number)
            world.chats.Post(COUNTRY, {.sender = 2, .text = std::to_string(number)});
    }
    static void Befriend(World& world, int playerId) {
        world.friendships.Set(1, playerId, backend::Friendship::Accepted);
        world.friendships.Set(playerId, 1, backend::Friendship::Accepted);
    }

    static ChatController& Window() { return *ChatController::Instance; }
    static ui::ScrollArea& List() { return Window().Owner().Below<ui::ScrollArea>("messages"); }
    static ui::TextInput& Field() { return Window().Owner().Below<ui::TextInput>("chatInput"); }
    static bool IsBoxShown() { return Novaru::MessageBox::MessageBox::IsShown(); }
    static int Badge(std::string_view path) { return Hangar().Owner().Below<NumericIndicator>(path).Value(); }
    /// The messages of a page, oldest first; "?" for any other line.
    static std::vector<std::string> Texts(ChatRoom room) {
        std::vector<std::string> texts;
        for (const auto& line : Window().PageOf(room)->Lines()) {
            const auto* message = dynamic_cast<const ChatItemMessage*>(line.Get());
            texts.push_back(message ? message->Message().Content : "?");
        }
        return texts;
    }
    static std::vector<std::string> Tabs() {
        std::vector<std::string> names;
        for (const auto* tab : Window().Owner().Below("tabsContainer")->Children()) names.push_back(tab->Name());
        return names;
    }
};
