/*
 * Turns the "Kits" part of each loaded profile into models and tells listeners when they go. Base
 * kits are made anew in the order of their records, while newbie kits are updated in place, so
 * references to them stay good across loads. DeleteModel takes a kit out of either list and raises
 * OnModelDelete while the model is still alive.
 */
#include "game/features/hangar/bank/kits/KitsManager.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/bank/kits/models/NewbieKitModel.h"

using BankKits::BaseKit::BaseKitModel;
using BankKits::BaseKit::KitsManager;
using engine::Json;
using Novaru::Core::Analysis::Log;
using Novaru::Global::Messages::ApplyLoadedDataMessage;

COMPONENT(KitsManager);

void KitsManager::OnWake() {
    // A second manager does not subscribe, so a profile is not parsed twice.
    if (Instance) return Log::Error("ReInspect this!!!");
    Instance = this;
    _messageBrokerGlobal->Receive<ApplyLoadedDataMessage>().Subscribe(
        engine::On(this, [this](const ApplyLoadedDataMessage& message) { ParseKitsFromJson(message.JsonPrefs); }));
}

std::shared_ptr<BaseKitModel> KitsManager::FindBaseKit(int BaseKitModel::* kind, int id) {
    // 0 means that a kit has no such item. Searching for it would find the first kit that lacks
    // one.
    if (!Instance || id == 0) return nullptr;
    const auto found = std::ranges::find(Instance->_baseKits, id, kind);
    return found == Instance->_baseKits.end() ? nullptr : *found;
}

void KitsManager::ParseKitsFromJson(const JsonPrefs& profile) {
    const Json kits = profile.Value(KITS_NAME);
    try {
        // A failure here skips the newbie kits as well, which then keep their earlier state.
        if (kits.Has("Base")) ParseBaseKits(kits["Base"]);
        ParseNewbieKits(kits["Newbie"]);
    } catch (const std::exception& failure) {
        Log::Error(this, fmt::format("A kit cannot be read: {}", failure.what()));
    }
}

void KitsManager::ParseBaseKits(const Json& records) {
    _baseKits.clear();
    OnModelUpdate.Raise();
    for (const Json& record : records.Items()) {
        if (!record.Has("itemId")) continue;
        const std::string itemId = JsonPrefs(record).ValueString("itemId");
        // Records with the same id end up in one model: if the first sets gold and the second only
        // silver, the kit has both.
        const auto known = std::ranges::find(_baseKits, itemId, &BaseKitModel::ItemId);
        const auto kit =
            known != _baseKits.end() ? *known : _baseKits.emplace_back(std::make_shared<BaseKitModel>(itemId));
        kit->RefreshData(record);
    }
}

void KitsManager::ParseNewbieKits(const Json& records) {
    for (const auto& [itemId, record] : records.Members()) {
        // Neither a null record nor a missing one removes a kit.
        if (record.IsNull()) continue;
        if (!HasNewbieKit(itemId)) _newbieKits.Set(itemId, std::make_shared<NewbieKitModel>(itemId));
        _newbieKits.at(itemId)->Update(record);
    }
}

void KitsManager::DeleteModel(const std::string& itemId) {
    std::shared_ptr<NewbieKitModel> newbieKit;  // keeps the kit alive, as `itemId` may be the kit's own id
    if (HasNewbieKit(itemId)) {
        newbieKit = _newbieKits.at(itemId);
        // Hidden before the event and erased after it, so a listener that walks the lists
        // meanwhile finds a kit that is not to be shown.
        newbieKit->SetNeedToShow(false);
        OnModelDelete.Raise(*newbieKit);
        _newbieKits.erase(itemId);
    }
    const auto found = std::ranges::find(_baseKits, itemId, &BaseKitModel::ItemId);
    if (found == _baseKits.end()) return;
    // NOLINTNEXTLINE(performance-unnecessary-copy-initialization): the copy keeps the kit alive while it is erased
    const std::shared_ptr<BaseKitModel> baseKit = *found;
    baseKit->SetNeedToShow(false);
    OnModelDelete.Raise(*baseKit);
    std::erase(_baseKits, baseKit);
}
