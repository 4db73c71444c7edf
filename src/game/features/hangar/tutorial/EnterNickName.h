#pragma once
#include "engine/Engine.h"

/// The window that asks a new player for a name.
class EnterNickName {
public:
    static inline engine::Ref<EnterNickName> Instance;

    /// Opens the window, but only at its tutorial step and until the player has entered or declined a name.
    virtual void PopUpNicknameWindow() = 0;

protected:
    ~EnterNickName() = default;
};
