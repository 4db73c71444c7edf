#pragma once
#include "game/common/data/JsonPrefs.h"

// Each `Read` expects a reader positioned inside the section.

/// Rewards, groups and pictures of the social networks: the options' "SocialSettings".
struct SocialOptions {
    void Read(const JsonPrefs& section);

    engine::Json socialPrices = engine::Json::Object();
    engine::Json socialGroups = engine::Json::Object();
    bool showAuthorizationServices = true;
    engine::Json vkImagesAchievements = engine::Json::Object();
    engine::Json vkImagesLevels = engine::Json::Array();
};

/// The running sale: the options' "DiscountOfferItems". A list that the section lacks is null.
struct DiscountOptions {
    void Read(const JsonPrefs& section);

    std::int64_t offersEndTime = 0;
    engine::Json bankOffersList = engine::Json::Array();
    engine::Json vehicleOffersList = engine::Json::Array();
    engine::Json decalOffersList = engine::Json::Array();
    engine::Json patternOffersList = engine::Json::Array();
    engine::Json vipsOffersList = engine::Json::Array();
    bool isBlackFriday = false;
    bool isNewYear = false;
};

/// Who may write, complain and ban: the options' "Chat".
struct ChatOptions {
    static constexpr int BATTLE_CHAT_PANEL_ITEMS_MAX_COUNT = 3;
    static constexpr float BATTLE_CHAT_PANEL_ITEM_LIVE_TIME = 10;
    static constexpr float BATTLE_CHAT_MESSAGE_SEND_INTERVAL = 15;

    void Read(const JsonPrefs& section);

    int chatMinAccessLevel = 3;
    int chatMinComplainLevel = 9;
    bool chatIsComplaintsEnabled = true;
    int chatModeratorAvailableBanTime = 3600;
};

/// The game's account with the push service: the options' "PushwooshSettings".
struct PushOptions {
    void Read(const JsonPrefs& section);

    std::string pushwooshAppCode;
    std::string pushwooshFCMSenderId;
    std::string pushwooshApiToken;
};
