#pragma once
#include "engine/Engine.h"

/// The bank's tab of kits. It sits on the bank's object, which calls it while it builds its rows.
class BankKitsTab : public engine::Component {
public:
    virtual void RecreateKitsIfNeeded() = 0;
    virtual void UpdateKitsTabStateAndButton() = 0;
    virtual void OnBankInitialized() = 0;
};
