#pragma once
#include "../bank/InBank.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/features/hangar/offers/page/SpecialOfferPrefab.h"
#include "game/features/hangar/offers/page/SpecialOffersPage.h"

/// A veteran's game during the first set's sale.
struct OnSale : InBank {
    using Frame = Novaru::SubCore::SpecialOffers::SpecialOfferPrefab;
    using OffersPage = Novaru::SubCore::SpecialOffers::SpecialOffersPage;

    /// Lays members over the sale that the server sends. "$END" is so many seconds from now.
    void SetSale(const std::string& members, int seconds = 0) {
        const std::string sale = engine::Replace(members, "$END", std::to_string(server.UnixTime() + seconds));
        server.Configure(engine::Json::Parse(R"({"options":{"DiscountOfferItems":{)" + sale + "}}}"));
    }
    void OpenSale() { Take("--until menu --click btnPullPanel --click btnSale"); }

    /// "GoldOffer_novaru.250_gold"
    static std::string KeyOf(const Frame& frame) { return frame.btnBuy->Name().substr(std::size("btnOffer")); }
    static std::vector<std::string> ShownOffers() {
        std::vector<std::string> keys;
        for (const auto& frame : OffersPage::Instance->SpecialOfferFrames)
            if (frame->Owner().IsActive()) keys.push_back(KeyOf(*frame));
        return keys;
    }
    static engine::SceneObject& Object(std::string_view path) { return *Hangar().Owner().Below(path); }
    static engine::SceneObject& FrameOf(const std::string& key) { return *Object("btnOffer_" + key).Parent(); }
    /// The visible texts of an object, separated by "|".
    static std::string Texts(const engine::SceneObject& object) {
        if (!object.IsActiveInScene()) return {};
        return engine::Join(object.GetAllBelow<ui::TextMesh>() | std::views::transform(&ui::TextMesh::Text), "|");
    }
    static std::string Texts(std::string_view path) { return Texts(Object(path)); }
};
