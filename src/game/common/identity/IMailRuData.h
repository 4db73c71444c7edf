#pragma once
#include <string>

class JsonPrefs;

namespace NV {

/// The player's identity on the Mail.ru games service; bound only where the game runs there.
class IMailRuData {
public:
    virtual std::string UserID() const = 0;
    /// For one use.
    virtual std::string Token() const = 0;
    /// A culture's name, as "ru-RU"; empty when it is not known.
    virtual std::string Locale() const = 0;
    virtual std::string Currency() const = 0;
    /// The reader stands inside the options' group "MailruGC".
    virtual void SetCyclicVariables(JsonPrefs& options) = 0;

protected:
    ~IMailRuData() = default;
};

}  // namespace NV
