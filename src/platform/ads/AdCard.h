#pragma once
#include "platform/ModalSheet.h"

namespace platform {

/// A card that is shown in place of an advertisement. It closes when its progress bar is full, or when the player
/// closes it.
class AdCard : public ModalSheet {
public:
    /// None while no card is shown.
    static inline engine::Ref<AdCard> Instance;

    /// The callback gets true if the bar was full.
    static void Show(bool hasReward, engine::Callback<bool> onClosed);

protected:
    void OnFrame() override;

private:
    void OnBack() override { OnClose(); }
    void OnClose() { Close(false); }
    void Close(bool isFull);

    engine::Ref<engine::SceneObject> _bar, _filler, _lblStandInAdReward;
    engine::Callback<bool> _onClosed;
    double _secondsShown = 0;
};

}  // namespace platform
