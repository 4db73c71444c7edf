#include "backend/http/Multipart.h"

#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::size_t MAX_SECTIONS = 16, MAX_HEAD_SIZE = 1024, MAX_BOUNDARY_SIZE = 70;

/// The value of one parameter in a header such as `form-data; name="photo"`.
std::string ParameterOf(std::string_view header, std::string_view name) {
    for (const std::string_view part : Split(header, ';')) {
        const std::size_t equals = part.find('=');
        if (equals == part.npos || !EqualsIgnoringCase(Trim(part.substr(0, equals)), name)) continue;
        const std::string_view value = Trim(part.substr(equals + 1));
        const bool isQuoted = value.size() >= 2 && value.starts_with('"') && value.ends_with('"');
        return std::string(isQuoted ? value.substr(1, value.size() - 2) : value);
    }
    return {};
}

std::optional<MultipartSection> ReadSection(std::string_view text) {
    const std::size_t headEnd = text.substr(0, MAX_HEAD_SIZE).find("\r\n\r\n");
    if (headEnd == text.npos) return {};
    MultipartSection section;
    section.data = text.substr(headEnd + 4);
    for (const std::string_view line : Split(text.substr(0, headEnd), '\n')) {
        const std::size_t colon = line.find(':');
        if (colon == line.npos) continue;
        const std::string_view name = line.substr(0, colon), value = Trim(line.substr(colon + 1));
        if (EqualsIgnoringCase(name, "Content-Type")) section.contentType = value;
        if (!EqualsIgnoringCase(name, "Content-Disposition")) continue;
        section.name = ParameterOf(value, "name");
        section.fileName = ParameterOf(value, "filename");
    }
    return section;
}

}  // namespace

std::vector<MultipartSection> ReadMultipart(const HttpRequest& request) {
    const std::string type = request.headers.Find("Content-Type").value_or("");
    const std::string boundary = ParameterOf(type, "boundary"), delimiter = "\r\n--" + boundary;
    if (!ToLowerAscii(type).starts_with("multipart/form-data")) return {};
    if (boundary.empty() || boundary.size() > MAX_BOUNDARY_SIZE) return {};

    std::string_view rest = request.body;
    const std::size_t first = rest.find("--" + boundary);
    if (first == rest.npos) return {};
    rest.remove_prefix(first + 2 + boundary.size());

    std::vector<MultipartSection> sections;
    while (!rest.starts_with("--")) {
        const std::size_t end = rest.find(delimiter);
        auto section = end == rest.npos ? std::nullopt : ReadSection(rest.substr(0, end));
        if (!section || sections.size() == MAX_SECTIONS) return {};
        sections.push_back(std::move(*section));
        rest.remove_prefix(end + delimiter.size());
    }
    return sections;
}

}  // namespace backend
