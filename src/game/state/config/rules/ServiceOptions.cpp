/*
 * Copies the social, sale, chat and push sections into their structs, one Read for each. A missing
 * key is handled in different ways: a current value passed as the fallback survives, a sale list
 * becomes null, and a push value stays as it was with a log entry.
 */
#include "game/state/config/rules/ServiceOptions.h"

#include "engine/core/Log.h"

void SocialOptions::Read(const JsonPrefs& section) {
    socialPrices = section.ValueObjectDict("prices");
    socialGroups = section.ValueObjectDict("groups");
    showAuthorizationServices = section.ValueBool("showAuthorization", showAuthorizationServices);
    vkImagesAchievements = section.ValueObjectDict("vkImages/achievements");
    vkImagesLevels = section.ValueObjectList("vkImages/levels");
}

void DiscountOptions::Read(const JsonPrefs& section) {
    // Null tells a list that was not sent from one that was sent empty, and it also drops the list
    // of an earlier sale.
    const auto listOrNull = [&](std::string_view key) {
        return section.Contains(key) ? section.ValueObjectList(key) : nullptr;
    };
    offersEndTime = section.ValueLong("endTime");
    bankOffersList = listOrNull("BankOffers");
    vehicleOffersList = listOrNull("TankOffers");
    decalOffersList = listOrNull("DecalOffers");
    patternOffersList = listOrNull("PatternOffers");
    vipsOffersList = listOrNull("VIPOffers");
    isBlackFriday = section.ValueBool("isBlackFriday");
    isNewYear = section.ValueBool("isNewYear");
}

void ChatOptions::Read(const JsonPrefs& section) {
    chatMinAccessLevel = section.ValueInt("minAccessLevel", chatMinAccessLevel);
    chatMinComplainLevel = section.ValueInt("minComplainLevel", chatMinComplainLevel);
    chatIsComplaintsEnabled = section.ValueBool("isComplaintsEnabled", chatIsComplaintsEnabled);
    chatModeratorAvailableBanTime = section.ValueInt("moderatorAvailableBanTime", chatModeratorAvailableBanTime);
}

void PushOptions::Read(const JsonPrefs& section) {
    const auto read = [&](std::string& value, std::string_view key) {
        // Guards the assignment so that a missing key keeps the value of an earlier load instead
        // of overwriting it.
        if (section.Contains(key)) value = section.ValueString(key);
        else engine::LogInfo("Pushwoosh: There is no \"{}\" section in option from server!", key);
    };
    read(pushwooshAppCode, "appCode");
    read(pushwooshFCMSenderId, "gcmId");
    read(pushwooshApiToken, "authToken");
}
