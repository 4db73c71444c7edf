#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/interface/look/Image.h"
#include "game/common/data/JsonPrefs.h"
#include "game/state/network/requests/Error.h"

namespace Novaru::Core::Network::ServerSystem {

/// The type of record in which an answer is returned.
enum class ResponseType { Json, Text, Texture };

/// The base of every answer record.
class ResponseAbstract {};

/// A JSON answer of the game server. A member that is missing or of another type reads as 0 or as an empty text.
class NetworkResponse : public ResponseAbstract {
public:
    static constexpr ResponseType TYPE = ResponseType::Json;

    /// Parses the text immediately if `isInitializedNow` is set, else on first use.
    NetworkResponse(std::string text, bool isInitializedNow, std::int64_t statusCode);

    const std::string& Text() const { return _text; }
    std::int64_t StatusCode() const { return _statusCode; }
    /// The root object; null when the root is something else.
    const engine::Json& Data() const;
    JsonPrefs& Prefs() const;

    int Status() const;
    std::string Message() const;
    int PlayerId() const;
    std::string Token() const;
    /// A number that names no code is UNKNOWN_ERROR.
    Novaru::Http::Error ServerError() const;
    std::string Device() const;
    bool HasProfileChanges() const;
    /// Null unless it is an object.
    engine::Json ProfileChanges() const;

private:
    std::string _text;
    std::int64_t _statusCode;
    mutable std::optional<engine::Json> _data;
    mutable std::optional<JsonPrefs> _prefs;
};

/// The text of an answer, without any check.
class NetworkResponseText : public ResponseAbstract {
public:
    static constexpr ResponseType TYPE = ResponseType::Text;

    explicit NetworkResponseText(std::string text) : _text(std::move(text)) {}
    const std::string& Text() const { return _text; }

private:
    std::string _text;
};

/// A downloaded picture, or none.
class NetworkResponseTexture : public ResponseAbstract {
public:
    static constexpr ResponseType TYPE = ResponseType::Texture;

    explicit NetworkResponseTexture(ui::ImagePointer texture) : _texture(std::move(texture)) {}
    const ui::ImagePointer& Texture() const { return _texture; }

private:
    ui::ImagePointer _texture;
};

}  // namespace Novaru::Core::Network::ServerSystem
