/*
 * Plays a social network that notes requests and returns what the test has put into its fields. A
 * login and a post stay open until the test completes them: Login only counts, and FinishLogin
 * raises the success event, while Post keeps its callback in answerPost for the test to call.
 * Logout takes effect at once.
 */
#pragma once
#include "game/common/identity/SocialSettings.h"
#include "game/features/social/session/SocialService.h"

/// A social network whose user is "77". It notes what it is asked, and the test answers.
struct FakeNetwork : SocialService {
    using SocialPlatform = Novaru::Social::SocialPlatform;

    explicit FakeNetwork(SocialPlatform platform = SocialPlatform::Vkontakte) {
        _platform = platform;
        _isInitialized = true;
    }

    /// Becomes the current network without the events and the reload that a login brings.
    void BecomeCurrent() {
        // Set before the network is made current, so that code which looks at it during that call
        // finds it logged in.
        _isLoggedIn = true;
        SocialSettings::Instance->MakeCurrent(*this, _platform);
    }
    void FinishLogin() {
        // The flag comes before the event, so that listeners already see the user as logged in.
        _isLoggedIn = true;
        LoginSucceed.Raise(*this);
    }

    void Login() override { ++logins; }
    void Logout() override {
        _isLoggedIn = false;
        LogoutSucceed.Raise();
    }
    std::optional<::SocialNetworkInfo> SocialNetworkInfo() const override {
        return ::SocialNetworkInfo{_platform, std::string(engine::NameOf(_platform)), "linkPanelvk"};
    }
    std::string Uid() const override { return "77"; }
    std::optional<NV::Models::Player> Player() const override { return player; }
    AuthParams GetAuthParams() const override { return authParams; }
    // This is a list even when it is empty, whereas Player and AllSocialGroups give no value until
    // the test sets one.
    std::optional<std::vector<std::string>> GetFriendsAppUsersIds() const override { return friendIds; }
    std::optional<Groups> AllSocialGroups() const override { return groups; }
    void JoinGroup(const std::string& groupId) override { askedGroups.push_back(groupId); }
    void Post(std::string text, std::shared_ptr<const ui::Image> /*picture*/,
              engine::Callback<bool> onResult) override {
        posts.push_back(std::move(text));
        // Only the latest callback is kept: a second post replaces the first one's, though both
        // texts stay in posts.
        answerPost = onResult;
    }

    std::optional<NV::Models::Player> player;
    AuthParams authParams;
    std::optional<Groups> groups;
    std::vector<std::string> friendIds, askedGroups, posts;
    engine::Callback<bool> answerPost;
    int logins = 0;
};
