#include "support/Stage.h"

using namespace engine;

namespace {
std::string story;

class Narrator : public Component {
    void Tell(std::string_view what) { story += fmt::format("{} {}, ", Name(), what); }
    void OnWake() override { Tell("wakes"); }
    void Initialize() override { Tell("is initialized"); }
    void Dispose() override { Tell("is disposed"); }
    void OnDestroyed() override { Tell("is destroyed"); }
};
class Quartermaster : public Narrator {};
class Guardpost : public Narrator {
public:
    Inject<Quartermaster> quartermaster;
};
class Sentinel : public Narrator {
public:
    Inject<Guardpost> post;
};

class CampInstaller : public Installer {
    void InstallBindings(Container& container) override {
        container.BindInScene<Guardpost>();
        container.BindComponent<Quartermaster>("stores");
    }
};
class BuildingInstaller : public Installer {
    void InstallBindings(Container& container) override {
        container.Root().AddChild("lookout").Add<Guardpost>();
        container.Create<Service>();
        container.BindComponent<Quartermaster>("stores");
    }
};
class TalkingInstaller : public Installer {
    void InstallBindings(Container&) override { story += Name() + ", "; }
};

struct Tent : Service {
    explicit Tent(int beds) : beds(beds) {}
    int beds;
    Inject<Random> random;
};

void Play(Stage& stage, std::string name, std::string text) {
    stage.scenes.Load(name, Template::FromText(name + ".scene", std::move(text)));
    story.clear();
    stage.RunFrames();
}
}  // namespace

COMPONENT(Narrator);
COMPONENT(Quartermaster);
COMPONENT(Guardpost);
COMPONENT(Sentinel);
COMPONENT(CampInstaller);
COMPONENT(BuildingInstaller);
COMPONENT(TalkingInstaller);

TEST(Scenes, ServicesWakeFirstAndTheOldSceneIsGoneBeforeTheNewOneWakes) {
    Stage stage;
    Play(stage, "camp", "sentinel: Sentinel\npost: Guardpost\ncontext: CampInstaller\nveteran: Narrator");
    EXPECT_EQ(story,
              "stores wakes, post wakes, sentinel wakes, veteran wakes, stores is initialized, post is initialized, ");
    Ref<SceneObject> veteran = &stage.Find("veteran"), post = &stage.Find("sentinel").Get<Sentinel>()->post->Owner();
    veteran->SetParent(stage.scenes.Survivors());

    Play(stage, "field", "scout: Narrator");
    EXPECT_EQ(story,
              "post is disposed, stores is disposed, sentinel is destroyed, post is destroyed, stores is destroyed, "
              "scout wakes, ");
    EXPECT_EQ(stage.scenes.ActiveName(), "field");
    EXPECT_FALSE(post);
    EXPECT_NO_THROW(veteran->Add<Narrator>());
    EXPECT_THROW(veteran->Add<Sentinel>(), std::runtime_error);  // the camp's services are gone
}

TEST(Scenes, NestedInstallersRunFirstAndAnEmptyOneStopsTheScene) {
    Stage stage;
    Play(stage, "camp",
         "outer: TalkingInstaller\n  first: TalkingInstaller\n    inner: TalkingInstaller\n  second: TalkingInstaller");
    EXPECT_EQ(story, "inner, first, second, outer, ");

    Play(stage, "broken", "scout: Narrator\nouter: TalkingInstaller\n  first: TalkingInstaller\n  empty");
    EXPECT_EQ(story, "first, ");
    EXPECT_EQ(stage.Logged("The scene broken is refused: Installer on TalkingInstaller == null"), 1);
    EXPECT_THROW(stage.scenes.Load("Nowhere"), std::runtime_error);
}

TEST(Scenes, WhatAnInstallerMakesByHandStartsWithTheRest) {
    Stage stage;
    Play(stage, "camp", "context: BuildingInstaller");
    EXPECT_EQ(story, "stores wakes, lookout wakes, stores is initialized, ");
}

TEST(Scenes, AWrongTemplateIsRefusedWithItsOwnFileAndLine) {
    Stage stage;
    TempFolder assets;
    WriteFile(assets.path / "resources/Camp/Tower.scene", "# a comment\ntower\n  lamp: Narrator mood=grim");
    stage.resources.LayOver(assets.path);
    Play(stage, "camp", "north: Camp/Tower");
    EXPECT_EQ(stage.Logged("resources/Camp/Tower.scene, line 3: lamp: Narrator has no field mood"), 1);
    EXPECT_FALSE(stage.resources.Read("../CMakeLists.txt"));
}

TEST(Scenes, SearchesMindLayersTagsAndWhatIsSwitchedOff) {
    Stage stage;
    auto& camp = stage.Load(
        "camp layer=Terrain: Narrator\n  tent active=false tag=Enemy: Narrator\n  gate tag=Enemy\n    lamp: Narrator");
    EXPECT_EQ(camp.GetAllBelow<Narrator>().size(), 2u);
    EXPECT_EQ(stage.scenes.FindAll<Narrator>(Inactive::Too).size(), 3u);
    EXPECT_EQ(stage.scenes.FindAllWithTag("Enemy"), std::vector{camp.Child("gate")});
    EXPECT_EQ(camp.Child("gate")->GetAbove<Narrator>(), camp.Get<Narrator>());
    EXPECT_EQ(camp.Child("lamp"), nullptr);
    EXPECT_EQ(camp.Child("gate/lamp")->Layer(), Layers::Named("Terrain"));
    EXPECT_EQ(Layers::MaskOf(Layers::Named("Nowhere")), std::numeric_limits<std::int32_t>::min());
    EXPECT_THROW(stage.Load("a tag=Stranger"), std::runtime_error);
}

TEST(Template, AnAwaitedCloneAppearsLaterAndACancelledOneNever) {
    Stage stage;
    auto& camp = stage.Load("camp");
    auto model = Template::FromText("", "scout: Narrator");
    CancelSource source;
    auto cancelled = CloneAsync(model, &camp, source.Token());
    source.Cancel();
    auto clone = CloneAsync(model, &camp);
    EXPECT_TRUE(camp.Children().empty());
    EXPECT_EQ(stage.Await(std::move(clone))->Name(), "scout(Clone)");
    EXPECT_EQ(camp.Children().size(), 1u);
}

TEST(Factory, WhatItMakesIsInjectedAndGoesWithItsHolder) {
    Stage stage;
    stage.services.Bind<Factory<Tent, int>>();
    Owned<Tent> tent = stage.Get<Factory<Tent, int>>().Create(4);
    Ref<Tent> seen = tent.AsRef();
    EXPECT_TRUE(seen->beds == 4 && seen->random);
    tent = {};
    EXPECT_FALSE(seen);
}
