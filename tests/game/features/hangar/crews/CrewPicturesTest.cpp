#include "support/StoredPicture.h"

namespace {

constexpr const char* POSES[] = {"Nobody", "Recruits", "Outriders", "Ironsides", "Headhunters"};
const engine::Portrait STANDING{.size = {800, 840},
                                .angles = {4, 180, 0},
                                .frame = {.min = {-.96f, .02f, 0}, .max = {.96f, 2, 0}},
                                .lighting = PictureStudio::LIGHT};
const engine::Portrait PREVIEW{.size = {376, 288},
                               .angles = {4, 180, 0},
                               .frame = {.min = {-.72f, .95f, 0}, .max = {.72f, 2.02f, 0}},
                               .lighting = PictureStudio::LIGHT};

}  // namespace

TEST(CrewPicturesWindow, TheStoredPicturesShowThePresentModels) {
    PictureStudio studio;
    for (int icon = 0; const char* pose : POSES) {
        for (const auto& [prefix, camera] : {std::pair("crew", STANDING), std::pair("crew_preview", PREVIEW)})
            studio.ExpectStored(fmt::format("Crews/{}_{:03}", prefix, icon), camera,
                                fmt::format("Crews/Poses/{}", pose));
        ++icon;
    }
}
