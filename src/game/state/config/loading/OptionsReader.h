#pragma once
#include "engine/Engine.h"
#include "game/common/data/JsonPrefs.h"
#include "game/state/network/Services.h"

class BankData;
class GameData;
class IAdsOptionsReceiver;
class IBotOptionsReceiver;
class IMatchmakerOptionsReceiver;
struct ConsumableCatalog;
namespace NV {
class IMailRuData;
}

/// Fills GameData from the options, and passes some on to other services. Its readers are positioned at "options".
class OptionsReader : public engine::Service {
public:
    /// Reads all sections in one pass. False at the first mandatory one that is missing; malformed content throws.
    bool LoadServerOptions(const JsonPrefs& options);

    // One section each, so that a broken one leaves the others usable. They read on a worker and assign afterwards.
    engine::Task<> ProcessGameDataSection(JsonPrefs options, engine::CancelToken token);
    engine::Task<> ProcessBotSettingsSection(JsonPrefs options, engine::CancelToken token);
    engine::Task<> ProcessVehicleDataSection(JsonPrefs options, engine::CancelToken token);
    engine::Task<> ProcessSocialSettingsSection(JsonPrefs options, engine::CancelToken token);
    engine::Task<> ProcessBonusDataSection(JsonPrefs options, engine::CancelToken token);
    engine::Task<> ProcessShopDataSection(JsonPrefs options, engine::CancelToken token);
    engine::Task<> ProcessSpecialOffersSection(JsonPrefs options, engine::CancelToken token);
    engine::Task<> ProcessAdsSettingsSection(JsonPrefs options, engine::CancelToken token);

private:
    // The steps of the one pass. False: a mandatory section is missing.
    bool ReadGameRules(const JsonPrefs& options);
    bool ReadHangarAndBank(const JsonPrefs& options);
    bool ReadUnitsAndBots(const JsonPrefs& options);
    bool ReadMatchmaking(const JsonPrefs& options);
    bool ReadCommunity(const JsonPrefs& options);
    bool ReadServices(const JsonPrefs& options);

    void ReadVipRenewal(const JsonPrefs& options);
    void ReadDailyBonus(const JsonPrefs& options);
    void ReadAdsServices(const JsonPrefs& options);
    void ReadGameOffers(const JsonPrefs& options);
    void ReadRealtimeSettings(const JsonPrefs& options);
    void LoadSpecialCountries(const engine::Json& list);
    void TakeConsumables(std::optional<ConsumableCatalog> catalog);
    void SetDefaultBotSettings();
    void PrepareNewYearResources();

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<realtime::Client> _realtimeClient;
    engine::Inject<IMatchmakerOptionsReceiver> _matchMaker;
    engine::Inject<IBotOptionsReceiver> _botConsumableSettings;
    engine::Inject<BankData> _bankData;
    engine::Inject<IAdsOptionsReceiver> _adsManager;
    engine::InjectIfBound<NV::IMailRuData> _mailRuData;
};
