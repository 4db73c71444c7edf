#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/features/ads/playerwon/PlayerWonConfigurator.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Fuzz.h"
#include "support/Game.h"

using enum Novaru::Core::Localization::Common::LocalizationLanguage;

TEST(PlayerWonConfigurator, TellsTheProvidersNamesForCountryAndLanguage) {
    const std::tuple<const char*, const char*, bool> COUNTRIES[] = {
        {"RU", "RU", false}, {"De", "DE", true}, {"se", "XX", true}, {"kz", "KZ", false}, {"", "XX", false}};
    for (const auto& [code, country, isGdprUser] : COUNTRIES) {
        Game game;
        game.Get<ProfileInfo>().SetCountryCode(code);
        EXPECT_EQ(std::pair(PlayerWonConfigurator::Country(), PlayerWonConfigurator::IsGdprUser()),
                  std::pair(std::string(country), isGdprUser));
    }
    Game game;
    game.RunFrames();
    for (const auto& [language, code] : {std::pair(Russian, "rus"), std::pair(Portuguese, "por"),
                                         std::pair(Chinese, "eng"), std::pair(Vietnamese, "eng")}) {
        Localizer::Instance->SetLanguage(language);
        EXPECT_EQ(PlayerWonConfigurator::Language(), code);
    }
}

TEST(PlayerWonConfigurator, LeavesOutWhatHasNoValue) {
    Game game;
    game.Get<ProfileInfo>().SetCountryCode("de");
    Localizer::Instance->SetLanguage(German);
    EXPECT_EQ(PlayerWonConfigurator::GetSessionDetails().ToJson().ToText(),
              R"({"country":"DE","plat":"unknown","lang":"deu","pid":"Unknown","pid_type":"steam","device":"Unknown",)"
              R"("coppa":0,"underage":0,"age":18,"min_age":0,"max_age":100,"gg":2,"ls":0,"gs":0,"lt":0,"gdpr":1,)"
              R"("gdpr_consent":0})");
    const auto details = PlayerWonConfigurator::GetClientDetails("1.2.3.4", "").ToJson();
    EXPECT_FALSE(details.Has("idfa") || details.Has("slot_id") || details.Has("max_length"));
    PlayerWonConfigurator::SetIdfa("abc");
    const auto full = PlayerWonConfigurator::GetClientDetails("1.2.3.4", "slot").ToJson();
    EXPECT_EQ(std::tuple(full["idfa"], full["slot_id"], full["ip"], full["media_files"]),
              std::tuple("abc", "slot", "1.2.3.4", true));
}

FUZZ(VideoAdOpportunityList, Parse,
     R"({"opportunities":[{"creativeUrl":"https://a.example/b.avi","length":30,"receipt":"r/1"},{}]})") {
    try {
        const auto list = VideoAdOpportunityList::Parse(input);
        EXPECT_EQ(list.opportunities.empty() ? "" : list.opportunities[0].creativeUrl, list.CreativeUrl());
    } catch (const std::runtime_error& refusal) {
        EXPECT_STRNE(refusal.what(), "");
    }
}
