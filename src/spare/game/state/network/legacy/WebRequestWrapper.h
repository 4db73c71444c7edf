#pragma once
#include <string>
#include <vector>

#include "engine/network/HttpRequest.h"

/// Web requests with the settings that the older request layer gives all of its own.
namespace WebRequestWrapper {

engine::HttpRequest GetRequest(std::string url);
engine::HttpRequest GetTextureRequest(std::string url);
engine::HttpRequest PostRequest(std::string url, const engine::WebForm& form);
engine::HttpRequest PostRequest(std::string url, const std::vector<engine::MultipartSection>& sections);
engine::HttpRequest PostRequest(std::string url, std::string encodedForm);

/// Applies the settings that all web requests of the game share.
void DoForRequest(engine::HttpRequest& request);
int GetSDKLevel();

}  // namespace WebRequestWrapper
