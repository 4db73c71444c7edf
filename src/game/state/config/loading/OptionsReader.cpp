#include "game/state/config/loading/OptionsReader.h"

#include "engine/data/JsonText.h"
#include "engine/text/Strings.h"
#include "game/common/data/CollectionExtensions.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/identity/IMailRuData.h"
#include "game/common/logging/Log.h"
#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/catalogue/offers/GameOfferCommon.h"
#include "game/state/catalogue/products/BankData.h"
#include "game/state/config/GameData.h"
#include "game/state/config/GameDataItem.h"
#include "game/state/config/OptionRecords.h"
#include "game/state/config/loading/OptionsReceivers.h"
#include "game/state/config/rules/BonusRules.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/config/rules/SquadParameters.h"
#include "game/state/profile/ProfileInfo.h"
#include "realtime/Client.h"

using namespace Novaru::Core::Engine;
using engine::CancelToken;
using engine::Json;
using engine::OnWorker;
using engine::Task;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Bank::Common::ReadProductCatalog;
using Novaru::Core::Enums::TypeAdsService;
using Novaru::Global::Messages::GameDataOptionsLoadedMessage;

namespace {

JsonPrefs Inside(const JsonPrefs& options, std::string_view section) { return JsonPrefs(options.Value(section)); }

bool HasMandatory(const JsonPrefs& options, std::string_view section) {
    return options.Contains(section) || ReportMissingSection(section);
}

bool HasSocialSettings(const JsonPrefs& options) {
    if (options.Contains("SocialSettings")) return true;
    Log::Error("There is no 'SocialSettings' section in options from server.", true);
    return false;
}

template <class Record> Task<Record> ReadOnWorker(Record record, JsonPrefs section) {
    return OnWorker([record, section]() mutable {
        record.Read(section);
        return record;
    });
}

}  // namespace

// ---- all in one pass

bool OptionsReader::LoadServerOptions(const JsonPrefs& options) {
    if (!ReadGameRules(options) || !ReadHangarAndBank(options) || !ReadUnitsAndBots(options)) return false;
    if (!ReadMatchmaking(options) || !ReadCommunity(options) || !ReadServices(options)) return false;

    Json wholeOptions = Json::Object();
    CollectionExtensions::Extract(options.GetDataAsDictionary(), "options", wholeOptions);
    _gameData->OnOptionsLoad.Raise(wholeOptions);
    _messageBrokerGlobal->Publish(GameDataOptionsLoadedMessage{});
    return true;
}

bool OptionsReader::ReadGameRules(const JsonPrefs& options) {
    if (!options.Contains(GameRules::KEY)) return GameRules::ReportMissing();
    const JsonPrefs section = Inside(options, GameRules::KEY);
    GameRules& rules = _gameData->rules;
    rules.ReadEssentials(section);
    rules.ReadImmortality(section);
    _gameData->masterHandOver.Read(section);
    rules.reconnectTimeout = GameRules::DEFAULT_RECONNECT_TIMEOUT;
    rules.ReadBattleDetails(section);
    rules.ReadEconomy(section);
    rules.ReadGameModes(section);
    return true;
}

bool OptionsReader::ReadHangarAndBank(const JsonPrefs& options) {
    GameData& data = *_gameData;
    if (JsonPrefs mailRu = Inside(options, "MailruGC"); _mailRuData) _mailRuData->SetCyclicVariables(mailRu);
    ReadVipRenewal(options);
    data.bonuses.Read(Inside(options, "BonusesData"));
    if (options.Contains("HangarController")) {
        data.hideScoresTillLevel = options.ValueInt("HangarController/hideScoresTillLevel", data.hideScoresTillLevel);
        data.refuellingTime = options.ValueInt("HangarController/refuellingTime", 0);
    }
    if (!HasSocialSettings(options)) return false;
    data.social.Read(Inside(options, "SocialSettings"));

    data.DonateCatalogStorage = options.ValueObjectList("DonateCatalog");
    data.productCatalog = ReadProductCatalog(options);
    _bankData->Init(data.productCatalog);
    if (options.Contains("DiscountOfferItems")) {
        data.discounts.Read(Inside(options, "DiscountOfferItems"));
        PrepareNewYearResources();
    }
    if (!HasMandatory(options, "Kits")) return false;
    data.newbieKitsAfterBattleShowingRate = options.ValueInt("Kits/kitsAfterBattleShowingRate");
    ReadDailyBonus(options);
    return true;
}

bool OptionsReader::ReadUnitsAndBots(const JsonPrefs& options) {
    if (!HasMandatory(options, "TanksData")) return false;
    _gameData->vehiclesDataStorage = options.ValueObjectDict("TanksData");
    TakeConsumables(ConsumableCatalog::LoadConsumableInfos(_gameData->vehiclesDataStorage));

    _botConsumableSettings->LoadBotSettings(options.Value(BotRules::KEY));
    if (!HasMandatory(options, BotRules::KEY)) return false;
    _gameData->bots = BotRules::Off();
    _gameData->bots.Read(Inside(options, BotRules::KEY));
    return true;
}

