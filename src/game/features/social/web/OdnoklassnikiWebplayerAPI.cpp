/*
 * Passes calls from the game to the script functions of OK's page and receives what the page
 * reports back. Outgoing calls are static, need no component and return no answer. Answers arrive
 * later at the receivers registered on waking; the ones here just log their text, and a derived
 * class overrides the virtual ones to act on it.
 */
#include "game/features/social/web/OdnoklassnikiWebplayerAPI.h"

using engine::Json;
using engine::On;

COMPONENT(OdnoklassnikiWebplayerAPI);

// The receivers are bound through member pointers, so for the virtual ones the page reaches the
// override of the derived class. An override of this method has to call it, or the page finds none
// of these four names.
void OdnoklassnikiWebplayerAPI::OnWake() {
    using Self = OdnoklassnikiWebplayerAPI;
    WebSocialService::OnWake();
    Expose("APIMethodCallback", On<&Self::APIMethodCallback>(this));
    Expose("JSMethodCallback", On<&Self::JSMethodCallback>(this));
    Expose("GetUrlVarsCallback", On<&Self::GetUrlVarsCallback>(this));
    Expose("PublishCallback", On<&Self::PublishCallback>(this));
}

// Nothing is awaited here: the page is told which object and method to answer, so a caller must
// have exposed that method beforehand.
void OdnoklassnikiWebplayerAPI::CallApiMethod(const Parameters& parameters, const std::string& gameObject,
                                              const std::string& callback) {
    WebTools::Call("OKAPIWrapper.game_api_call", {StringDictionaryToJSON(parameters), gameObject, callback});
}

void OdnoklassnikiWebplayerAPI::JSshowInvite(const std::string& text, const std::string& parameters,
                                             const std::string& selectedUids) {
    WebTools::Call("FAPI.UI.showInvite", {text, parameters, selectedUids});
}

void OdnoklassnikiWebplayerAPI::JSshowNotification(const std::string& text, const std::string& parameters,
                                                   const std::string& selectedUids) {
    WebTools::Call("FAPI.UI.showNotification", {text, parameters, selectedUids});
}

void OdnoklassnikiWebplayerAPI::JSshowPayment(const std::string& name, const std::string& description,
                                              const std::string& code, int price, const Json& options,
                                              const Json& attributes, const std::string& currency,
                                              const std::string& callback) {
    WebTools::Call("FAPI.UI.showPayment", {name, description, code, price, options, attributes, currency, callback});
}

void OdnoklassnikiWebplayerAPI::JSshowPermissions(const std::vector<std::string>& permissions) {
    // The whole list travels as one argument, a JSON array in text form.
    WebTools::Call("FAPI.UI.showPermissions", {Json::ArrayOf(permissions).ToText()});
}

void OdnoklassnikiWebplayerAPI::Publish(const std::string& description, const std::string& message,
                                        const std::string& jsonAttachment, const std::string& jsonActionLinks) {
    WebTools::Call("publish", {description, message, jsonAttachment, jsonActionLinks});
}

std::string OdnoklassnikiWebplayerAPI::StringDictionaryToJSON(const Parameters& parameters) {
    // Each value stays a JSON string, even a numeric one: count = 3 becomes {"count":"3"}. No
    // parameters give an empty object, not empty text.
    Json object = Json::Object();
    for (const auto& [name, value] : parameters) object.Set(name, value);
    return object.ToText();
}
