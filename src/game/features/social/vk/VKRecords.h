#pragma once
#include "engine/Engine.h"

/// The records in VK's answers. Each constructor throws when a member that it needs is missing or unreadable.

NAMED_ENUM(VKUserField, int, photo_id, verified, sex, bdate, city, country, home_town, has_photo, photo_50, photo_100,
           photo_200_orig, photo_200, photo_400_orig, photo_max, photo_max_orig, online, domain, has_mobile, contacts,
           site, education, universities, schools, status, last_seen, followers_count, common_count, occupation,
           nickname, relatives, relation, personal, connections, exports, activities, interests, music, movies, tv,
           books, games, about, quotes, can_post, can_see_all_posts, can_see_audio, can_write_private_message,
           can_send_friend_request, is_favorite, is_hidden_from_feed, timezone, screen_name, maiden_name, crop_photo,
           is_friend, friend_status, career, military, blacklisted, blacklisted_by_me, can_be_invited_group)
NAMED_ENUM(VKGroupField, int, activity, addresses, age_limits, ban_info, can_create_topic, can_message, can_post,
           can_see_all_posts, is_favorite, is_messages_blocked)

namespace NV::VK {
/// A number, or a text that holds one. Throws for all else.
int IntegerOf(const engine::Json& value);
/// A text as it is, any other value as JSON. Throws for null.
std::string TextOf(const engine::Json& value);
/// The records of a list, in its order. Throws if it is no list.
template <class Record> std::vector<Record> ListOf(const engine::Json& list) {
    return std::vector<Record>(list.AsArray().begin(), list.AsArray().end());
}
}  // namespace NV::VK

struct VKUser {
    explicit VKUser(const engine::Json& user);

    int ID;
    std::string FirstName, LastName;
    std::optional<std::string> AvatarURL;
    bool Deactivated;
    std::map<VKUserField, engine::Json> Fields;
};

struct VKGroup {
    explicit VKGroup(const engine::Json& group);

    int ID;
    std::string Name, ScreenName;
    bool IsMember;
    std::optional<std::string> Photo_50, Photo_100, Photo_200, Description;
    std::map<std::string, engine::Json> Fields;
};

/// Where a picture for the wall is to be sent.
struct UploadServer {
    explicit UploadServer(const engine::Json& server);

    std::string UploadURL;
    int AlbumID, UserID;
};

/// The answer to an upload. The request that saves the photo has to repeat it.
struct UploadPhotoToWallResult {
    explicit UploadPhotoToWallResult(const engine::Json& result);

    int Server;
    std::string Hash, PhotoJson;
};

struct VKPhoto {
    struct VKPhotoSize {
        explicit VKPhotoSize(const engine::Json& size);

        std::string Type, URL;
        int Width, Height;
    };

    explicit VKPhoto(const engine::Json& photo);

    int ID, AlbumID, OwnerID, UserID, Date, Width, Height;
    std::vector<VKPhotoSize> Sizes;
    std::optional<std::string> Text;
};
