/*
 * Applies a profile's record to a newbie kit that may already be on display. Listeners hear of a
 * changed visibility at once, but of the whole update only when the content has been read too.
 */
#include "game/features/hangar/bank/kits/models/NewbieKitModel.h"

#include "game/common/data/JsonConversion.h"
#include "game/state/project/GameManager.h"

namespace BankKits {

void NewbieKitModel::Update(const engine::Json& record) {
    // Anything but an object counts as one without keys, so displayedAmount and dailyReward stay
    // as they are.
    const JsonPrefs prefs(record.IsObject() ? record : engine::Json::Object());
    SetWindow(prefs.ValueLong("availableFrom"), prefs.ValueLong("availableTo"));
    SetNeedToShow(prefs.ValueBool("needToShow"));
    if (prefs.Contains("displayedAmount")) displayedAmount = prefs.ValueInt("displayedAmount");
    if (prefs.Contains("dailyReward")) dailyReward = prefs.ValueInt("dailyReward");
    ReadContent(record["content"]);
    OnModelUpdate.Raise();
}

/// The old content stays unless at least one entry is valid.
void NewbieKitModel::ReadContent(const engine::Json& entries) {
    std::map<Content, int> valid;
    for (const auto& [name, value] : entries.Members()) {
        std::string text;
        const auto kind = engine::FromName<Content>(name);
        const auto id = ConvertJson(value, text) ? engine::ParseInteger(text) : std::nullopt;
        // An unknown name or a text that is no integer drops that entry alone.
        if (kind && id) valid[*kind] = *id;
    }
    if (!valid.empty()) content = std::move(valid);
}

void NewbieKitModel::SetNeedToShow(bool needToShow) {
    // The new value is stored before the event, and setting the same value again raises nothing.
    if (std::exchange(_needToShow, needToShow) != needToShow) OnNeedToShowChanged.Raise(needToShow);
}

std::string NewbieKitModel::PrefabPath() const {
    return fmt::format("{0}/GuiPrefabs/Hangar/Bank/BankKits/{1}/{2}", GameManager::CurrentResourcesFolder(),
                       engine::NameOf(type), PrefabName());
}

}  // namespace BankKits
