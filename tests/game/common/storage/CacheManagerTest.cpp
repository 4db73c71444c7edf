#include "game/common/storage/CacheManager.h"

#include "support/Stage.h"

using namespace std::chrono_literals;
using namespace std::string_literals;

TEST(CacheManager, AnEntryOutlivesTheRunButNotItsTime) {
    const TempFolder device;
    const engine::Date start = std::chrono::sys_days(2030y / 1 / 1);
    const std::string blob = "\0\xFF blob"s;
    {
        Stage stage(device.path);
        engine::SetNow(start);
        CacheManager::Add("day", blob);
        CacheManager::Add("hour", "short", 1);
        CacheManager::Add("day", "other", 100);
        EXPECT_EQ(stage.errors.size(), 1u);
    }
    Stage stage(device.path);
    engine::SetNow(start + 24h - 1s);
    CacheManager::ClearOutdatedCache();
    EXPECT_FALSE(stage.preferences.HasKey("hour"));
    EXPECT_TRUE(CacheManager::Check("day"));

    engine::SetNow(start + 24h);
    EXPECT_EQ(CacheManager::Get("day"), blob);
    EXPECT_FALSE(CacheManager::Check("day"));
    EXPECT_EQ(CacheManager::Get("day"), "");
    EXPECT_EQ(stage.preferences.GetString(CacheManager::EXPIRATION_DATA_KEY), "{}");
}

TEST(CacheManager, LeavesOtherPreferencesAlone) {
    Stage stage;
    stage.preferences.SetInt("GraphicsLevel", 3);
    EXPECT_FALSE(CacheManager::Check("GraphicsLevel"));
    stage.preferences.SetString(CacheManager::EXPIRATION_DATA_KEY, "damaged");
    CacheManager::Add("GraphicsLevel", "blob");
    CacheManager::Add("avatar", "blob");
    EXPECT_FALSE(CacheManager::Check("GraphicsLevel"));
    EXPECT_TRUE(CacheManager::Check("avatar"));
    EXPECT_EQ(stage.preferences.GetInt("GraphicsLevel"), 3);
}

TEST(CacheManager, ARefusedWriteLeavesNeitherBlobNorExpiry) {
    const TempFolder folder;
    Stage stage(folder.path / "device");
    std::filesystem::remove_all(folder.path / "device");
    engine::WriteFile(folder.path / "device", "a file in the folder's place");

    CacheManager::Add("avatar", "blob");
    EXPECT_EQ(stage.Logged("Exceeded storage limit"), 1);
    EXPECT_FALSE(stage.preferences.HasKey("avatar") || CacheManager::Check("avatar"));
}
