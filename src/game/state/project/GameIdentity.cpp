/*
 * Tells which game this run plays as and derives the interface, short name and hangar scene from
 * it. All of these start from one value, so SetCurrentGame changes every later answer. Games and
 * interfaces are matched by the names of their enumerators, which must therefore be spelled alike.
 */
#include "game/state/project/GameIdentity.h"

#include "game/common/logging/Log.h"

using Novaru::Core::Analysis::Log;
using Novaru::Identity::Game;

namespace {

engine::PerRun<Game> currentGame{Game::Marrowgate};

template <class To> To OfTheSameName(auto value) {
    if (auto found = engine::FromName<To>(engine::NameOf(value))) return *found;
    throw std::invalid_argument(fmt::format("no {} is named like the value {}", engine::NameOfType<To>(), int(value)));
}

}  // namespace

Game GameIdentity::CurrentGame() { return *currentGame; }
void GameIdentity::SetCurrentGame(Game game) { *currentGame = game; }

Interface GameIdentity::CurInterface() {
    // IsGame compares bits, so store builds such as MarrowgateAmazon match here too.
    if (IsGame(Game::Marrowgate)) return Interface::Marrowgate;
    if (IsGame(Game::Vantorra)) return Interface::Vantorra;
    Log::Error("Unknown Interface!!!");
    return Interface::Marrowgate;
}

Game GameIdentity::ClearGameFlags(Game game) {
    constexpr int STORE_BUILDS = int(Game::AmazonBuild) | int(Game::CNBuild) | int(Game::RuStoreBuild);
    // MarrowgateAmazon is 268443648; without the AmazonBuild bit, 268435456, it becomes 8192,
    // which is Marrowgate.
    return Game(int(game) & ~STORE_BUILDS);
}

Game GameIdentity::InterfaceToGame(Interface interface) { return OfTheSameName<Game>(interface); }

Interface GameIdentity::GameToInterface(Game game) { return OfTheSameName<Interface>(ClearGameFlags(game)); }

std::string GameIdentity::GetInterfaceShortName(Interface interface) {
    if (interface == Interface::Marrowgate) return "MRG";
    if (interface == Interface::Vantorra) return "VTA";
    std::string name(engine::NameOf(interface));
    // Only the capitals A to Z remain, so a name like "TwoWords" would give "TW".
    std::erase_if(name, [](char letter) { return letter < 'A' || letter > 'Z'; });
    return name;
}

std::string GameIdentity::GetHangarSceneName(bool) {
    return fmt::format("Hangar_{0}_{1}", engine::NameOf(CurInterface()), "Standart");
}

std::map<Game, std::string> GameIdentity::AndroidBundleIDs() {
    std::map<Game, std::string> ids;
    // Names that are no Game are skipped, and an id that is not text becomes an empty string.
    for (const auto& [name, id] : engine::Settings::Current()["androidBundleIds"].Members())
        if (auto game = engine::FromName<Game>(name)) ids[*game] = id.StringOr("");
    return ids;
}
