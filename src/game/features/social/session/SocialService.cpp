#include "game/features/social/session/SocialService.h"

#include "game/ui/pages/GUIPager.h"

void SocialService::OpenSettingsSocialTab() {
    if (GUIPager::HasInstance()) GUIPager::SetActivePage("Socials", {.ShowBlackAlphaLayer = true});
}

std::optional<std::vector<std::string>> SocialService::GetFriendsAppUsersIds() const {
    return std::vector<std::string>();
}

std::optional<SocialPrice> SocialService::GetPriceById(const std::string& /*itemId*/) const {
    return SocialPrice{1, Novaru::Social::SocialCurrency::Dollar};
}

void SocialService::Post(std::string /*text*/, std::shared_ptr<const ui::Image> /*picture*/,
                         engine::Callback<bool> /*onResult*/) {
    OpenSettingsSocialTab();
}

void SocialService::PostAchievement(AchievementsIds::Id /*achievement*/, const std::string& /*text*/) {
    OpenSettingsSocialTab();
}
