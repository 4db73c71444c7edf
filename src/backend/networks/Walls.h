#pragma once
#include <filesystem>
#include <optional>
#include <string>

#include "backend/storage/Database.h"

namespace backend {

/// An uploaded picture that can be attached to a post. Its hash is a secret, since the picture's address needs nothing
/// else.
struct Upload {
    std::int64_t id = 0;
    std::string hash;
};

/// The pictures and posts of the networks' double: the last 20 of each user, as files that a player can look at. When
/// those of all take up MOST_BYTES, the oldest make room.
/// A post is "posts/USER/NUMBER.txt", with its picture beside it as "NUMBER.jpg".
class Walls {
public:
    static constexpr std::int64_t KEPT_PER_USER = 20, MOST_BYTES = 256 << 20;

    Walls(Database& database, std::filesystem::path folder);

    static bool IsJpeg(std::string_view bytes) { return bytes.starts_with("\xFF\xD8\xFF"); }
    /// The `uploader` of a picture that the game server uploads for a player. It is negative, unlike the ids of users.
    static std::int64_t UploaderOfPlayer(std::int64_t playerId) { return -playerId; }

    Upload AddUpload(std::int64_t uploader, std::string_view jpeg);
    std::optional<Upload> FindUpload(std::string_view hash);
    std::optional<Upload> FindUpload(std::int64_t uploader, std::int64_t id);
    std::optional<std::string> Read(const Upload& upload) const;

    /// Returns the post's number. The picture may be empty.
    std::int64_t AddPost(std::int64_t userId, std::string_view text, std::string_view jpeg);

private:
    static std::string UploadOf(const std::string& hash) { return "uploads/" + hash + ".jpg"; }
    /// Both take the file's path within the folder.
    void Write(const std::string& file, std::string_view bytes);
    void Remove(const std::string& file);

    Database& _database;
    std::filesystem::path _folder;
};

}  // namespace backend
