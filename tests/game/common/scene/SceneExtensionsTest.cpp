#include "engine/physics/Collider.h"
#include "game/common/scene/ComponentExtensions.h"
#include "game/common/scene/MiscToolsCommon.h"
#include "game/common/scene/ObjectExtensions.h"
#include "game/common/scene/TransformExtensions.h"
#include "support/Stage.h"

using namespace engine;
using namespace testing;
using namespace ObjectExtensions;
using namespace TransformExtensions;

namespace {

std::string PathsOf(const std::vector<SceneObject*>& objects) {
    std::string paths;
    for (SceneObject* object : objects) paths += (paths.empty() ? "" : " ") + object->FullPath();
    return paths;
}

struct SceneExtensions : Test, Stage {
    SceneObject& tree = Load(R"(
x: BoxCollider
  a: BoxCollider
    deep
      x
    x: BoxCollider
  LeftWheel: BoxCollider
    x: BoxCollider
)");
};

TEST_F(SceneExtensions, EachSearchHasItsOwnOrder) {
    using namespace NV::ExtensionMethods;
    tree.Child("a")->SetActive(false);
    EXPECT_EQ(FindInHierarchy(tree, "x")->FullPath(), "x/a/x");
    EXPECT_EQ(FindInHierarchy(tree, "deep/x")->FullPath(), "x/a/deep/x");
    EXPECT_EQ(Additions::GetObjectByNameInChildren(&tree, "x")->FullPath(), "x/a/deep/x");
    EXPECT_EQ(PathsOf(FindRecursivelyArray(&tree, "x")), "x/a/x x/LeftWheel/x");
    EXPECT_EQ(PathsOf(FindChildsInHierarchy(tree, "x")), "x x/a/deep/x x/a/x x/LeftWheel/x");
    EXPECT_EQ(PathsOf(FindMatchRecursivelyArray(&tree, {"wheel", "left", "deep"})), "x/LeftWheel x/LeftWheel x/a/deep");
    EXPECT_EQ(PathsOf(GetAllParentsRecursively(*tree.Child("a/x"))), "x/a x");
    EXPECT_EQ(FindInParents(*tree.Child("a/x"), "x"), &tree);
    EXPECT_FALSE(FindInHierarchy(tree, "nobody"));
    EXPECT_THAT(GetRecursiveElementsExceptChildrenOf<BoxCollider>(tree, {"leftWHEEL"}),
                ElementsAre(tree.Get<BoxCollider>(), tree.Child("a")->Get<BoxCollider>(),
                            tree.Child("a/x")->Get<BoxCollider>()));
}

TEST_F(SceneExtensions, LayersChangeBelowAnIgnoredObjectToo) {
    MiscToolsCommon::ChangeLayersRecursively(tree, "Enemy");
    tree.Child("a")->SetLayer(Layers::Named("Water"));
    NV::ExtensionMethods::SetLayer(&tree, Layers::Named("Friend"), MiscToolsCommon::GetLayerMask({"Water"}));

    EXPECT_EQ(Layers::NameOf(tree.Child("a")->Layer()), "Water");
    EXPECT_EQ(Layers::NameOf(tree.Child("a/deep/x")->Layer()), "Friend");
    EXPECT_ANY_THROW(MiscToolsCommon::ChangeLayersRecursively(tree, "no such layer"));
}

TEST_F(SceneExtensions, EveryLevelIsSortedLikeADictionary) {
    SortRecursively(tree, true, false);
    EXPECT_EQ(PathsOf(GetAllChildrenRecursively(tree)), "x x/LeftWheel x/LeftWheel/x x/a x/a/x x/a/deep x/a/deep/x");
}

TEST_F(SceneExtensions, ChildrenGoAtTheEndOfTheFrameAndAComponentAtOnce) {
    const engine::Ref<SceneObject> child = tree.Child("a");
    DestroyChildren(tree);
    EXPECT_TRUE(RemoveComponent<BoxCollider>(tree));
    EXPECT_FALSE(RemoveComponent<BoxCollider>(tree));
    EXPECT_FALSE(IsNullObject(child));

    RunFrames();
    EXPECT_THAT(tree.Children(), IsEmpty());
    EXPECT_TRUE(IsNullObject(child));
    EXPECT_FALSE(IsSystemNull(child));
    EXPECT_TRUE(IsSystemNull(engine::Ref<SceneObject>()));
}

TEST_F(SceneExtensions, OneCoordinateOrAngleChangesInTheWorld) {
    tree.SetPosition({1, 2, 3});
    SceneObject& child = SetEulerAngleX(SetY(*tree.Child("a"), 10), 30);
    EXPECT_EQ(child.Position(), glm::vec3(0, 8, 0));

    const glm::vec3 angles = ToEuler(GetLookRotation(child, {6, -50, 3}, Novaru::Axis::Y));
    EXPECT_NEAR(angles.x, 30, 0.01);
    EXPECT_NEAR(angles.y, 90, 0.01);
}

TEST_F(SceneExtensions, ACopiedComponentTakesThePlaceOfItsLike) {
    auto& original = *tree.Get<BoxCollider>();
    original.SetSize({4, 5, 6});
    for (SceneObject* target : {tree.Child("a"), tree.Child("a/deep")}) {
        BehaviourExtensions::CopyComponent(*target, original);
        EXPECT_THAT(target->GetAll<BoxCollider>(), ElementsAre(testing::Property(&BoxCollider::Size, original.Size())));
    }
}

TEST_F(SceneExtensions, AComponentIsAddedOnlyWhereItIsMissing) {
    using namespace SceneObjectExtensions;
    SceneObject& deep = *tree.Child("a/deep");
    EXPECT_TRUE(!HasComponent<BoxCollider>(deep) && HasComponentInParent<BoxCollider>(deep));
    BoxCollider& added = GetOrAddComponent<BoxCollider>(deep);
    EXPECT_EQ(&BehaviourExtensions::GetOrAddComponent<BoxCollider>(added), &added);
    EXPECT_TRUE(ColliderExtensions::HasComponent<BoxCollider>(added));
}

TEST_F(SceneExtensions, ObjectsAreSwitchedPastMissingComponentsOrNotAtAll) {
    const std::vector<engine::Ref<BoxCollider>> colliders{nullptr, tree.Get<BoxCollider>()};
    MiscToolsCommon::SetObjectsActivity(colliders, false);
    EXPECT_ANY_THROW(MiscToolsCommon::SetObjectsActivityByComponents(colliders, true));
    EXPECT_FALSE(tree.IsActive());
}

TEST_F(SceneExtensions, ALiftedTreeIsDrawnOverItsLaterSiblings) {
    SceneObject& list =
        Show("list\n  first: Sprite image=fill\n    name: TextMesh text=a\n  second: Sprite image=fill");
    AddToSortingOrderRecursively(list.Child("first"), 10, true, false);

    EXPECT_EQ(Get<ui::Interface>().WhatIsSeen().back().object, list.Child("first"));
    EXPECT_EQ(list.Below<ui::TextMesh>("name").SortingOrder(), 0);
}

TEST_F(SceneExtensions, LookupsWaitAFrameOnlyAfterASlowOneAndNeverForever) {
    loop.RunFrame(0.010);
    EXPECT_TRUE(GetComponentAsync<BoxCollider>(&tree).IsOver());

    loop.RunFrame(0.020);
    auto all = GetComponentsInChildrenAsync<BoxCollider>(tree.Child("a"), Inactive::Too);
    auto tooLate = AddComponentAsync<SphereCollider>(tree.Child("LeftWheel"));
    auto ofNobody = GetComponentAsync<BoxCollider>(tree.Child("LeftWheel"));
    EXPECT_FALSE(all.IsOver());
    tree.Child("LeftWheel")->DestroyNow();
    RunFrames();
    ASSERT_TRUE(all.IsOver() && tooLate.IsOver());
    EXPECT_THAT(all.Take(), SizeIs(2));
    EXPECT_THROW(tooLate.Take(), std::exception);
    EXPECT_FALSE(ofNobody.Take());

    auto missing = GetComponentAsync<BoxCollider>(nullptr);
    ASSERT_TRUE(missing.IsOver());
    EXPECT_THROW(missing.Take(), std::exception);
    EXPECT_THAT(log, ElementsAre(testing::AllOf(HasSubstr("GetComponentAsync"), HasSubstr("BoxCollider"))));
}

TEST_F(SceneExtensions, ACancelledInstantiationLeavesNothingBehind) {
    const Template model = Template::FromText("lamp.scene", "lamp");
    SceneObject& parent = Load("parent");
    CancelSource source;
    auto cancelled = InstantiateAsync(model, &parent, source.Token());
    source.Cancel();
    EXPECT_THROW(Await(std::move(cancelled)), Cancelled);

    const auto clone = Await(InstantiateAsync(model, &parent, {1, 2, 3}, FromEuler({0, 90, 0})));
    EXPECT_THAT(parent.Children(), ElementsAre(clone.Get()));
    EXPECT_EQ(clone->WorldPosition(), glm::vec3(1, 2, 3));

    EXPECT_FALSE(Await(InstantiateAsync(Template())));
    EXPECT_FALSE(Await(InstantiateAsync(model, engine::Ref<SceneObject>())));
    EXPECT_THAT(
        log, ElementsAre(EndsWith("(original, token)] original object is null."), EndsWith("parent object is null.")));
}

}  // namespace
