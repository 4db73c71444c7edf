#pragma once
#include "engine/Engine.h"

namespace ui {
class TextMesh;
}

namespace platform {

/// The stand-in store's payment sheet. It lies over every scene, and goes with the player's answer.
class StoreSheet : public engine::Component {
public:
    /// None while no sheet is shown.
    static inline engine::Ref<StoreSheet> Instance;

    /// A closed store offers only Cancel. The callback hears whether the player pays.
    static void Show(std::string product, std::string price, bool isStoreOpen, engine::Callback<bool> onAnswer);

protected:
    void OnFrame() override;

private:
    void OnPay() { Close(true); }
    void OnCancel() { Close(false); }
    engine::Flow CancelAfterThisFrame();
    void Close(bool pays);

    engine::Ref<ui::TextMesh> _lblProduct, _lblPrice;
    engine::Ref<engine::SceneObject> _btnStorePay, _lblStoreClosed;
    engine::Callback<bool> _onAnswer;
};

}  // namespace platform
