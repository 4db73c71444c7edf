#pragma once
#include "engine/Engine.h"

/// The window that asks a new player for a name.
class EnterNickName {
public:
    static inline engine::Ref<EnterNickName> Instance;

    /// It appears only at its step of the tutorial, and until a name is entered or refused.
    virtual void PopUpNicknameWindow() = 0;

protected:
    ~EnterNickName() = default;
};
