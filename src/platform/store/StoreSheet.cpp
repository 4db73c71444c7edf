#include "platform/store/StoreSheet.h"

#include "engine/input/Input.h"
#include "engine/interface/TextMesh.h"

using platform::StoreSheet;

COMPONENT(StoreSheet, _lblProduct, _lblPrice, _btnStorePay, _lblStoreClosed, OnPay, OnCancel);

void StoreSheet::Show(std::string product, std::string price, bool isStoreOpen, engine::Callback<bool> onAnswer) {
    Instance =
        engine::Template("Common/StoreSheet").CopyTo(engine::Runtime::Current().services.Root()).Get<StoreSheet>();
    Instance->_lblProduct->SetText(std::move(product));
    Instance->_lblPrice->SetText(std::move(price));
    Instance->_btnStorePay->SetActive(isStoreOpen);
    Instance->_lblStoreClosed->SetActive(!isStoreOpen);
    Instance->_onAnswer = std::move(onAnswer);
}

void StoreSheet::OnFrame() {
    if (engine::Input::Current().Player().GetButtonDown("Back")) CancelAfterThisFrame();
}

/// The pages below leave the Back key alone only while the sheet is there.
engine::Flow StoreSheet::CancelAfterThisFrame() {
    co_await engine::EndOfFrame();
    OnCancel();
}

void StoreSheet::Close(bool pays) {
    const engine::Callback<bool> onAnswer = std::exchange(_onAnswer, {});
    Instance = {};
    Owner().Destroy();
    onAnswer(pays);
}