bool OptionsReader::ReadMatchmaking(const JsonPrefs& options) {
    if (!HasMandatory(options, "MatchmakerSettings")) return false;
    const JsonPrefs section = Inside(options, "MatchmakerSettings");
    if (!section.Contains("rules")) {
        Log::Error("There is no rules section in matchmaker settings", true);
        return false;
    }
    _matchMaker->SetMatchmakerRules(section.ValueObjectList("rules", nullptr));
    if (section.Contains("specialCountries")) LoadSpecialCountries(section.Value("specialCountries"));
    else Log::Error("There is no special countries section in matchmaker settings", true);
    return true;
}

bool OptionsReader::ReadCommunity(const JsonPrefs& options) {
    if (!HasMandatory(options, "TournamentAwards")) return false;
    _gameData->tournamentAwardsJSONPrefs.emplace(options.ValueObjectDict("TournamentAwards"));
    _gameData->weeklyTournamentEndTime = options.ValueLong("TournamentAwards/endTime");

    if (!HasMandatory(options, "Chat")) return false;
    _gameData->chat.Read(Inside(options, "Chat"));

    if (!HasMandatory(options, "ProfileInfo") || !HasMandatory(options, "Maps")) return false;
    _gameData->mapsList = options.ValueObjectList("Maps");
    return true;
}

bool OptionsReader::ReadServices(const JsonPrefs& options) {
    GameData& data = *_gameData;
    ReadAdsServices(options);
    if (options.Contains("WheelOfFortune")) {
        data.roulettItems = options.ValueObjectList("WheelOfFortune/sectors");
        data.roulettAttemptsCount = options.ValueInt("WheelOfFortune/attempts", data.roulettAttemptsCount);
    }
    data.push.Read(Inside(options, "PushwooshSettings"));
    if (!HasMandatory(options, "ClanSettings")) return false;
    data.maxClanMembers = options.ValueInt("ClanSettings/maxMembers", data.maxClanMembers);

    ReadGameOffers(options);
    ReadRealtimeSettings(options);
    if (options.Contains("Platoons/isOnlyFriends"))
        data.SquadSettings = SquadParameters::FromDictionary(options.Value("Platoons"));
    data.questOptionsDict = options.ValueObjectDict("DailyTasks/Reward");
    return true;
}

void OptionsReader::ReadVipRenewal(const JsonPrefs& options) {
    const JsonPrefs items = Inside(options, "VIPRenewal/items");
    for (const char* product : {"novaru.1_vip", "novaru.3_vip", "novaru.7_vip", "novaru.30_vip"})
        _gameData->vipRenewalOffer.Set(product, items.ValueInt(product));
}

void OptionsReader::ReadDailyBonus(const JsonPrefs& options) {
    if (!options.Contains("DailyBonus")) return;
    decltype(GameOptions::dailyBonusesDict) bonuses;
    ForEachEntry(options, "DailyBonus", [&](const Json& entry) {
        const JsonPrefs bonus(entry);
        AddUnique(bonuses, bonus.ValueInt("day"), bonus.ValuePrice("price"));
    });
    _profileInfo->dailyBonusDaysCount = int(bonuses.size());
    _gameData->dailyBonusesDict = std::move(bonuses);
}

void OptionsReader::ReadAdsServices(const JsonPrefs& options) {
    const JsonPrefs section = Inside(options, "AdsServices");
    _gameData->adsFree = true;
    for (TypeAdsService network : {TypeAdsService::EngineAds, TypeAdsService::ApplovinMax}) {
        const std::string_view key = engine::NameOf(network);
        if (!section.Contains(key)) continue;
        _gameData->adsFree = false;
        _adsManager->AddInterstitialAdsSetting(network, section.ValueObjectDict(key));
    }
}

void OptionsReader::ReadGameOffers(const JsonPrefs& options) {
    _gameData->gamesOffers.clear();
    for (const auto& [id, entry] : options.ValueObjectDict("NovaruOffer/games").Members())
        _gameData->gamesOffers.push_back(GameData::GameOffer::FromDictionary(id, entry));
}

