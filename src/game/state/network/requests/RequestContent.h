#pragma once
#include <string>

#include "engine/network/WebForm.h"

namespace engine {
class Json;
}

namespace Novaru::Core::Network::ServerSystem {

/// The form of a request: fields in the order added, a name added twice is sent twice.
class IRequestContent {
public:
    virtual ~IRequestContent() = default;

    virtual IRequestContent& AddField(std::string name, std::string text) = 0;
    IRequestContent& AddField(std::string name, int number);
    IRequestContent& AddJsonField(std::string name, const engine::Json& value);
};

/// The form as the HTTP client transport takes it: the list of fields itself.
class HttpRequestContent : public IRequestContent, public engine::WebForm {
public:
    using IRequestContent::AddField;
    IRequestContent& AddField(std::string name, std::string text) override;
};

/// The form as the transport over the engine's web requests takes it.
class EngineWebRequestContent : public IRequestContent {
public:
    using IRequestContent::AddField;
    IRequestContent& AddField(std::string name, std::string text) override;
    const engine::WebForm& Data() const { return _data; }

private:
    engine::WebForm _data;
};

}  // namespace Novaru::Core::Network::ServerSystem
