#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "Customer.h"

namespace {

/// Where else a path of the client's sources may lead.
bool IsOfAnotherSite(const std::string& path) {
    return std::set<std::string>{"/eula", "/privacy", "/en", "/group/", "/game/", "/images/"}.contains(path);
}

/// The requests that a file makes: whole paths, and what the squads' requests send below theirs. What a battle queues
/// or keeps are records, which travel in one request, and a "_URL" belongs to the provider of videos.
void AddPathsOf(std::ifstream file, std::set<std::string>& paths) {
    static const std::regex LITERAL(R"re((Queue\(|"path", |_URL = )?"(/[a-z][A-Za-z]*(/[A-Za-z]*)*)")re");
    static const std::regex SQUAD_REQUEST(R"re(_requests\.Send\("([a-z/]+)")re");
    for (std::string line; std::getline(file, line);) {
        std::smatch found;
        if (std::regex_search(line, found, SQUAD_REQUEST)) paths.insert("/platoons/" + found.str(1));
        for (std::sregex_iterator each(line.begin(), line.end(), LITERAL), end; each != end; ++each)
            if (!(*each)[1].matched && !IsOfAnotherSite(each->str(2))) paths.insert(each->str(2));
    }
}

std::set<std::string> PathsOfTheClient() {
    std::set<std::string> paths;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src/game"))
        if (entry.is_regular_file()) AddPathsOf(std::ifstream(entry.path()), paths);
    // These only begin a path.
    for (const char* path : {"/platoons/", "/billing"}) EXPECT_EQ(paths.erase(path), 1u) << path;
    paths.insert("/billing/google/");
    return paths;
}

}  // namespace

TEST_F(Customer, EveryPathOfTheClientIsAnswered) {
    const auto isAnswered = [this](const std::string& path) {
        const engine::HttpRequest post = caller.Signed(path, {}), get = engine::HttpRequest::Get(post.url);
        return std::ranges::any_of(std::array{post, get}, [this](const engine::HttpRequest& request) {
            const int status = Await(engine::SendWebRequest(request)).status;
            EXPECT_NE(status, 500) << request.url;
            return status > 0 && status != 404 && status != 405;
        });
    };
    const std::set<std::string> paths = PathsOfTheClient();
    EXPECT_GT(paths.size(), 80u);
    for (const std::string& path : paths)
        EXPECT_TRUE(isAnswered(path) || (path.ends_with('/') && isAnswered(path + "1"))) << path;
    EXPECT_FALSE(isAnswered("/nowhere"));
}
