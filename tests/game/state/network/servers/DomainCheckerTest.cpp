#include "game/state/network/servers/DomainChecker.h"

#include "support/Servers.h"

using engine::Json;
using enum WorldRegion;

TEST(DomainChecker, TheDomainIsTheHostWithoutItsFirstLabel) {
    Game game;
    LayOver(game, "domains",
            Json::Parse(R"({"Marrowgate":{"Europe":["game-eu.novaru.example"],"Asia":["localhost"]}})"));
    EXPECT_EQ(DomainChecker::GetOnlyDomain(Interface::Marrowgate, Europe), "novaru.example");
    EXPECT_EQ(DomainChecker::GetOnlyDomain(Interface::Marrowgate, Asia), "localhost");
    EXPECT_EQ(DomainChecker::Protocol() + "://" + DomainChecker::GetOnlyDomain(Interface::Vantorra, Europe),
              game.server.Address());
    EXPECT_THROW(DomainChecker::GetOnlyDomain(Interface::Brumalot, Europe), std::out_of_range);
}

TEST(DomainChecker, KeepsTheHostsThatAnswer) {
    Game game;
    game.server.Script("/", backend::Fault::Status(200));
    const std::string dead = "127.0.0.1:1", alive = game.server.Address().substr(std::size("http://") - 1);
    const Json hosts = Json::Object(
        {{"Debug", Json::Array({dead, alive})}, {"Europe", Json::Array({dead, alive})}, {"Asia", Json::Array({dead})}});
    LayOver(game, "domains", Json::Object({{"Marrowgate", hosts}, {"web", hosts}}));

    game.Await(DomainChecker::CheckDomains(Interface::Marrowgate));
    EXPECT_EQ(DomainChecker::DomainForUse(Interface::Marrowgate),
              (DomainChecker::ByRegion<std::string>{{Debug, dead}, {Europe, alive}, {Asia, dead}}));
    game.Await(DomainChecker::ResponseChecker());
    EXPECT_EQ(DomainChecker::DomainsResponsed(),
              (DomainChecker::ByRegion<DomainChecker::Hosts>{{Europe, {alive}}, {Asia, {}}}));
}
