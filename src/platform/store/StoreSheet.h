#pragma once
#include "platform/ModalSheet.h"

namespace ui {
class TextMesh;
}

namespace platform {

/// The stand-in store's payment sheet. It closes with the player's answer.
class StoreSheet : public ModalSheet {
public:
    /// None while no sheet is shown.
    static inline engine::Ref<StoreSheet> Instance;

    /// A closed store offers only Cancel. The callback gets true if the player pays.
    static void Show(std::string product, std::string price, bool isStoreOpen, engine::Callback<bool> onAnswer);

private:
    void OnBack() override { OnCancel(); }
    void OnPay() { Close(true); }
    void OnCancel() { Close(false); }
    void Close(bool pays);

    engine::Ref<ui::TextMesh> _lblProduct, _lblPrice;
    engine::Ref<engine::SceneObject> _btnStorePay, _lblStoreClosed;
    engine::Callback<bool> _onAnswer;
};

}  // namespace platform
