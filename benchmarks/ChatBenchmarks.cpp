#include "VeteranInMenu.h"
#include "backend/paths/Paths.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Screen.h"
#include "engine/window/Window.h"
#include "game/features/hangar/chat/ChatController.h"
#include "game/features/hangar/chat/ChatManager.h"
#include "game/ui/pages/GUIPager.h"

using namespace backend;
using engine::Json;
using engine::WebForm;

namespace {

constexpr int PLAYERS = 200, ROOMS = 100, KEPT_PER_ROOM = 1000;
constexpr const char* COUNTRY = "country ";
constexpr const char* LINE = "Who comes along to the harbour? We need one more for a team battle.";

/// 200 veterans who are logged in, and 100,000 stored messages.
struct BusyServer : Bench {
    BusyServer() {
        server.Configure(resources.ReadJson("server/veteran.json")["server"]);
        server.Visit([this](World& world) {
            for (int index = 0; index < PLAYERS; ++index)
                tokens.push_back(world.accounts.BeginSession(world.accounts.Create(std::to_string(index))));
            for (int index = 0; index < ROOMS * KEPT_PER_ROOM; ++index)
                world.database.Run("INSERT INTO chatMessages (room, sender, text, createTime) VALUES (?, ?, ?, 1)",
                                   {index % ROOMS == 0 ? COUNTRY : Chats::RoomOfClan(index % ROOMS),
                                    std::int64_t(index % PLAYERS + 1), LINE});
        });
    }

    /// Runs a path as the server does, without the network.
    Json Post(int player, const std::string& path, WebForm form) {
        form.AddField("token", tokens.at(std::size_t(player)));
        form.AddField("requestNum", std::to_string(++requests));
        std::string answer;
        server.Visit([&](World& world) { answer = Call(world, form).Run(path, paths.at(path)); });
        return Json::Parse(answer);
    }

    LocalServer server{DataFolder()};
    const Paths paths = AllPaths();
    std::vector<std::string> tokens;
    int requests = 0;
};

void ChatEmptyPoll(benchmark::State& state) {
    BusyServer busy;
    for (auto _ : state) busy.Post(0, "/chat/getMessages", {{"country", std::to_string(ROOMS * KEPT_PER_ROOM)}});
}

/// The work of five seconds, in which everybody polls once and every tenth player writes. A quarter core is 1,250 ms.
void ChatFiveSecondsOf200Players(benchmark::State& state) {
    BusyServer busy;
    std::vector<std::string> lastIds(PLAYERS, std::to_string(ROOMS * KEPT_PER_ROOM));
    for (int round = 0; auto _ : state) {
        for (int player = 0; player < PLAYERS; ++player) {
            std::string& lastId = lastIds[std::size_t(player)];
            if (player % 10 == round % 10)
                busy.Post(player, "/chat/setMessage",
                          {{"room", "country"}, {"message", LINE}, {"lastMessageId", lastId}});
            const Json news = busy.Post(player, "/chat/getMessages", {{"country", lastId}})["messages"]["country"];
            for (const Json& message : news["messages"].Items()) lastId = message["messageId"].ToText();
            busy.Post(player, "/chat/getFriendsMessages", {});
        }
        ++round;
    }
}

/// A veteran's game at 1280 by 720, whose country's page is full.
struct FullChat : VeteranInMenu {
    FullChat() : VeteranInMenu(FillPage) {
        for (int frame = 0; frame < 200; ++frame) loop.RunFrameAhead(FRAME);
        engine::Screen::Current().SetSize({1280, 720});
        engine::Quality::Current().SetLevel(2);
        window = &services.Create<window::Window>();
        window->Open("", false);
        DrawFrame();
    }

    static void FillPage(World& world) {
        const std::int64_t sender = world.accounts.Create("other").playerId;
        for (int count = 0; count < 100; ++count) world.chats.Post(COUNTRY, {0, sender, LINE, 1});
    }
    void DrawFrame() {
        loop.RunFrameAhead(FRAME);
        window->DrawAndWait();
    }

    window::Window* window = nullptr;
};

void ChatFullPageOpening(benchmark::State& state) {
    FullChat chat;
    for (auto _ : state) {
        ChatManager::Instance->OnChatButtonClicked();
        chat.DrawFrame();
        state.PauseTiming();
        while (ChatManager::Instance->IsLoading()) chat.loop.RunFrameAhead(FRAME);
        GUIPager::ToMainMenu();
        chat.DrawFrame();
        state.ResumeTiming();
    }
}

void ChatFullPageScrolling(benchmark::State& state) {
    FullChat chat;
    ChatManager::Instance->OnChatButtonClicked();
    auto& list = ChatController::Instance->Owner().Below<ui::ScrollArea>("messages");
    for (int frame = 0; auto _ : state) {
        list.SetValue(float(++frame % 200) / 200);
        chat.DrawFrame();
    }
}

}  // namespace

AIM(ChatEmptyPoll, Under, 1);
AIM(ChatFiveSecondsOf200Players, Under, 1250);
BENCHMARK(ChatFullPageOpening)->Iterations(10);
BENCHMARK(ChatFullPageScrolling)->Iterations(200);
static const bool HAVE_AIMS = (Aim::Under("ChatFullPageOpening", 50), Aim::Under("ChatFullPageScrolling", 16), true);
