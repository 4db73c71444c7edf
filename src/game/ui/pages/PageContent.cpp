#include "game/ui/pages/PageContent.h"

#include "game/ui/pages/GUIPager.h"

COMPONENT(PageContent);

void PageContent::OnEnabled() {
    _isOpen = GUIPager::HasInstance();  // before that, the pager only wakes the content
    if (_isOpen) OnOpened();
}

void PageContent::OnDisabled() {
    const bool isSceneEnding = Owner().IsActive();
    if (std::exchange(_isOpen, false) && !isSceneEnding) OnClosed();
}
