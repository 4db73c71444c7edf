/*
 * Writes the two teams' scores from BattleStanding into two sets of labels. The own unit's
 * appearance shows the module in a team mode and hides it in any other; after that each score
 * message has the labels written again. The message serves only as a signal, since Refresh takes
 * no argument and reads both scores itself.
 */
#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/common/math/HelpTools.h"
#include "game/features/battle/hud/InterfaceModuleBase.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/report/BattleStanding.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"

using engine::On;

/// The two teams' scores.
class Module_TeamCount : public InterfaceModuleBase {
protected:
    /// It subscribes here, since the root hides it before its first frame.
    void OnWake() override {
        InterfaceModuleBase::OnWake();
        if (!_profileInfo->IsBattleTutorialCompleted()) return;
        Dispatcher::Subscribe(EventId::MainTankAppeared, On<&Module_TeamCount::OnMainTankAppeared>(this));
        _messageBrokerGlobal->Receive<Novaru::Global::Messages::TeamScoreChangedMessage>().Subscribe(
            On<&Module_TeamCount::Refresh>(this));
        // In any other mode OnMainTankAppeared hides the module, so the table's changes aren't
        // listened to.
        if (_hideIfStatTableAppears && _projectData->IsTeamMode())
            Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, On<&Module_TeamCount::GiveWayToWindow>(this));
    }

private:
    // Fills the labels at once, as they would otherwise keep their initial text until the first
    // score message.
    void OnMainTankAppeared() {
        SetActive(_projectData->IsTeamMode());
        Refresh();
    }

    void Refresh() {
        HelpTools::SetTextToAllLabelsInCollection(_ourTeamCountLabels,
                                                  engine::ToText(*BattleStanding::FriendTeamScore));
        HelpTools::SetTextToAllLabelsInCollection(_enemyTeamCountLabels,
                                                  engine::ToText(*BattleStanding::EnemyTeamScore));
    }

    std::vector<engine::Ref<ui::TextMesh>> _ourTeamCountLabels, _enemyTeamCountLabels;
    bool _hideIfStatTableAppears = false;
};

COMPONENT(Module_TeamCount, _ourTeamCountLabels, _enemyTeamCountLabels, _hideIfStatTableAppears);
