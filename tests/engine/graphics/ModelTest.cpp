#include "engine/graphics/models/Model.h"

#include <glm/packing.hpp>

#include "engine/graphics/MeshRenderer.h"
#include "support/Stage.h"

using namespace engine;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {
MeshPointer MeshOf(std::string_view text, const Colors& colors = {}) { return Model("test", text).MeshIn(colors); }

/// Right only if the faces close it and all look outward.
float VolumeOf(const Mesh& mesh) {
    float volume = 0;
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
        auto corner = [&](std::size_t which) {
            return mesh.vertices[mesh.indices[i + which]].position + glm::vec3(1, 2, 3);
        };
        volume += glm::dot(corner(0), glm::cross(corner(1), corner(2))) / 6;
    }
    return volume;
}

/// That of its largest shape, which comes last.
std::string ColorOf(const Mesh& mesh) {
    const glm::ivec3 color =
        glm::round(glm::vec3(glm::unpackUnorm4x8(mesh.vertices[mesh.indices.back()].color)) * 255.f);
    return fmt::format("{:02X}{:02X}{:02X}", color.r, color.g, color.b);
}
}  // namespace

TEST(Model, ShapesAreClosedAndFaceOutward) {
    Stage stage;
    const std::pair<const char*, float> CASES[] = {
        {"box wood 1,2,3", 6},
        {"box wood 1,2,3 at=4,0,0 rotation=10,20,30 scale=2", 48},
        {"box wood 1,1,1 at=2,0,2 repeat=3 step=0,2,0 mirror=xz", 12},
        {"drum wood 1,3 sides=4", 6},
        {"drum wood 1,3 sides=4 top=0", 2},
        {"loft wood 0,2,2,.5 1,2,2,.5,3,1", 3.5f},
        {"prism wood 2 0,0 3,0 0,1", 3},
        {"prism wood 2 0,1 3,0 0,0", 3},
    };
    for (auto [text, volume] : CASES) EXPECT_NEAR(VolumeOf(*MeshOf(text)), volume, 1e-3) << text;

    for (const char* text : {"patch sand 0,0 1,0 0,1", "patch sand 0,1 1,0 0,0", "ring sand 1,2", "hills rock 40,5,20"})
        for (const Mesh::Vertex& vertex : std::vector(MeshOf(text)->vertices)) EXPECT_GT(vertex.normal.y, 0) << text;
}

TEST(Model, AMaterialsColorHoldsOverTheUsersAndThatOverTheModelsOwn) {
    Stage stage;
    EXPECT_EQ(ColorOf(*MeshOf("use props/barrel")), "C65A3A");
    EXPECT_EQ(ColorOf(*MeshOf("use props/barrel paint=#102030")), "102030");
    EXPECT_EQ(ColorOf(*MeshOf("use props/barrel paint=#102030", {{"paint", ui::Color("#405060")}})), "405060");
    EXPECT_EQ(ColorOf(*MeshOf("box wood-50 1,1,1", {{"wood", ui::Color("#804020")}})), "402010");
    EXPECT_EQ(ColorOf(*MeshOf("box #000000+20 1,1,1")), "333333");
}

TEST(Model, FromAfarASoldierHasLessThanHalfTheTrianglesAndTheSameSize) {
    Stage stage;
    std::size_t near = 0, far = 0;
    for (const char* part : {"chest", "head", "hips", "thigh", "shin", "boot", "upper_arm", "forearm", "hand"}) {
        const auto model = Model::Load(fmt::format("soldier/{}", part));
        const MeshPointer detailed = model->MeshIn({}), simple = model->MeshIn({}, Detail::Far);
        EXPECT_LT(glm::distance(simple->extent.Size(), detailed->extent.Size()), .01f) << part;
        near += detailed->indices.size();
        far += simple->indices.size();
    }
    EXPECT_LT(far, near / 2);
}

TEST(Model, FromAfarOnlyFineEdgesAreLeftOut) {
    Stage stage;
    for (auto [text, isFine] : {std::pair("box wood 3,3,3 cut=.1", true), std::pair("box wood 3,3,3 cut=.3", false),
                                std::pair("drum wood .3,1", true), std::pair("drum wood 3,9", false),
                                std::pair("loft wood 0,3,3,.1 1,2,2,.3", false)}) {
        const Model model("test", text);
        EXPECT_EQ(model.MeshIn({}, Detail::Far)->indices.size() < model.MeshIn({})->indices.size(), isFine) << text;
    }
}

TEST(Model, AFaultyRowIsRefusedWithItsLine) {
    Stage stage;
    const std::pair<const char*, const char*> CASES[] = {
        {"ball wood 1", "no shape ball"},       {"box mauve 1,1,1", "mauve"},
        {"box wood 1,1", "cannot read"},        {"box wood 1,1,1 sides=3", "box has no sides"},
        {"box wood 1,1,1 at=up", "has no at"},  {"loft wood 0,1,1", "needs more values"},
        {"loft wood 0,1 1,1", "is no section"}, {"use props/unicorn", "no model props/unicorn"},
    };
    for (auto [row, reason] : CASES)
        EXPECT_THAT([&] { MeshOf(fmt::format("# A test.\n\n{}", row)); },
                    ThrowsMessage<std::runtime_error>(testing::AllOf(HasSubstr("test, line 3"), HasSubstr(reason))));
}

TEST(Model, AllOfTheGamesModelsCanBeRead) {
    Stage stage;
    const Path folder = *stage.resources.Find("models");
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".model") continue;
        const std::string name = file.path().lexically_relative(folder).replace_extension();
        EXPECT_FALSE(Model::Load(name)->MeshIn({})->indices.empty()) << name;
    }
}

TEST(Model, EachKindOfSoldierStandsOnTheGroundInAHatOfItsOwn) {
    Stage stage;
    std::set<std::string> hats;
    for (const std::string& file : stage.resources.List("resources/Soldiers")) {
        if (file == "Body.scene") continue;
        SceneObject& soldier = stage.Load("soldier: Soldiers/" + Path(file).stem().string());
        const MeshRenderer& hat = soldier.Below<MeshRenderer>("headgear");
        hats.insert(hat.Model()->Name());
        EXPECT_EQ(hat.Material()->Name(), Path(file).stem());
        EXPECT_NEAR(hat.WorldExtent().max.y, 1.9, .15) << file;
        EXPECT_NEAR(soldier.Below<MeshRenderer>("leftFoot").WorldExtent().min.y, 0, .02) << file;
    }
    EXPECT_EQ(hats.size(), 12u);
}

TEST(Material, IsSharedUnlessCopied) {
    Stage stage;
    auto add = [&]() -> MeshRenderer& {
        return *stage.Load("leg: MeshRenderer model=soldier/thigh material=Materials/Ranger").Get<MeshRenderer>();
    };
    MeshRenderer &first = add(), &second = add(), &apart = add();
    apart.SetMaterial(apart.Material()->Copy());
    EXPECT_EQ(apart.Material()->Name(), "Ranger (Instance)");
    EXPECT_EQ(first.Mesh(), apart.Mesh());

    first.Material()->SetColor("cloth", ui::Color("#FF0000"));
    EXPECT_EQ(ColorOf(*second.Mesh()), "FF0000");
    EXPECT_EQ(ColorOf(*apart.Mesh()), "82935F");
    EXPECT_FALSE(Material::Load("Materials/Ranger_max"));
}
