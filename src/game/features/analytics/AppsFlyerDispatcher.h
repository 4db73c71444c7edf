/*
 * Declares a component that turns broker messages and Dispatcher events into calls to the
 * attribution service, with a private handler for each kind that needs values or a condition.
 */
#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class ProfileInfo;
namespace Novaru::Global::Messages {
// Declarations are enough here, as the handlers take these messages by reference.
struct ChangeNick;
struct StarterKitBoughtMessage;
struct UnitBoughtMessage;
}  // namespace Novaru::Global::Messages

/// Reports the player's progress in the hangar and in battles to the attribution service.
class AppsFlyerDispatcher : public engine::Component {
protected:
    void OnInjected() override;
    void OnWake() override;

private:
    void OnNicknameChanged(const Novaru::Global::Messages::ChangeNick& message);
    void OnWentToBattle();
    void OnUnitBought(const Novaru::Global::Messages::UnitBoughtMessage& message);
    void OnLevelChanged();
    void OnKitBought(const Novaru::Global::Messages::StarterKitBoughtMessage& message);

    // The battle handlers get enumeration values as integers, since that is how the Dispatcher
    // passes them.
    void OnTutorialCompleted(int tutorial);
    void OnLessonAccomplished(int lesson);
    void OnPlayerFled();
    void OnBattleEnd(int cause);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
};
