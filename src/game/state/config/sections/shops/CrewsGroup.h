#pragma once
#include "game/state/catalogue/crews/CrewInfo.h"
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The catalogue of crews. It is built on the main thread, one crew a frame.
class CrewsGroup : public GameDataItem {
public:
    using Info = std::shared_ptr<Crews::CrewInfo>;

    CrewsGroup() : GameDataItem("Crews") {}
    engine::Task<bool> TryTakePrefs_Async(JsonPrefs options) override;
    /// Removes "crews" from the answer's "TanksData".
    void DropRead(JsonPrefs& options) const override;

    /// None for an id that no crew has.
    Info operator[](int id) const { return ContainsInfo(id) ? _infos.at(id) : nullptr; }
    bool ContainsInfo(int id) const { return _infos.contains(id); }
    /// In the order of the options.
    std::vector<Info> GetInfos() const;

    bool IsEnabled = false;
    bool IsNewFunctionalityEnabled = false;  // the profile holds the crews in their newer form
    std::vector<Info> SortedByPosition;
    std::vector<float> InventionTimes;  // the minutes that it takes to reach each level, from level 1
    std::vector<float> SpeedupPrices;   // one for each time
    bool IsHasInfos = false;
    int DefaultID = 0;

private:
    class Extractor;

    engine::OrderedMap<int, Info> _infos;
};

}  // namespace Novaru::Core::Engine
