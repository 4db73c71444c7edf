/*
 * Asks a sticker kit for a picture it has and for one it lacks, and expects the model to be shown
 * and then hidden.
 */
#include "engine/graphics/MeshRenderer.h"
#include "game/features/soldier/StickerKitALM.h"
#include "support/Stage.h"

TEST(StickerKitALM, ShowsOnlyTheStickersOfItsPicture) {
    Stage stage;
    engine::SceneObject& model = stage.Load(R"(
sticker active=false: MeshRenderer model=props/crate material=Materials/Ranger, StickerKitALM
  + offsets id=3 value=0.5,0.25)");
    model.Get<StickerKitALM>()->TryActivate(3);
    EXPECT_TRUE(model.IsActive());
    const auto& renderer = *model.Get<engine::MeshRenderer>();
    EXPECT_EQ(renderer.Material()->Number(StickerKitALM::OFFSET_Y), .25f);
    // The offset goes into the renderer's own material; the shared one must stay unshifted.
    EXPECT_EQ(renderer.SharedMaterial()->Number(StickerKitALM::OFFSET_Y), 0);

    model.Get<StickerKitALM>()->TryActivate(4);
    EXPECT_FALSE(model.IsActive());
}
