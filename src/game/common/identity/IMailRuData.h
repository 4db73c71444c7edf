#pragma once
#include <string>

class JsonPrefs;

namespace NV {

/// The player's identity on the Mail.ru games service; bound only where the game runs there.
class IMailRuData {
public:
    virtual std::string AppID() const = 0;
    virtual std::string UserName() const = 0;
    virtual std::string UserID() const = 0;
    /// A single-use login token.
    virtual std::string Token() const = 0;
    /// The player's culture name, such as "ru-RU"; empty if unknown.
    virtual std::string Locale() const = 0;
    virtual std::string Currency() const = 0;
    /// Thanks the player, and waits for the goods to arrive at the game server.
    virtual void OnSuccessPurchase() = 0;
    /// Reads the service's options; the reader must be positioned in the group "MailruGC".
    virtual void SetCyclicVariables(JsonPrefs& options) = 0;

protected:
    ~IMailRuData() = default;
};

}  // namespace NV
