#pragma once

namespace realtime {

struct MessageInfo;

/// A component on the root of a network-made object. It is called on every client once the object has woken.
class InstantiateCallback {
public:
    virtual void OnNetworkInstantiate(const MessageInfo& info) = 0;

protected:
    ~InstantiateCallback() = default;
};

}  // namespace realtime
