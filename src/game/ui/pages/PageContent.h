#pragma once
#include "engine/Engine.h"

/// The base of what a page of the pager shows, such as a shop: `OnOpened` and `OnClosed` are called when the player
/// opens and closes the page. The page must list its object and be `awakeOnLoad`.
class PageContent : public engine::Component {
public:
    bool IsOpen() const { return _isOpen; }

protected:
    /// Subscriptions made here with `WhileEnabled` end when the page closes.
    virtual void OnOpened() = 0;
    /// Not called when the scene ends with the page open, since other objects may already be destroyed.
    virtual void OnClosed() {}
    /// Called by an `OnOpened` that has nothing to show, so that `OnClosed` is not called.
    void StayClosed() { _isOpen = false; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool _isOpen = false;
};
