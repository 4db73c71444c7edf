/*
 * Shows a product with its price and either a pay button or a closed notice, then passes on the
 * player's choice.
 */
#include "platform/store/StoreSheet.h"

#include "engine/interface/TextMesh.h"

using platform::StoreSheet;

COMPONENT(StoreSheet, _lblProduct, _lblPrice, _btnStorePay, _lblStoreClosed, OnPay, OnCancel);

void StoreSheet::Show(std::string product, std::string price, bool isStoreOpen, engine::Callback<bool> onAnswer) {
    Instance = &Open<StoreSheet>("Common/StoreSheet");
    Instance->_lblProduct->SetText(std::move(product));
    Instance->_lblPrice->SetText(std::move(price));
    Instance->_btnStorePay->SetActive(isStoreOpen);
    Instance->_lblStoreClosed->SetActive(!isStoreOpen);
    Instance->_onAnswer = std::move(onAnswer);
}

void StoreSheet::Close(bool pays) {
    // The callback is moved out and Instance reset before it runs, so that it can open another
    // sheet without this call clearing the new Instance.
    const engine::Callback<bool> onAnswer = std::exchange(_onAnswer, {});
    Instance = {};
    Owner().Destroy();
    onAnswer(pays);
}
