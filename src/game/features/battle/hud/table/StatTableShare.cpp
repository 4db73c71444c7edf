#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/sound/BattleSoundManager.h"
#include "game/features/social/ScreenshotSharing.h"

/// Posts a picture of the final score table. Its button shows only to a player who has a social network.
class StatTableShare : public engine::Component {
protected:
    void OnEnabled() override { _shareButton->Owner().SetActive(SocialSettings::IsLoggedIn()); }

private:
    void OnShareButtonPress() {
        if (_shareButton->IsPosting()) return;
        BattleSoundManager::PlayClick();
        Novaru::Core::Analysis::Log::Warning(this, "Share button pressed");
        _shareButton->Share(Localizer::Instance->GetText("textBattleRatingPost"));
    }

    engine::Ref<ScreenshotSharing> _shareButton;
};

COMPONENT(StatTableShare, _shareButton, OnShareButtonPress);
