#pragma once
#include "engine/Engine.h"

/// Tells the player that the preferences file was damaged, and whether its backup has saved his account.
class DamagedPreferencesNotice : public engine::Component {
protected:
    void OnStart() override;

private:
    engine::Flow Tell(std::string text);

    engine::Inject<engine::Preferences> _preferences;
};
