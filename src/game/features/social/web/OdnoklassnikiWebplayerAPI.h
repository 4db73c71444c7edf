#pragma once
#include "game/features/social/web/WebSocialService.h"
#include "game/features/social/web/WebTools.h"

/// The functions of OK's page and its script interface "FAPI", and the page's answers to them.
class OdnoklassnikiWebplayerAPI : public WebSocialService {
public:
    using Parameters = engine::OrderedMap<std::string, std::string>;

    /// Calls the method of OK's API that the parameters name; the page answers to the object's method `callback`.
    static void CallApiMethod(const Parameters& parameters, const std::string& gameObject, const std::string& callback);
    static void JSgetPageInfo() { WebTools::Call("FAPI.UI.getPageInfo"); }
    static void JSscrollToTop() { WebTools::Call("FAPI.UI.scrollToTop"); }
    static void JSsetWindowSize(int width, int height) { WebTools::Call("FAPI.UI.setWindowSize", {width, height}); }
    static void JSshowInvite(const std::string& text, const std::string& parameters, const std::string& selectedUids);
    static void JSshowNotification(const std::string& text, const std::string& parameters,
                                   const std::string& selectedUids);
    /// The options and the attributes are texts, or null.
    static void JSshowPayment(const std::string& name, const std::string& description, const std::string& code,
                              int price, const engine::Json& options, const engine::Json& attributes,
                              const std::string& currency, const std::string& callback);
    static void JSshowPermissions(const std::vector<std::string>& permissions);
    static void GetUrlVars() { WebTools::Call("getUrlVars"); }
    static void Publish(const std::string& description, const std::string& message, const std::string& jsonAttachment,
                        const std::string& jsonActionLinks);
    static std::string StringDictionaryToJSON(const Parameters& parameters);

protected:
    void OnWake() override;

    virtual void APIMethodCallback(const std::string& param) { LogToConsole("API method: " + param); }
    virtual void JSMethodCallback(const std::string& param) { LogToConsole("Page script method: " + param); }
    void GetUrlVarsCallback(const std::string& param) { LogToConsole("Address variables: " + param); }
    void PublishCallback(const std::string& param) { LogToConsole("Publish: " + param); }
};
