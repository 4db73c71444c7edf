#include "game/ui/pictures/SpriteFromUrl.h"

#include "platform/TemporaryFolder.h"
#include "support/Game.h"

namespace {

struct WebPictures : testing::Test, Game {
    using Game::Run;
    static constexpr auto PATH = "/public/kits/medic.png";

    WebPictures() { Until("options"); }

    ui::Sprite& Make(std::string_view fields = "", std::string_view path = PATH) {
        const auto text = fmt::format(R"(picture: Sprite, SpriteFromUrl downloadOnAwake=true url="{}{}" {})",
                                      server.Address(), path, fields);
        return *Show(text).Get<ui::Sprite>();
    }
    void WaitFor(const ui::Sprite& sprite) {
        RunUntil([&] { return sprite.Image() != nullptr; });
    }
    engine::Path File() {
        return platform::TemporaryFolder() / "images" /
               (SpriteFromUrl::ComputeStringHash(server.Address() + PATH) + ".png");
    }
};

}  // namespace

TEST_F(WebPictures, AreDownloadedOnceAndAgainOnlyIfTheirFileIsDamaged) {
    ui::Sprite &first = Make(), &second = Make();
    WaitFor(second);
    const ui::ImagePointer picture = first.Image();
    EXPECT_EQ(second.Image(), picture);
    RunUntil([this] { return std::filesystem::exists(File()); });

    SpriteFromUrl::ClearCache();
    ui::Sprite& third = Make();
    ASSERT_TRUE(third.Image());
    EXPECT_TRUE(third.Image()->pixels == picture->pixels);
    EXPECT_EQ(server.Count(PATH), 1);

    SpriteFromUrl::ClearCache();
    engine::WriteFile(File(), engine::ReadFile(File()).value().substr(0, 100));
    WaitFor(Make());
    EXPECT_EQ(server.Count(PATH), 2);
}

TEST_F(WebPictures, OneThatWaitsTakesOverFromOneThatIsDestroyed) {
    ui::Sprite &first = Make("forceResize=true size=64,32"), &second = Make("forceResize=true size=64,32");
    first.Owner().DestroyNow();
    WaitFor(second);
    EXPECT_EQ(second.Image()->size, glm::vec2(64, 32));
}

TEST_F(WebPictures, ABadAddressOrAnswerLeavesTheSpriteAlone) {
    server.Script(PATH, backend::Fault::Answer("no picture"));
    ui::Sprite &damaged = Make(), &missing = Make("", "/public/kits/moon.png");
    RunUntil([this] { return Logged("moon.png' exception") == 1; });
    missing.Owner().Get<SpriteFromUrl>()->Download("ftp://example.org/a.png");
    EXPECT_EQ(Logged("SpriteFromUrl: incorrect url!ftp://"), 1);
    EXPECT_FALSE(damaged.Image() || missing.Image());
    EXPECT_FALSE(std::filesystem::exists(File()));
}

TEST(TemporaryFolder, LosesItsOldestFilesAtTheStart) {
    Game game;
    const engine::Path older = platform::TemporaryFolder() / "images/older", newer = older.parent_path() / "newer";
    for (const engine::Path& file : {older, newer}) {
        engine::WriteFile(file, "");
        std::filesystem::resize_file(file, 11 << 20);
    }
    std::filesystem::last_write_time(older, std::filesystem::last_write_time(newer) - std::chrono::hours(1));
    game.RunFrames();
    EXPECT_FALSE(std::filesystem::exists(older));
    EXPECT_TRUE(std::filesystem::exists(newer));
}
