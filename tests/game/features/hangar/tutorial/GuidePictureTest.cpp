#include "support/StoredPicture.h"

TEST(GuidePictureWindow, TheStoredPicturesShowThePresentOfficer) {
    PictureStudio studio;
    for (const int density : {1, 2}) {
        const engine::Portrait camera{.size = {300 * density, 351 * density},
                                      .angles = {2, 180, 0},
                                      .frame = {.min = {-.34f, 1.22f, 0}, .max = {.34f, 2.02f, 0}},
                                      .lighting = PictureStudio::LIGHT};
        studio.ExpectStored(fmt::format("Marrowgate/Textures/{}x/tutorCharacter", density), camera, "Tutorials/Guide");
    }
}
