#pragma once
#include <string>

namespace Novaru::Global::Messages {

/// The hangar shows another page.
struct PageChangedMessage {
    std::string PreviousPageName;
    std::string ActivePageName;
};

/// The message box was shown or hidden.
struct MessageBoxChangeVisibilityMessage {
    bool IsActive;
};

/// Requests that an open context menu close.
struct HideContextMenuMessage {};

/// The part of the screen in which the showcase takes touches has changed.
struct TouchableAreaChangedMessage {};

/// The list of maps was shown or hidden.
struct MapSelectionAppearedMessage {
    bool IsMapSelectionAppeared;
};

}  // namespace Novaru::Global::Messages
