#include "backend/networks/NetworksDouble.h"

#include <algorithm>

#include "backend/http/Multipart.h"
#include "backend/http/Sender.h"
#include "backend/networks/NetworkCall.h"
#include "backend/site/PageCall.h"
#include "backend/storage/DiskFailure.h"
#include "engine/crypto/Digest.h"
#include "engine/interface/look/Monogram.h"
#include "engine/text/Strings.h"
#include "engine/text/Visibility.h"

namespace backend {

using namespace engine;

namespace {

constexpr int MAX_FIELDS = 100, PICTURE_SIDE = 100;
constexpr std::size_t LONGEST_NAME = 30, SHORTEST_DEVICE_KEY = 16;
constexpr std::uint32_t PICTURE_COLORS[] = {0xFFB5782E, 0xFF4F9A3A, 0xFF3C50C8, 0xFFA8508A, 0xFF1E82D2, 0xFF96901E};

HttpResponse AsResponse(const Json& answer) { return ServedFile("application/json", answer.ToText()); }

WebForm FieldsOf(const HttpRequest& request, std::string_view query) {
    WebForm fields;
    auto sections = ReadMultipart(request);
    for (const std::string_view encoded : {sections.empty() ? std::string_view(request.body) : "", query}) {
        if (std::ranges::count(encoded, '&') >= MAX_FIELDS)
            throw NetworkRefusal(NetworkRefusal::BAD_PARAMETER, "Too many fields");
        const WebForm decoded = WebForm::Decode(encoded);
        for (const auto& [name, value] : decoded.Fields()) fields.AddField(name, value);
    }
    for (MultipartSection& section : sections) fields.AddField(section.name, std::move(section.data));
    return fields;
}

bool IsFitName(const std::string& name) {
    const std::u32string letters = ToCharacters(name);
    const auto isUnfit = [](char32_t letter) { return letter < U' ' || letter == U'\uFFFD'; };
    return !letters.empty() && letters.size() <= LONGEST_NAME && WithoutInvisible(letters) == letters &&
           std::ranges::none_of(letters, isUnfit);
}

Json SignIn(NetworkCall& call) {
    const std::string network = call.Text("network"), device = call.Text("device"), name(Trim(call.Text("name")));
    if ((network != "vk" && network != "ok") || device.size() < SHORTEST_DEVICE_KEY)
        throw NetworkRefusal(NetworkRefusal::BAD_PARAMETER, "A network and a device key are needed");
    const std::string token = RandomSecretHex(24);
    if (!call.users.IsKnown(network, name)) {
        if (!IsFitName(name)) throw NetworkRefusal(NetworkRefusal::BAD_NAME, "This is no name");
        call.world.shares.TakeNetworkName(call.sender, call.world.calendar.UnixTime());
        call.users.MakeRoom();
    }
    const auto user = call.users.SignIn(network, name, device, token);
    if (!user) throw NetworkRefusal(NetworkRefusal::NAME_TAKEN, "This name cannot be taken by this device");
    return Json::Object({{"userId", user->id}, {"token", token}});
}

void Identify(NetworkCall& call, std::optional<NetworkUser> user) {
    if (!user) throw NetworkRefusal(NetworkRefusal::BAD_TOKEN, "The token is not valid");
    call.user = std::move(*user);
}

Json CallMethod(NetworkCall& call, std::string_view network, const NetworkMethods& methods, std::string_view name) {
    Identify(call, call.users.FindByToken(network, call.Text("access_token")));
    const auto method = methods.find(name);
    if (method == methods.end()) throw NetworkRefusal(NetworkRefusal::UNKNOWN_METHOD, "There is no such method");
    return method->second(call);
}

Json TakeUpload(NetworkCall& call) {
    Identify(call, call.users.FindByUploadTicket(call.Text("token")));
    const std::string picture = call.Text("photo");
    if (!Walls::IsJpeg(picture)) throw NetworkRefusal(NetworkRefusal::BAD_PARAMETER, "The photo is no JPEG");
    return VkUploadAnswer(call.AddUpload(picture));
}

HttpResponse ShowUpload(NetworkCall& call, std::string_view hash) {
    const auto upload = call.world.walls.FindUpload(hash);
    auto picture = upload ? call.world.walls.Read(*upload) : std::nullopt;
    return picture ? ServedFile("image/jpeg", std::move(*picture)) : NotFound();
}

/// The user's initials on a colour; a question mark for an unknown id.
HttpResponse ShowPicture(NetworkCall& call, std::string_view id) {
    const NetworkUser user = call.users.FindById(ParseSigned(id).value_or(0)).value_or(NetworkUser{0, "", "?"});
    std::string initials(FirstCharacters(user.name, 1));
    initials += FirstCharacters(user.LastName(), 1);
    const std::uint32_t color = PICTURE_COLORS[std::size_t(user.id) % std::size(PICTURE_COLORS)];
    return ServedFile("image/png", ui::EncodePng(ui::PaintMonogram(initials, color, PICTURE_SIDE)));
}

/// OK's groups are joined in the browser. The token's digest in the address stands for the browser's own login.
HttpResponse ShowOkGroup(NetworkCall& call, bool isJoining) {
    NetworkUsers& users = call.users;
    const auto user = users.FindByTokensDigest("ok", call.Text("member"));
    if (!user) return PlainPage(GAME_GROUP_NAME, Html("<p>To join this group, open it from the game.</p>"));
    if (isJoining) users.Join(user->id, OK_GROUP_ID);
    if (users.IsMember(user->id, OK_GROUP_ID))
        return PlainPage(GAME_GROUP_NAME, Html("<p>{} is a member of this group.</p>", user->name));
    return PlainPage(GAME_GROUP_NAME, Html(R"(<form method="post"><button>Join as {}</button></form>)", user->name));
}

HttpResponse Route(NetworkCall& call, std::string_view path, bool isPost) {
    const auto takes = [&path](std::string_view prefix) {
        if (!path.starts_with(prefix)) return false;
        path.remove_prefix(prefix.size());
        return true;
    };
    if (isPost && path == "signIn") return AsResponse(SignIn(call));
    if (isPost && path == "vk/upload") return AsResponse(TakeUpload(call));
    if (takes("vk/method/")) return AsResponse(Json::Object({{"response", CallMethod(call, "vk", VkMethods(), path)}}));
    if (takes("ok/method/")) return AsResponse(CallMethod(call, "ok", OkMethods(), path));
    if (takes("pictures/")) return ShowPicture(call, path);
    if (takes("uploads/")) return ShowUpload(call, path);
    if (path == "ok/group/" + std::to_string(OK_GROUP_ID)) return ShowOkGroup(call, isPost);
    if (takes("vk/") || takes("ok/"))
        return PlainPage("No real network", Html("<p>A real network would show its page \"{}\" here.</p>", path));
    return NotFound();
}

}  // namespace

std::int64_t NetworkCall::Number(std::string_view field) const {
    const auto number = ParseSigned(Text(field));
    if (!number) throw NetworkRefusal(NetworkRefusal::BAD_PARAMETER, std::string(field) + " is no number");
    return *number;
}

std::int64_t NetworkCall::Post(std::string_view text, std::string_view jpeg) {
    world.shares.TakePicture(sender, user.id, text.size() + jpeg.size(), world.calendar.UnixTime());
    return world.walls.AddPost(user.id, text, jpeg);
}

Upload NetworkCall::AddUpload(std::string_view jpeg) {
    world.shares.TakePicture(sender, user.id, jpeg.size(), world.calendar.UnixTime());
    return world.walls.AddUpload(user.id, jpeg);
}

std::string AddressAtNetworks(const World& world, std::string_view path) {
    return fmt::format("{}{}{}", world.address, NETWORKS_ROOT, path);
}

HttpResponse AnswerAsNetwork(World& world, const HttpRequest& request, std::string_view query) {
    HttpResponse response;
    const auto refuse = [&response](NetworkRefusal::Code code, const char* message) {
        const Json error = Json::Object({{"error_code", int(code)}, {"error_msg", message}});
        response = AsResponse(Json::Object({{"error", error}}));
    };
    try {
        Database::Transaction transaction(world.database);
        NetworkCall call{world, request.headers.Find(SENDER_HEADER).value_or(""), {}, FieldsOf(request, query)};
        response = Route(call, std::string_view(request.url).substr(NETWORKS_ROOT.size()), request.method == "POST");
        transaction.Commit();
    } catch (const NetworkRefusal& refusal) {
        refuse(refusal.code, refusal.what());
    } catch (const OverShare& refusal) {
        refuse(NetworkRefusal::TOO_MUCH, refusal.what());
    } catch (const DiskFailure& failure) {
        refuse(NetworkRefusal::TOO_MUCH, failure.what());
    }
    ProtectFromOtherSites(response);
    return response;
}

}  // namespace backend
