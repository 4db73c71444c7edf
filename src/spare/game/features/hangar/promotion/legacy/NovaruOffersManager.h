#pragma once

#include <string>
#include <string_view>

#include "game/features/hangar/promotion/OffersManagerBase.h"

/// The older manager of rewarded installs, which no hangar scene contains. It checks for a clicked game until it is
/// installed.
class NovaruOffersManager : public OffersManagerBase {
public:
    static inline engine::Ref<NovaruOffersManager> Instance;

    static const ButtonTable& Buttons() { return Instance->_buttons; }
    /// Both send a report to the server, and return whether it was accepted.
    static engine::Task<bool> OfferClick(std::string game);
    static engine::Task<bool> OfferInstalled(std::string game);

protected:
    void OnWake() override { Instance = this; }
    void OnStart() override;
    OfferButtonBase* CreateButton(const OfferButtonBase::Offer& offer) override;
    engine::Flow OnOfferClicked(engine::Ref<OfferButtonBase> button) override;
    void OnQueued(const std::string& game) override;
    engine::Flow Check() override;

private:
    /// Checks the first game of the queue, and returns the seconds to wait before the next step.
    engine::Task<double> Step();
};
