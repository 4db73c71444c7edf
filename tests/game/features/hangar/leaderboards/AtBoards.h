#pragma once
#include "../lobby/InHangar.h"
#include "game/features/hangar/leaderboards/ScoresController.h"
#include "game/features/hangar/leaderboards/pages/ScoresItem.h"
#include "game/features/hangar/leaderboards/pages/ScoresPage.h"

/// A veteran, who is player 1, in a hangar whose leaderboards the test dictates.
struct AtBoards : InHangar {
    using Fault = backend::Fault;
    using Json = engine::Json;
    static constexpr const char* SET_SCORE = "/statistics/setScore";

    AtBoards() { Veteran(); }

    /// So many players, named "P" and their id. The own row is at that place; beyond the others it stands apart.
    static Json Board(int count, int ownPlace, std::string name = "Somewhere") {
        Json rows = Json::Array();
        const auto add = [&](int place) {
            const int id = place == ownPlace ? 1 : 100 + place;
            rows.Add(Json::Object({{"id", id},
                                   {"nickName", fmt::format("P{}", id)},
                                   {"score", 100'000 - 1000 * place},
                                   {"place", place},
                                   {"countryCode", "DE"}}));
        };
        for (int place = 1; place <= count; ++place) add(place);
        if (ownPlace > count) add(ownPlace);
        return Json::Object({{"name", std::move(name)}, {"leaderBoard", rows}});
    }

    /// The next answer has these areas in both periods.
    void ScriptBoards(Json::Map areas) {
        const Json period = Json::Object(std::move(areas));
        const Json stats = Json::Object({{"week", period}, {"allTime", period}});
        server.Script(SET_SCORE, Fault::Answer(Json::Object({{"status", 1}, {"stats", stats}}).ToText()).Times(1));
    }
    void WaitForBox() {
        RunUntil([] { return ScoresController::Instance && Box().IsScoresReceived(); });
    }
    void OpenBox() {
        Take("--until menu");
        WaitForBox();
        Take("--click btnLeaders");
    }

    static ScoresController& Box() { return *ScoresController::Instance; }
    static ui::ScrollArea& List() { return Box().Owner().Below<ui::ScrollArea>("scrollableArea"); }
    static std::string ShownPage() { return List().Content().Name(); }
    /// A row's name label without its colour codes: "3. P103".
    static std::string LabelOf(const engine::SceneObject& row) {
        std::string text = row.Below<ui::TextMesh>("nameLabel").Text();
        for (int code = 0; code < 2; ++code) text.erase(text.find("^C"), 10);
        return text;
    }
};
