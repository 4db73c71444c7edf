/*
 * Fills the bank of a veteran's hangar with a hundred extra lots on offer, then times three
 * things: building the offers, laying out their frames and one tick of the hangar's timer. Each
 * benchmark starts a game of its own and calls the step directly, without running frames in the
 * measured loop.
 */
#include "VeteranInMenu.h"
#include "game/features/hangar/offers/BankOffersController.h"
#include "game/features/hangar/offers/page/SpecialOffersPage.h"
#include "game/state/project/IHangar.h"

using engine::Json;
using namespace Novaru::SubCore::SpecialOffers;

namespace {

constexpr int OFFERS = 100;

/// A veteran's hangar, whose bank has a hundred lots more, all of them on offer.
struct BigSale : VeteranInMenu {
    // AddLots goes to the base class, which sets up the game. The check then makes sure that the
    // offers have really reached the page, as an empty one would look fast.
    BigSale() : VeteranInMenu(AddLots) {
        RunUntil(SpecialOffersPage::AreControllersInitialized);
        if (SpecialOffersPage::Instance->SpecialOfferFrames.size() < OFFERS) throw std::logic_error("too few offers");
    }

    static void AddLots(backend::World& world) {
        const Json products = world.options["DonateCatalog"];
        Json offers = Json::Array();
        for (int index = 0; index < OFFERS; ++index) {
            // Starts from the first real product, so only what must be unique is changed. Lot 7
            // gets the idInt 1007, the alias lot_7 and an offer at 307.
            Json lot = products[0];
            lot.Set("id", fmt::format("novaru.lot_{}_gold", index));
            lot.Set("idInt", 1000 + index);
            for (Json& alias : lot.Edit("aliases").EditItems()) alias.Set("alias", fmt::format("lot_{}", index));
            world.options.Edit("DonateCatalog").Add(lot);
            // The offer refers to its lot by id, so both must carry the same one.
            offers.Add(Json::Object(
                {{"id", lot["id"]}, {"price", Json::Object({{"value", 300 + index}, {"currency", "Gold"}})}}));
        }
        world.options.Edit("DiscountOfferItems").Set("BankOffers", offers);
    }
};

void OffersBuilt(benchmark::State& state) {
    BigSale game;
    for (auto _ : state) BankOffersController::Instance->Init();
}

void OffersLaidOut(benchmark::State& state) {
    BigSale game;
    for (auto _ : state) SpecialOffersPage::Instance->RepositionFrames();
}

void OffersHangarTick(benchmark::State& state) {
    BigSale game;
    // Raises the event by hand, so that only its listeners are timed.
    for (auto _ : state) IHangar::OnTimerTick->Raise(0);
}

BENCHMARK(OffersBuilt)->Iterations(10);
BENCHMARK(OffersLaidOut)->Iterations(200);
BENCHMARK(OffersHangarTick)->Iterations(1000);
const bool HAS_AIMS =
    (Aim::Under("OffersBuilt", 50), Aim::Under("OffersLaidOut", 1), Aim::Under("OffersHangarTick", 0.2), true);

}  // namespace
