#pragma once
#include <functional>

#include "backend/Traffic.h"
#include "backend/http/HttpServer.h"

namespace backend {

class World;

/// Stands in for the provider of video advertisements, on a loopback port of its own. It accepts the tokens that the
/// game server hands out, offers one short clip that it makes itself, and notes what clients report.
class VideoAdsDouble : public Traffic {
public:
    using Visit = std::function<void(const std::function<void(World&)>&)>;
    static constexpr std::string_view CLIP = "/clips/stand-in.avi";

    /// The function lets it read and change the server's world between two requests.
    explicit VideoAdsDouble(Visit visit);
    /// "http://127.0.0.1:PORT"
    const std::string& Address() const { return _http.Address(); }

private:
    void Respond(Exchange& exchange, const Fault& fault);
    engine::HttpResponse Answer(const engine::HttpRequest& request, std::string_view query);
    engine::HttpResponse AnswerClient(World& world, const engine::HttpRequest& request, std::string_view query) const;

    Visit _visit;
    HttpServer _http;  // the last: its threads end before what they use
};

}  // namespace backend
