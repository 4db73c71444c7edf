#include "backend/networks/Walls.h"

#include <fmt/format.h>

#include "engine/crypto/Digest.h"
#include "engine/storage/Files.h"

namespace backend {

namespace {

std::optional<Upload> FirstUpload(const std::vector<Row>& rows) {
    return rows.empty() ? std::nullopt : std::optional(Upload{rows[0].Number(0), rows[0].Text(1)});
}

}  // namespace

Walls::Walls(Database& database, std::filesystem::path folder) : _database(database), _folder(std::move(folder)) {
    database.Run("CREATE TABLE IF NOT EXISTS uploads (id INTEGER PRIMARY KEY, uploader INTEGER, hash TEXT UNIQUE)");
    database.Run("CREATE TABLE IF NOT EXISTS walls (user INTEGER PRIMARY KEY, posts INTEGER)");
    database.Run("CREATE TABLE IF NOT EXISTS wallFiles (id INTEGER PRIMARY KEY, file TEXT UNIQUE, bytes INTEGER)");
    std::error_code none;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(_folder, none))
        if (entry.is_regular_file())
            database.Run("INSERT OR IGNORE INTO wallFiles (file, bytes) VALUES (?, ?)",
                         {entry.path().lexically_relative(_folder).native(), std::int64_t(entry.file_size())});
}

void Walls::Write(const std::string& file, std::string_view bytes) {
    engine::WriteFile(_folder / file, bytes);
    _database.Run("INSERT OR REPLACE INTO wallFiles (file, bytes) VALUES (?, ?)", {file, std::int64_t(bytes.size())});
    while (_database.Run("SELECT sum(bytes) FROM wallFiles").at(0).Number(0) > MOST_BYTES)
        Remove(_database.Run("SELECT file FROM wallFiles ORDER BY id LIMIT 1").at(0).Text(0));
}

void Walls::Remove(const std::string& file) {
    std::filesystem::remove(_folder / file);
    _database.Run("DELETE FROM wallFiles WHERE file = ?", {file});
}

Upload Walls::AddUpload(std::int64_t uploader, std::string_view jpeg) {
    const std::string hash = engine::RandomSecretHex(16);
    Write(UploadOf(hash), jpeg);
    _database.Run("INSERT INTO uploads (uploader, hash) VALUES (?, ?)", {uploader, hash});
    for (const Row& old :
         _database.Run("SELECT id, hash FROM uploads WHERE uploader = ? ORDER BY id DESC LIMIT -1 OFFSET ?",
                       {uploader, KEPT_PER_USER})) {
        _database.Run("DELETE FROM uploads WHERE id = ?", {old.Number(0)});
        Remove(UploadOf(old.Text(1)));
    }
    return FindUpload(hash).value();
}

std::optional<Upload> Walls::FindUpload(std::string_view hash) {
    return FirstUpload(_database.Run("SELECT id, hash FROM uploads WHERE hash = ?", {hash}));
}

std::optional<Upload> Walls::FindUpload(std::int64_t uploader, std::int64_t id) {
    return FirstUpload(_database.Run("SELECT id, hash FROM uploads WHERE uploader = ? AND id = ?", {uploader, id}));
}

std::optional<std::string> Walls::Read(const Upload& upload) const {
    return engine::ReadFile(_folder / UploadOf(upload.hash));
}

std::int64_t Walls::AddPost(std::int64_t userId, std::string_view text, std::string_view jpeg) {
    _database.Run("INSERT INTO walls VALUES (?, 1) ON CONFLICT (user) DO UPDATE SET posts = posts + 1", {userId});
    const std::int64_t number = _database.Run("SELECT posts FROM walls WHERE user = ?", {userId}).at(0).Number(0);
    const auto fileOf = [&](std::int64_t post, const char* ending) {
        return fmt::format("posts/{}/{}{}", userId, post, ending);
    };
    Write(fileOf(number, ".txt"), text);
    if (!jpeg.empty()) Write(fileOf(number, ".jpg"), jpeg);
    for (const char* ending : {".txt", ".jpg"}) Remove(fileOf(number - KEPT_PER_USER, ending));
    return number;
}

}  // namespace backend
