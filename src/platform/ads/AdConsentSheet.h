#pragma once
#include "platform/ModalSheet.h"

namespace platform {

/// Asks the player whether advertisements may be chosen to suit him. The Back key refuses.
class AdConsentSheet : public ModalSheet {
public:
    /// Replaces an older question, which is then never answered.
    static void Show(engine::Callback<bool> onAnswer);

private:
    void OnBack() override { OnRefuse(); }
    void OnRefuse() { Close(false); }
    void OnAllow() { Close(true); }
    void Close(bool hasConsent);

    static inline engine::Ref<AdConsentSheet> _current;
    engine::Callback<bool> _onAnswer;
};

}  // namespace platform
