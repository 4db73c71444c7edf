#include "platform/ads/AdConsentSheet.h"

using platform::AdConsentSheet;

COMPONENT(AdConsentSheet, OnAllow, OnRefuse);

void AdConsentSheet::Show(engine::Callback<bool> onAnswer) {
    if (!_current) _current = &Open<AdConsentSheet>("Common/AdConsentSheet");
    _current->_onAnswer = std::move(onAnswer);
}

void AdConsentSheet::Close(bool hasConsent) {
    _current = {};
    Owner().Destroy();
    std::exchange(_onAnswer, {})(hasConsent);
}
