/*
 * Loads the crews over several frames and lets later options replace them while the game runs.
 * TryTakePrefs_Async hands the options to Extractor, which reads the switches, then the crews
 * under "TanksData" and the prices for speeding up upgrades, and at last sets the sale's
 * discounts. The discounts come last because they are stored in the crew objects that the load has
 * just built. DropRead depends on the IsEnabled that a load has set, so it belongs after one.
 */
#include "game/state/config/sections/shops/CrewsGroup.h"

#include "game/common/logging/Log.h"
#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

using Analysis::Log;
using engine::Json, engine::NextFrame, engine::PartOfWait, engine::Task;

/// The steps of the section's load. They end once they are no longer awaited, since the section may be destroyed by
/// then.
class CrewsGroup::Extractor {
public:
    using Section = std::reference_wrapper<CrewsGroup>;
    // Coroutine parameters are copied into the coroutine's frame, so taking them by value keeps
    // them valid across each co_await, where a reference to a caller's temporary would dangle. The
    // wrapper copies only a reference and does not keep the section alive.
    static Task<bool> Load(Section section, JsonPrefs options, PartOfWait = {});

private:
    static Task<> Extract(Section section, JsonPrefs options, PartOfWait = {});
    static Task<> FromJsonToPropertyData(Section section, Json catalogue, PartOfWait = {});
    static Task<> ExtractInfo(Section section, Json crews, PartOfWait = {});
    static void Order(CrewsGroup& section);
    static void ExtractSpeedUpUpgradesPrices(CrewsGroup& section, const Json& crews);
    static void LoadCrewOffersInfos(CrewsGroup& section, const JsonPrefs& options);
};

Task<bool> CrewsGroup::TryTakePrefs_Async(JsonPrefs options) { return Extractor::Load(*this, std::move(options)); }

void CrewsGroup::DropRead(JsonPrefs& options) const {
    Json catalogue = options.ValueObjectDict("TanksData");
    // A disabled section does not read its crews, so they stay in the answer.
    if (!IsEnabled || !catalogue.Remove("crews")) return;
    Json rest = Json::Object();
    for (const auto& names : {options.ChildGroups(), options.ChildKeys()})
        for (const std::string& name : names) rest.Set(name, options.Value(name));
    // Set after the loop, which has copied the old "TanksData" with the crews still in it.
    rest.Set("TanksData", catalogue);
    options = JsonPrefs(rest);
}

std::vector<CrewsGroup::Info> CrewsGroup::GetInfos() const {
    std::vector<Info> infos;
    for (const auto& [id, info] : _infos) infos.push_back(info);
    return infos;
}

Task<bool> CrewsGroup::Extractor::Load(Section section, JsonPrefs options, PartOfWait) {
    if (!options.Contains(section.get().ParsingKey())) {
        co_await NextFrame();
        co_return true;
    }
    co_await Extract(section, options);
    // Also reached when the crews are disabled or absent, so a set section may still have none.
    section.get().SetIsSet(true);
    co_return true;
}

Task<> CrewsGroup::Extractor::Extract(Section section, JsonPrefs options, PartOfWait) {
    CrewsGroup& crews = section;
    const JsonPrefs switches(options.Value(crews.ParsingKey()));
    if (switches.Contains("isEnabled")) crews.IsEnabled = switches.ValueBool("isEnabled");
    if (!crews.IsEnabled) co_return;
    if (switches.Contains("isNewFunctionalityEnabled"))
        crews.IsNewFunctionalityEnabled = switches.ValueBool("isNewFunctionalityEnabled");

    co_await FromJsonToPropertyData(section, options.ValueObjectDict("TanksData"));
    LoadCrewOffersInfos(crews, options);  // in the frame that has replaced the crews
    co_await NextFrame();
}

Task<> CrewsGroup::Extractor::FromJsonToPropertyData(Section section, Json catalogue, PartOfWait) {
    Json crews = Json::Object();
    if (!CollectionExtensions::Extract(catalogue, "crews", crews)) co_return;
    co_await ExtractInfo(section, crews);
    ExtractSpeedUpUpgradesPrices(section, crews);
}

Task<> CrewsGroup::Extractor::ExtractInfo(Section section, Json crews, PartOfWait) {
    const Json& entries = crews["info"];
    if (!entries.IsArray()) {
        Log::Error(crews.Has("info") ? "There is no data in key 'crews/info'" : "Invalid info in key 'crews/info'");
        co_return;
    }
    co_await NextFrame();
    // A running hangar goes on asking for its crews, so a later load replaces them all at once.
    const bool isFirstLoad = section.get()._infos.empty();
    // Stays unused in a first load, which fills _infos directly, so its crews can be looked up one
    // by one before the rest are read.
    engine::OrderedMap<int, Info> renewed;
    for (std::size_t index = 0; index < entries.Size(); ++index) {
        const Info info = ReadAt(fmt::format("crews/info[{}]", index),
                                 [&] { return std::make_shared<Crews::CrewInfo>(JsonPrefs(entries[index])); });
        (isFirstLoad ? section.get()._infos : renewed).Set(info->Id(), info);
        co_await NextFrame();
    }
    // No co_await stands between here and the end of Order, so nothing on the main thread sees the
    // new crews beside the old sorted list.
    if (!isFirstLoad) section.get()._infos = std::move(renewed);
    Order(section);
}

void CrewsGroup::Extractor::Order(CrewsGroup& section) {
    section.IsHasInfos = !section._infos.empty();
    // This is the first crew in the options, not the one with the lowest position. Ids 5, 7, 3 at
    // positions 2, 1, 1 give DefaultID 5 and the sorted ids 7, 3, 5, as the stable sort keeps 7
    // before 3.
    section.DefaultID = section.IsHasInfos ? section._infos.begin()->first : 0;
    section.SortedByPosition = section.GetInfos();
    std::ranges::stable_sort(section.SortedByPosition, {}, &Crews::CrewInfo::Position);
}

void CrewsGroup::Extractor::ExtractSpeedUpUpgradesPrices(CrewsGroup& section, const Json& crews) {
    Json bands = Json::Object();
    if (!CollectionExtensions::Extract(crews, "speedupUpgradesPrices", bands)) return;
    // Both lists must be there before either is replaced, so times and prices change together.
    if (!bands.Has("inventionTime") || !bands.Has("prices")) {
        Log::Error("Invalid info in key 'speedupUpgradesPrices'");
        return;
    }
    section.InventionTimes = GetValues<float>(JsonPrefs(bands), "inventionTime");
    section.SpeedupPrices = GetValues<float>(JsonPrefs(bands), "prices");
}

void CrewsGroup::Extractor::LoadCrewOffersInfos(CrewsGroup& section, const JsonPrefs& options) {
    ForEachEntry(options, "DiscountOfferItems/CrewOffers", [&](const Json& entry) {
        const JsonPrefs offer(entry);
        // An offer without an id looks up -1, and an offer whose crew is not found is skipped.
        if (const Info crew = section[offer.ValueInt("id", -1)]) crew->SetDiscount(Shops::DiscountInfo(offer));
    });
}

}  // namespace Novaru::Core::Engine
