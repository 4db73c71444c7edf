#include "backend/Fault.h"

#include "backend/Call.h"

namespace backend {

using engine::Json;

Fault Fault::Delay(double seconds) { return {.delay = seconds}; }

Fault Fault::Drop() { return {.dropsConnection = true}; }

Fault Fault::MisSign() { return {.signsWrongly = true}; }

Fault Fault::Ban(std::string message) {
    Json answer = Refusal(Error::PLAYER_BANNED, message).Answer();
    answer.Set("playerId", 1);
    return Answer(answer.ToText());
}

Fault Fault::Deploy() {
    Fault fault = Refuse(Error::INTERNAL_SERVER_DEPLOYING, "Deploying");
    fault.headers.Set("X-Deploying", "1");
    return fault;
}

Fault Fault::Refuse(Error code, std::string message) { return Answer(Refusal(code, message).Answer().ToText()); }

Fault Fault::Status(int httpStatus, std::string body) { return {.httpStatus = httpStatus, .body = std::move(body)}; }

Fault Fault::Answer(std::string body) { return {.body = std::move(body)}; }

Fault Fault::Amend(std::string_view jsonObject) { return {.amendment = Json::Parse(jsonObject)}; }

Fault Fault::Times(int count) const {
    Fault fault = *this;
    fault.times = count;
    return fault;
}

}  // namespace backend
