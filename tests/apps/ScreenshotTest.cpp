/*
 * Runs the client on a small scene and checks the picture it saves, its message and its exit code.
 * Arguments writes the scene into a temporary folder and names a picture file beside it, which
 * Picture reads once the process has ended. Each run overwrites both files, so a picture needed
 * for comparison has to be loaded before the next run.
 */
#include <gmock/gmock.h>

#include <span>

#include "engine/interface/look/Image.h"
#include "support/Program.h"
#include "support/TempFolder.h"

namespace {
// cover comes later at the same place and is larger, 300 by 300 against 200 by 200, so no part of
// covered can be tapped.
constexpr auto PAGE = R"(
covered at=600,0 size=200,200: Sprite image=fill, TouchItem
cover at=600,0 size=300,300: Sprite image=fill, TouchItem
hidden active=false: Switch
switch: Switch)";

struct Screenshot : testing::Test, TempFolder {
    std::vector<std::string> Arguments(std::string_view scene, std::vector<std::string> more = {}) const {
        engine::WriteFile(path / "page.scene", scene);
        more.insert(more.end(), {"--headless", "--fast", "--data", path, "--scene", path / "page.scene"});
        more.insert(more.end(), {"--size", "480x270", "--screenshot", path / "picture.png"});
        return more;
    }
    ui::ImagePointer Picture() const {
        return ui::Image::FromBytes("", engine::ReadFile(path / "picture.png").value());
    }
};
}  // namespace

TEST_F(Screenshot, ShowsTheSceneAfterItsClicks) {
    ASSERT_EQ(Program("client", Arguments(PAGE)).End(), 0);
    const ui::ImagePointer before = Picture();
    EXPECT_EQ(before->size, glm::vec2(480, 270));
    constexpr std::uint32_t BLACK = 0xFF000000;
    // Of the 480 * 270 = 129600 pixels these are the last 32400, where the scene draws nothing.
    const auto lowerQuarter = std::span(before->pixels).last(before->pixels.size() / 4);
    EXPECT_EQ(std::ranges::count(lowerQuarter, BLACK), std::ssize(lowerQuarter)) << "the start-up shows through";

    ASSERT_EQ(Program("client", Arguments(PAGE, {"--click", "switch"})).End(), 0);
    EXPECT_FALSE(Picture()->pixels == before->pixels);
    // A second click must undo the first, down to the last pixel.
    ASSERT_EQ(Program("client", Arguments(PAGE, {"--click", "switch", "--click", "switch"})).End(), 0);
    EXPECT_TRUE(Picture()->pixels == before->pixels);
}

TEST_F(Screenshot, WhatCannotBeTappedOrShownEndsTheRunWithOne) {
    for (const std::string name : {"covered", "hidden", "absent"}) {
        Program client("client", Arguments(PAGE, {"--click", name}));
        EXPECT_EQ(client.ReadAfter("play: "), name + " cannot be clicked; these can: cover, switch");
        EXPECT_EQ(client.End(), 1);
    }
    EXPECT_EQ(Program("client", Arguments("page: NoSuchComponent")).End(), 1);
}
