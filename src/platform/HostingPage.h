#pragma once
#include "engine/Engine.h"

namespace platform {

/// The social network's web page around the game. Only a web build has one.
class HostingPage : public engine::Service {
public:
    using Method = engine::Callback<const std::string&>;

    static inline engine::Ref<HostingPage> Current;

    /// Calls a function of the page's script, such as "FAPI.UI.showInvite". Nothing comes back.
    virtual void Call(const std::string& function, const engine::Json::List& arguments) = 0;
    virtual void Evaluate(const std::string& script) = 0;
    /// The name of the network that the page belongs to.
    virtual std::string PlatformName() const = 0;
    /// The part of the page's address behind the question mark.
    virtual std::string UrlVars() const = 0;

    /// Lets the page call a method of a scene object. It can call no others.
    void Expose(const std::string& object, const std::string& method, const Method& receiver);
    /// Carries out a call from the page. A call of an unknown method is logged and dropped.
    void Deliver(const std::string& object, const std::string& method, const std::string& argument) const;

protected:
    void OnInjected() override { Current = this; }

private:
    std::map<std::pair<std::string, std::string>, Method> _methods;
};

}  // namespace platform