void OptionsReader::ReadRealtimeSettings(const JsonPrefs& options) {
    constexpr float DEFAULT_BACKGROUND_TIMEOUT = 60;
    if (!options.Contains("PhotonSettings")) return;
    const JsonPrefs section = Inside(options, "PhotonSettings");
    _gameData->AllowBackgroundConnection = section.ValueBool("allowBackgroundConnection");

    realtime::AppSettings& settings = _realtimeClient->settings;
    settings.protocol =
        engine::FromName<realtime::ConnectionProtocol>(section.ValueString("protocol")).value_or(settings.protocol);
    settings.fixedRegion = section.ValueString("region");
    settings.runsInBackground = _gameData->AllowBackgroundConnection;
    if (settings.runsInBackground)
        settings.keepAliveInBackground = section.ValueFloat("backgroundTimeout", DEFAULT_BACKGROUND_TIMEOUT);
}

void OptionsReader::LoadSpecialCountries(const Json& list) {
    if (!list.IsArray()) return Log::Error("Special countries list is null", true);
    std::set<std::string> countries;
    for (const Json& element : list.Items()) countries.insert(engine::ToLowerAscii(TextOf(element)));
    _profileInfo->fromSpecialCountry = countries.contains(_profileInfo->CountryCode());
    _matchMaker->SetSpecialCountries(std::move(countries));
}

void OptionsReader::TakeConsumables(std::optional<ConsumableCatalog> catalog) {
    if (!catalog) return;
    _gameData->consumables = std::move(*catalog);
    for (auto& [id, consumable] : _gameData->consumableInfos) consumable.UpdatePrice();
}

void OptionsReader::SetDefaultBotSettings() {
    _gameData->bots = {.botLifetime = BotRules::DEFAULT_LIFETIME};
    engine::LogInfo("Default bot settings applied");
}

void OptionsReader::PrepareNewYearResources() {
    if (_gameData->discounts.isNewYear && !_gameData->NewYearHat)
        _gameData->NewYearHat = engine::Template::Find("Marrowgate/Other/SpecialObjects/Prefab/MrG_NY_cap");
}

// ---- section by section

Task<> OptionsReader::ProcessGameDataSection(JsonPrefs options, CancelToken) {
    if (!options.Contains(GameRules::KEY)) {
        GameRules::ReportMissing();
        co_return;
    }
    GameRules read = co_await OnWorker([rules = _gameData->rules, section = Inside(options, GameRules::KEY)]() mutable {
        rules.ReadEssentials(section);
        rules.ReadImmortality(section);
        rules.ReadGameModes(section);
        return rules;
    });
    _gameData->rules = std::move(read);
}

Task<> OptionsReader::ProcessBotSettingsSection(JsonPrefs options, CancelToken) {
    _botConsumableSettings->LoadBotSettings(options.Value(BotRules::KEY));
    if (!options.Contains(BotRules::KEY)) {
        engine::LogWarning("BotSettings section not found in server data, using default values");
        co_return SetDefaultBotSettings();
    }
    try {
        const BotRules bots = co_await ReadOnWorker(BotRules(), Inside(options, BotRules::KEY));
        _gameData->bots = bots;
        engine::LogLine(engine::Format("BotSettings loaded successfully: isBotsEnabled={0}, botLifetime={1}",
                                       bots.isBotsEnabled, bots.botLifetime));
    } catch (const std::exception& failure) {
        engine::LogError("Error processing BotSettings: {}", failure.what());
        SetDefaultBotSettings();
    }
}

Task<> OptionsReader::ProcessVehicleDataSection(JsonPrefs options, CancelToken) {
    if (!HasMandatory(options, "TanksData")) co_return;
    const Json tanksData = _gameData->vehiclesDataStorage = options.ValueObjectDict("TanksData");
    TakeConsumables(co_await OnWorker([tanksData] { return ConsumableCatalog::LoadConsumableInfos(tanksData); }));
}

Task<> OptionsReader::ProcessSocialSettingsSection(JsonPrefs options, CancelToken) {
    if (HasSocialSettings(options))
        _gameData->social = co_await ReadOnWorker(_gameData->social, Inside(options, "SocialSettings"));
}

Task<> OptionsReader::ProcessBonusDataSection(JsonPrefs options, CancelToken) {
    _gameData->bonuses = co_await ReadOnWorker(_gameData->bonuses, Inside(options, "BonusesData"));
}

Task<> OptionsReader::ProcessShopDataSection(JsonPrefs options, CancelToken) {
    _gameData->DonateCatalogStorage = options.ValueObjectList("DonateCatalog");
    _gameData->productCatalog = co_await OnWorker([options] { return ReadProductCatalog(options); });
    _bankData->Init(_gameData->productCatalog);
}

Task<> OptionsReader::ProcessSpecialOffersSection(JsonPrefs options, CancelToken) {
    if (!options.Contains("DiscountOfferItems")) co_return;
    _gameData->discounts = co_await ReadOnWorker(DiscountOptions(), Inside(options, "DiscountOfferItems"));
    PrepareNewYearResources();
}

Task<> OptionsReader::ProcessAdsSettingsSection(JsonPrefs options, CancelToken) { co_return ReadAdsServices(options); }
