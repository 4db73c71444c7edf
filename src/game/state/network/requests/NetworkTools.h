#pragma once
#include <iosfwd>
#include <string>
#include <string_view>
#include <vector>

#include "engine/network/HttpRequest.h"

/// Digests, error codes, and web requests for what is fetched outside the request queue.
namespace Novaru::Core::Network::ServerSystem::NetworkTools {

/// SHA-512 as 128 lower-case hexadecimal digits.
std::string ComputeHash(std::string_view bytes);
std::string ComputeHash(std::istream& stream);

bool IsKnownServerErrorCode(int code);

/// These carry the common settings; send them with engine::SendWebRequest.
engine::HttpRequest GetRequest(std::string url);
engine::HttpRequest GetTextureRequest(std::string url);
engine::HttpRequest PostRequest(std::string url, const engine::WebForm& form);
engine::HttpRequest PostRequest(std::string url, const std::vector<engine::MultipartSection>& sections);
engine::HttpRequest PostRequest(std::string url, std::string encodedForm);

/// Applies the common settings: a redirect limit, no "Expect" handshake, default headers, 60 s on a mobile network.
void ApplyCommonSettings(engine::HttpRequest& request);
/// The same on an Android build; leaves the request as it is on any other.
void DoForRequest(engine::HttpRequest& request);
int GetSDKLevel();

}  // namespace Novaru::Core::Network::ServerSystem::NetworkTools
