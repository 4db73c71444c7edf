#include "game/state/config/loading/OptionsProcessor.h"

#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/logging/Log.h"
#include "game/state/catalogue/products/NovaruProduct.h"
#include "game/state/config/GameData.h"
#include "game/state/config/GameDataContainer.h"
#include "game/state/config/loading/LoadDialogs.h"
#include "game/state/config/loading/OptionsCache.h"
#include "game/state/config/loading/OptionsReader.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Device.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::Global::Messages;
using engine::CancelToken;
using engine::Task;
using Novaru::Core::Analysis::Log;

Task<bool> OptionsProcessor::ProcessAnswer(JsonPrefs answer, CancelToken token) {
    co_await ProcessCriticalServerInfo(answer, token);
    if (_profileInfo->ImportantUpdate()) {
        _gameData->SetServerDataReceived(true);
        co_return false;
    }
    const bool isClockSet = _gameData->StartClock();  // first, since kits and discounts count from when they are read
    co_await ProcessServerOptionsParallel(answer, token);
    if (!isClockSet) _dialogs->ShowConnectionError();
    co_return true;
}

Task<bool> OptionsProcessor::RenewOptions(JsonPrefs answer, CancelToken token) {
    answer.BeginGroup("options");
    return FinalizeServerOptionsLoading(answer, token);
}

Task<> OptionsProcessor::ProcessCriticalServerInfo(JsonPrefs answer, CancelToken) {
    const std::string version = answer.ValueString("version/version");
    _profileInfo->SetVersion(version == "0" ? "" : version);
    _profileInfo->SetImportantUpdate(answer.ValueInt("version/important") == 1);
    _profileInfo->SetMarketURL(answer.ValueString("version/market"));

    GameData::TakeServerTime(answer.ValueLong("time"));
    _profileInfo->SetCountryCode(engine::ToLowerAscii(answer.ValueString("location/country_code")));
    _profileInfo->profileId = answer.ValueInt("playerId");
    _profileInfo->SetPlayerPrivilege(answer.ValueInt("playerPrivilege"));
    _networkData->SetSessionToken(answer.ValueString("token"));
    co_await engine::NextFrame();
}

Task<> OptionsProcessor::ProcessServerOptionsParallel(JsonPrefs answer, CancelToken token) {
    try {
        answer.BeginGroup("options");
        co_await ProcessPhases(answer, token);
        _dialogs->ShowLoadingIndicator(true, "Finalizing setup...");
        if (co_await FinalizeServerOptionsLoading(answer, token)) co_return;

        engine::LogError("[GameData] Some server options failed to load, using defaults");
        if (!CheckCriticalDataLoaded()) _dialogs->CriticalError(LoadDialogs::SERVER_DATA_ERROR);
        else LoadDialogs::ShowWarningMessage("Some game features may be limited due to connection issues");
    } catch (const engine::Cancelled&) {
        engine::LogInfo("[GameData] Server options loading was cancelled");
        throw;
    } catch (const std::exception& failure) {
        engine::LogError("[GameData] Critical error in ProcessServerOptionsParallel: {0}", failure.what());
        if (OptionsCache::TryLoadCachedServerData(*_reader)) LoadDialogs::ShowWarningMessage(LoadDialogs::USING_CACHE);
        else _dialogs->CriticalError(std::string("Failed to load game data: ") + failure.what());
    }
}

Task<> OptionsProcessor::ProcessPhases(JsonPrefs options, CancelToken token) {
    const auto run = [&](auto processor, std::string name) {
        return SafeProcessSection(std::invoke(processor, *_reader, options, token), std::move(name));
    };
    _dialogs->ShowLoadingIndicator(true, "Loading game settings...");
    co_await engine::AllOf(run(&OptionsReader::ProcessGameDataSection, "GameData"),
                           run(&OptionsReader::ProcessBotSettingsSection, "BotSettings"));

    _dialogs->ShowLoadingIndicator(true, "Loading content data...");
    co_await engine::AllOf(run(&OptionsReader::ProcessVehicleDataSection, "VehicleData"),
                           run(&OptionsReader::ProcessSocialSettingsSection, "SocialSettings"),
                           run(&OptionsReader::ProcessBonusDataSection, "BonusData"));

    _dialogs->ShowLoadingIndicator(true, "Loading additional features...");
    co_await engine::AllOf(run(&OptionsReader::ProcessShopDataSection, "ShopData"),
                           run(&OptionsReader::ProcessSpecialOffersSection, "SpecialOffers"),
                           run(&OptionsReader::ProcessAdsSettingsSection, "AdsSettings"));
}

Task<> OptionsProcessor::SafeProcessSection(Task<> processor, std::string name) {
    try {
        co_await processor;
        engine::LogInfo("[GameData] {} section loaded successfully", name);
    } catch (const std::exception& failure) {
        engine::LogError("[GameData] Failed to load {} section: {}", name, failure.what());
        ReportSectionLoadError(name, failure);
    }
}

Task<bool> OptionsProcessor::FinalizeServerOptionsLoading(JsonPrefs options, CancelToken token) {
    try {
        const bool isComplete =
            _reader->LoadServerOptions(options) && co_await _container->LoadServerOptions(options, token);
        _messageBrokerGlobal->Publish(GameDataOptionsLoadedMessage{});
        co_return isComplete;
    } catch (const std::exception& failure) {
        Log::Error(std::string("FinalizeServerOptionsLoading failed: ") + failure.what());
        co_return false;
    }
}

bool OptionsProcessor::CheckCriticalDataLoaded() const {
    const bool hasVehicles = _gameData->vehiclesDataStorage.Size() > 0;
    const bool hasGameModes = !_gameData->rules.gameModes.empty();
    engine::LogLine(engine::Format("[GameData] Critical data check: Vehicles={0}, GameModes={1}, Products={2}",
                                   hasVehicles, hasGameModes, !_gameData->productCatalog.empty()));
    return hasVehicles && hasGameModes;
}

void OptionsProcessor::AnnounceServerData() {
    _gameData->SetServerDataReceived(true);
    _messageBrokerGlobal->Publish(ServerDataReceivedMessage{});
}

void OptionsProcessor::ReportSectionLoadError(const std::string& name, const std::exception& failure) {
    const platform::DeviceFacts& device = platform::Device();
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/error/report");
    request.AddField("section", name);
    request.AddField("error", std::string(failure.what()));
    request.AddField("device", device.model);
    request.AddField("memory", std::to_string(device.memoryMB));
    request.AddField("os", device.operatingSystem);
    _networkProcessor->EnqueueRequest(request, {}, CancelToken(*this));
}
