#include "game/state/network/requests/RequestContent.h"

#include "engine/data/Json.h"

namespace Novaru::Core::Network::ServerSystem {

IRequestContent& IRequestContent::AddField(std::string name, int number) {
    return AddField(std::move(name), std::to_string(number));
}

IRequestContent& IRequestContent::AddJsonField(std::string name, const engine::Json& value) {
    return AddField(std::move(name), value.ToText());
}

IRequestContent& HttpRequestContent::AddField(std::string name, std::string text) {
    WebForm::AddField(std::move(name), std::move(text));
    return *this;
}

IRequestContent& EngineWebRequestContent::AddField(std::string name, std::string text) {
    _data.AddField(std::move(name), std::move(text));
    return *this;
}

}  // namespace Novaru::Core::Network::ServerSystem
