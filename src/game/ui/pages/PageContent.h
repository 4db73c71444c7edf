#pragma once
#include "engine/Engine.h"

/// The base of what a page of the pager shows, such as a shop: it is told when the player opens and closes the page.
/// Its object is one of the page's, which must be `awakeOnLoad`.
class PageContent : public engine::Component {
public:
    bool IsOpen() const { return _isOpen; }

protected:
    /// What it subscribes to here with `WhileEnabled` ends when the page closes.
    virtual void OnOpened() = 0;
    /// Does not come when the scene ends with the page open, since the rest of the scene may be gone.
    virtual void OnClosed() {}
    /// For an OnOpened that has nothing to show: OnClosed does not come then.
    void StayClosed() { _isOpen = false; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool _isOpen = false;
};
