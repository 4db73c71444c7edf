#pragma once
#include "game/features/hangar/shops/boxes/HangarBuyingBox.h"

class ProgressBar;
namespace Novaru::Exchange {
class IMessageBrokerHangar;
}

/// The box of a module that is being delivered: its progress, and the buttons that finish the delivery at once, for
/// gold or for a video.
class HangarDeliverBox : public HangarBuyingBox {
public:
    float Progress() const { return _progress; }
    void SetProgress(float progress);
    /// A negative time keeps the last text.
    void SetRemain(std::int64_t seconds);
    /// Shows or hides the button that finishes the delivery for watching a video.
    void SetActiveBtnDeliverFree(bool isActive);

private:
    void OnDeliverFreeClick();

    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Ref<ProgressBar> _progressBar;
    engine::Ref<ui::TextMesh> _lblTimeRemain;
    engine::OptionalRef<engine::SceneObject> _btnDeliverFree;
    float _progress = 0;
};
