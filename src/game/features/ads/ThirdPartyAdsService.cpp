#include "game/features/ads/ThirdPartyAdsService.h"

#include "game/common/data/JsonConversion.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"

using Novaru::Global::Messages::RewardedAdsStartedMessage;

ThirdPartyAdsService::AdsSettings ThirdPartyAdsService::AdsSettings::Parse(const engine::Json& settings) {
    using enum AdsShowingMode;
    AdsSettings parsed;
    for (const auto& [key, mode] : {std::pair("beforeBattle", BeforeBattle), std::pair("afterBattle", AfterBattle),
                                    std::pair("onQuit", OnQuit)}) {
        const engine::Json& value = settings[key];
        bool isAllowed = false;
        if (!value.IsNull() && !ConvertJson(value, isAllowed))
            throw std::runtime_error(fmt::format("\"{}\" is {}, and no flag", key, KindNameOf(value)));
        if (isAllowed) parsed.ShowingMode = parsed.ShowingMode | mode;
    }
    return parsed;
}

void ThirdPartyAdsService::ShowRewardedVideo(AdsRewardType type) {
    _messageBrokerGlobal->Publish(RewardedAdsStartedMessage{int(type), int(AdsStatus::Started)});
}

void ThirdPartyAdsService::Setup(const AdsSettings& settings) {
    _settings = settings;
    _closingCallback = {};
}
