/*
 * Checks how sprites get, keep and release pictures that are loaded by name, and how a group of
 * sprites is changed together. Loading takes time, so the tests run the stage until a picture
 * arrives or long enough for a late one to show up. Weak pointers reveal whether a picture is
 * still held.
 */
#include "game/ui/pictures/ResourceSprite.h"
#include "game/ui/pictures/SpriteGroup.h"
#include "support/Stage.h"

TEST(ResourceSprite, HoldsItsPictureOnlyWhileItIsShown) {
    Stage stage;
    ui::Image::SetVariant("2x");
    auto& page = stage.Show("page\n  picture: Sprite, SpriteFromRes texName=evening");
    auto& sprite = page.Below<ui::Sprite>("picture");
    // The second pass shows that the picture is loaded again after hiding has released it.
    for (int time = 0; time < 2; ++time) {
        stage.RunUntil([&] { return sprite.ImageName() == "Marrowgate/Textures/2x/evening"; }, 5);
        // A shared pointer here would keep the picture alive and spoil the check after hiding.
        std::weak_ptr<const ui::Image> picture = sprite.Image();
        page.Below<ResourceSprite>("picture").SetTexture("evening");
        EXPECT_FALSE(picture.expired());  // it is not loaded again
        page.SetActive(false);
        EXPECT_TRUE(picture.expired());
        EXPECT_EQ(sprite.ImageName(), "Common/white");
        page.SetActive(true);
    }
}

TEST(ResourceSprite, StopsLoadingWhenItIsHiddenOrDestroyed) {
    Stage stage;
    for (std::string_view loader : {"SpriteFromRes texName=evening", "SpriteFromResources texName=Pictures/orange"}) {
        auto& page = stage.Show(fmt::format(
            "page\n  a: {0} sprFromTex=picture\n  b: {0} sprFromTex=picture\n  picture active=false: Sprite", loader));
        // Both loaders are stopped before a frame has run since the page was shown. A load that
        // finished regardless would give the shared target an image or make it visible.
        page.Below<ResourceSprite>("a").SetEnabled(false);
        page.Below("b")->DestroyNow();
        stage.Run(1);
        EXPECT_FALSE(page.Below("picture")->IsActive() || page.Below<ui::Sprite>("picture").Image()) << loader;
    }
    EXPECT_THAT(stage.errors, testing::IsEmpty());
}

TEST(ResourceSprite, SizesOnlyASlicedSpriteAndNamesWhatIsMissing) {
    Stage stage;
    auto &plain = stage.Show("plain: Sprite, SpriteFromResources"),
         &sliced = stage.Show("sliced: Sprite border=4,4, SpriteFromResources");
    for (auto* object : {&plain, &sliced}) object->Get<ResourceSprite>()->SetTexture("Pictures/orange", 200, 100);
    // The requested 200 by 100 is ignored for a plain sprite, which measures 24 by 16.
    EXPECT_EQ(plain.Size(), glm::vec2(24, 16));
    EXPECT_EQ(sliced.Size(), glm::vec2(200, 100));
    plain.Get<ResourceSprite>()->SetTexture("Pictures/absent");
    EXPECT_EQ(stage.Logged("SpriteFromRes. Cant find texture Assets/Resources/Pictures/absent"), 1);
    // An absent picture is just logged with its full path, but a broken one throws.
    EXPECT_THROW(plain.Get<ResourceSprite>()->SetTexture("Pictures/broken"), std::runtime_error);
}

TEST(SpriteGroup, ScalesAllButRenamesOnlyASingleSprite) {
    Stage stage;
    auto& sight = stage.Show("sight: Sprite image=aim\n  dot: Sprite image=disc\n  nothing");
    SpriteGroup both(&sight), dot(sight.Below("dot")), none(sight.Below("nothing"));
    // The group of two comes after dot, so if it renamed its sprites, dot would read close and not
    // add. The empty group logs that it has no sprites.
    for (SpriteGroup* group : {&dot, &both, &none}) group->SetSprite(group == &dot ? "add" : "close");
    both.SetScale(glm::vec3(2));
    EXPECT_EQ(dot.CurrentSpriteName(), "add");
    // A group of several sprites has no single name to give, so it answers with an empty one.
    EXPECT_EQ(both.CurrentSpriteName(), "");
    EXPECT_EQ(dot.SpriteScale(), glm::vec3(2));
    EXPECT_EQ(stage.Logged("There are no sprites for SpriteGroup nothing"), 1);
    EXPECT_THROW(SpriteGroup(nullptr), std::invalid_argument);
}

TEST(ReloadResourcesForScene, RenewsThePicturesThatAreStillThere) {
    Stage stage;
    auto& page = stage.Show(
        "page: ReloadResourcesForScene spritesForReloadTexture=gone,kept\n  gone: Sprite\n  kept: Sprite image=gold");
    // Destroyed before a frame runs, so the reload meets a listed sprite that no longer exists and
    // has to pass over it.
    page.Below("gone")->DestroyNow();
    stage.RunFrames();
    // The sprite holds a new image object under the same name.
    EXPECT_NE(page.Below<ui::Sprite>("kept").Image(), ui::Image::Named("gold"));
    EXPECT_EQ(page.Below<ui::Sprite>("kept").ImageName(), "gold");
}
