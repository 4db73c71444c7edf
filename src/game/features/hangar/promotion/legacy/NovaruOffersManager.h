#pragma once

#include <string>
#include <string_view>

#include "game/features/hangar/promotion/OffersManagerBase.h"

/// The older manager of rewarded installs, which no hangar holds. It looks for a clicked game without end.
class NovaruOffersManager : public OffersManagerBase {
public:
    static inline engine::Ref<NovaruOffersManager> Instance;

    static const ButtonTable& Buttons() { return Instance->_buttons; }
    /// Both report to the server; the callback hears whether it has accepted.
    static void OfferClick(const std::string& game, const engine::Callback<bool>& onResult);
    static void OfferInstalled(const std::string& game, const engine::Callback<bool>& onResult);

protected:
    void OnWake() override { Instance = this; }
    void OnStart() override;
    OfferButtonBase* CreateButton(const OfferButtonBase::Offer& offer) override;
    void OnOfferClicked(engine::Ref<OfferButtonBase> button) override;
    void OnQueued(const std::string& game) override;
    engine::Flow Check() override;

private:
    void Report(std::string_view route, const std::string& game, const engine::Callback<bool>& onResult);
    /// Checks the first game of the queue, and gives the seconds to wait before the next step.
    engine::Task<double> Step();
};
