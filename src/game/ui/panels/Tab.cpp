/*
 * Clones a template tab beside it, gives the clone its key and name, and refreshes a tab's labels
 * on each language change.
 */
#include "game/ui/panels/Tab.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"

COMPONENT(Tab, _labels);

using Novaru::Global::Messages::OnLanguageChangeMessage;

void Tab::OnInjected() {
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(engine::On<&Tab::UpdateLabels>(this));
}

Tab& Tab::Copy(const TabKey& key, const engine::SceneObject& model) {
    engine::Ref<Tab> tab;
    model.CopyTo(*model.Parent(), [&](engine::SceneObject& copy) {
        tab = copy.Get<Tab>();
        tab->SetRoom(key);
        copy.SetName(std::string(key.Name()));
        copy.SetActive(true);
    });
    // Runs after the key is set, so an override can choose its labels by `Room()`.
    tab->UpdateLabels();
    return *tab;
}
