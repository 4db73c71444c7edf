/*
 * Fills the inherited panel for the link suggestion page: with login buttons, or with the user's
 * items if a network is already logged in.
 */
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/socials/SocialItemsPanel.h"
#include "game/ui/pages/GUIPager.h"

/// The page "LinkSuggestion": invites the player to link a network, or to skip that.
class LinkSuggestion : public SocialItemsPanel {
public:
    void Initialize() override;

protected:
    void OnWake() override;

private:
    void Skip() const { GUIPager::ToMainMenu(); }
    void OnBtnOpenGameAccountPageClick() const {
        GUIPager::SetActivePage("GameAccount", {.ShowBlackAlphaLayer = true});
    }
};

COMPONENT(LinkSuggestion, Skip, OnBtnOpenGameAccountPageClick);

void LinkSuggestion::OnWake() {
    Novaru::Core::Analysis::Log::Error(fmt::format("m_messageBrokerGlobal == null:{0} => Clear after success", false));
    SocialItemsPanel::OnWake();
}

// The base class calls this on waking and after each login, logout or change of language, so the
// old items must go first. Align() comes last because it works on the items added before it.
void LinkSuggestion::Initialize() {
    DestroyOldItems();
    if (ISocialService* service = FindLoggedInService())
        CreateUserItems(*service, _spaceBetweenItems, _spaceBetweenItems);
    else CreateLoginItems(_spaceBetweenItems);
    Align();
}
