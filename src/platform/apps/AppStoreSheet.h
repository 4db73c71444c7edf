#pragma once

#include <string>
#include <string_view>

#include "platform/ModalSheet.h"

namespace ui {
class TextMesh;
}

namespace platform {
/// The window of the stand-in app store. It names a package, and pretends to install it.
class AppStoreSheet : public ModalSheet {
public:
    /// None while no sheet is shown.
    static inline engine::Ref<AppStoreSheet> Instance;

    /// Whether it is a "market:" or an "amzn:" address.
    static bool IsStoreAddress(std::string_view address);
    /// Shows the page of the package that a store address names.
    static void ShowPage(std::string_view address);
    /// Says that an installed package would start now.
    static void ShowStart(std::string packageName);

private:
    static void Show(std::string packageName, bool isStart);
    void OnInstall();
    void OnBack() override { Close(); }
    void Close();

    engine::Ref<ui::TextMesh> _lblPackage;
    engine::Ref<engine::SceneObject> _btnInstallApp, _lblAppsUnavailable, _lblAppStarted, _lblAppInstalled;
};
}  // namespace platform
