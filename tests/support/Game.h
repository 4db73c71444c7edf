#pragma once
#include "backend/LocalServer.h"
#include "game/common/exchange/MessageBrokers.h"
#include "support/Stage.h"

/// The game without a window: all of the project's services, as `./play` has them. They are installed when the test
/// first asks for something; until then it can set `preferences`, and lay other `settings` over the built-in ones.
class Game : public Stage {
public:
    explicit Game(const engine::Path& dataFolder = {}) : Stage(dataFolder) {
        server.KeepRequests();
        settings.LayOver(server.ClientSettings());
    }

    /// The game server that the settings point at. Its accounts lie in the device's folder.
    backend::LocalServer server{DataFolder()};

    /// Puts the loading overlay away, which would lie over it.
    engine::SceneObject& Show(std::string_view text) override;

    /// Runs until the start-up has reached a stage, such as "options". No scene is loaded for it.
    Game& Until(std::string_view stage, double seconds = 120);
    /// The same from the first scene on, as a player starts it: "hangar", "menu".
    Game& Play(std::string_view stage, double seconds = 120);

    /// Makes the account that the game is about to create a veteran's, as `assets/server/veteran.json` does.
    Game& Veteran();
    /// Takes the client's steps: `Take("--until menu --click btnSettings")`. Throws at the first that fails.
    /// The first `--until` starts the game; the other steps also work on what `Show` has shown.
    Game& Take(std::string_view steps);
    /// What `--read` prints after half a second, in which panels come in: "page: Settings", "text: Sound", "button:
    /// btnBack".
    std::vector<std::string> Read();
    /// The lines that the last `Take` printed.
    std::vector<std::string> printed;

    /// The messages of this type that either broker carries from now on.
    template <class Message> const std::vector<Message>& Heard() {
        using namespace Novaru::Exchange;
        return Record(Get<IMessageBrokerGlobal>().Receive<Message>(), Get<IMessageBrokerHangar>().Receive<Message>());
    }

protected:
    engine::Container& Started() override;

private:
    bool _isInstalled = false;
};
