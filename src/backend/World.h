#pragma once
#include <filesystem>

#include "backend/Calendar.h"
#include "backend/battle/RoomStays.h"
#include "backend/community/Tournament.h"
#include "backend/networks/Walls.h"
#include "backend/sales/Sales.h"
#include "backend/storage/Accounts.h"
#include "backend/storage/Answers.h"
#include "backend/storage/Battles.h"
#include "backend/storage/Chats.h"
#include "backend/storage/Clans.h"
#include "backend/storage/Database.h"
#include "backend/storage/Friendships.h"
#include "backend/storage/Logins.h"
#include "backend/storage/Payments.h"
#include "backend/storage/Platoons.h"
#include "backend/storage/Players.h"
#include "backend/storage/Pots.h"
#include "backend/storage/Scores.h"
#include "backend/storage/Shares.h"
#include "backend/storage/SocialLinks.h"
#include "engine/data/Json.h"

namespace backend {

/// The data that the paths' handlers work on: the game's rules and catalogues, and the database. Not thread-safe.
class World {
public:
    /// The content is the folder with "options/", "battle.json", "sales.json" and "profile.json".
    World(const std::filesystem::path& content, const std::filesystem::path& databaseFile);

    /// Takes the "server" section of a settings file: "newProfile" is laid over the profile of new accounts, and
    /// "options" over the options. "moderators" lists the ids of the chat's moderators. Throws for an unknown section
    /// and for a value of another kind than the one that it replaces.
    void Configure(const engine::Json& settings);
    bool IsModerator(std::int64_t playerId) const;

    /// The sections of the options by name, each from the file of that name.
    engine::Json options;
    /// The rewards and limits of a battle, and the answer to its start.
    engine::Json battleRules;
    /// The tasks, quests and daily rewards.
    engine::Json rewardRules;
    /// The server's messages, and the newest version of the game.
    engine::Json newsRules;
    /// The setting "store.acceptStandIn": whether new payments of the stand-in store, which anybody can forge, count.
    bool acceptsStandInStore = true;
    /// Whether others than the host play here. His own battles are judged less strictly.
    bool isForFriends = false;
    /// "http://127.0.0.1:PORT", by which players reach the server. It is set once the server listens.
    std::string address;
    /// A list of player ids.
    engine::Json moderators;
    Calendar calendar;
    RoomStays roomStays;
    Shares shares;
    Database database;
    Accounts accounts;
    Answers answers{database};
    Battles battles{database};
    Pots pots{database};
    Payments payments{database};
    Players players{database};
    Logins logins{database};
    SocialLinks socialLinks{database};
    Scores scores{database};
    Friendships friendships{database};
    Clans clans{database, players, scores};
    Chats chats{database};
    Platoons platoons{database};
    Tournament tournament{*this};
    Sales sales;
    Walls walls;
};

}  // namespace backend
