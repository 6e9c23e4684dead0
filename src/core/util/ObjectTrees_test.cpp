/*
 * Builds small trees from a text notation and checks searches, component lookups, materials,
 * changes to whole trees and messages on them. Results are mostly compared as "parent/name" texts,
 * which tell apart objects of the same name in different places.
 */
#include "core/util/ObjectTrees.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

class Slot : public Component {
    DESCRIBE(Slot, Component)
public:
    // Appends instead of replacing, so a message delivered twice would show up as "hellohello".
    void OnMessage(const std::string& text) { heard += text; }
    std::string heard;
};
DESCRIBE_MEMBERS(Slot, OnMessage)

/// A tree of objects that is written as "root(a(leaf) b)".
class ObjectTreesTest : public SceneTest {
protected:
    // A name is collected letter by letter and becomes an object at the next bracket or space. For
    // "root(a(leaf) b)", the first bracket creates root and makes it the parent, the second does
    // the same with a, and the first closing bracket creates leaf and goes back up to root, where
    // b is added. Returns the last object at the top level.
    static SceneObject* Build(std::string_view tree) {
        SceneObject* parent = nullptr;
        SceneObject* last = nullptr;
        std::string name;
        // The added space ends a name that stands last, so that a tree of just "a" is created too.
        for (const char c : std::string(tree) + " ") {
            if (c != '(' && c != ')' && c != ' ') {
                name += c;
                continue;
            }
            // Must come before the brackets are handled: "(" descends into the object created
            // here, and ")" still needs the old parent for it.
            if (!name.empty()) last = &SceneObject::Create(std::exchange(name, ""), parent);
            if (c == '(') parent = last;
            // The closed object becomes the last one, so after the final bracket this is the root.
            if (c == ')') last = parent, parent = parent->GetParent();
        }
        return last;
    }

    /// The object and its parent, as "a/leaf".
    static std::string Place(SceneObject* object) {
        if (!object) return "none";
        return (object->GetParent() ? object->GetParent()->GetName() + "/" : "") + object->GetName();
    }
    static std::string Places(const std::vector<SceneObject*>& objects) {
        std::string places;
        for (SceneObject* object : objects) places += Place(object) + " ";
        return places;
    }
};

TEST_F(ObjectTreesTest, FindsObjectsByName) {
    // One B lies three levels down in the first branch and the other two levels down in the
    // second. Depth first therefore meets deep/B, and breadth first second/B.
    SceneObject* root = Build("A(first(deep(B)) second(B(Bottom)) A)");
    const struct {
        SceneObject* found;
        const char* place;
    } cases[] = {
        {Util::GetObject(root, "B"), "deep/B"},
        {Util::GetObject(root, "otto"), "B/Bottom"},
        {Util::GetObject(root, "otto", true), "none"},
        {Util::GetObject(root, ""), "none"},
        {Util::GetObject(nullptr, "B"), "none"},
        {Util::GetObjectBreadthFirst(root, "B", true), "second/B"},
        {Util::GetObjectBreadthFirst(root, "ee", false), "first/deep"},
        {Util::GetObjectExactMatch(root, "B"), "second/B"},
        {Util::GetObjectExactMatch(root, "A/B"), "deep/B"},
        {Util::GetObjectExactMatch(root, "second/Bottom"), "B/Bottom"},
        {Util::GetObjectExactMatch(root, "/B"), "none"},
        {Util::GetObjectExactMatch(root, "second/missing/B"), "none"},
        {Util::Ascend("A", Util::GetObject(root, "Bottom")), "A"},
        {Util::Ascend("Bottom", Util::GetObject(root, "Bottom")), "none"},
    };
    // "A/B" starts with the root itself and then searches depth first, which gives deep/B where
    // the plain "B" gives second/B. "second/Bottom" shows that a path may skip the levels between.
    for (const auto& [found, place] : cases) EXPECT_EQ(Place(found), place);
    EXPECT_EQ(Places(Util::GetObjects(root, "B")), "deep/B second/B B/Bottom ");
    EXPECT_EQ(Places(Util::GetObjectsExactMatch(root, "A")), "A A/A ");
    // All eight objects, the root included, because every name contains the empty text.
    EXPECT_EQ(Util::GetObjects(root, "").size(), 8u);
}

TEST_F(ObjectTreesTest, SortsChildrenByTheirNumbers) {
    SceneObject* bag = Build("bag(Item10 Other1 Item2 Itemx)");
    // Itemx has no number and counts as 0, so it comes first. Other1 lacks the prefix.
    EXPECT_EQ(Places(Util::GetSortedChildren(bag, "Item")), "bag/Itemx bag/Item2 bag/Item10 ");
}

TEST_F(ObjectTreesTest, FindsComponentsBelowInsideAndAbove) {
    SceneObject* root = Build("root(a(x(deeper)) b(y))");
    const auto add = [&](const char* name) { return &Util::GetObject(root, name, true)->Add<Slot>(); };
    Slot* x = add("x");
    Slot* deeper = add("deeper");
    Slot* b = add("b");
    // Switches off the branch with x and deeper; the searches below must find them all the same.
    root->FindName("a")->SetActive(false);

    EXPECT_EQ(Util::FindComponent<Slot>(root), x);
    EXPECT_EQ(Util::FindComponent<Slot>(root, "deep"), deeper);
    EXPECT_EQ(Util::FindComponentUnder<Slot>(root, "b"), b);
    EXPECT_EQ(Util::FindComponentUpwards<Slot>(root->FindName("y")), b);
    EXPECT_EQ(Util::FindComponentUpwards<Slot>(root), nullptr);
    EXPECT_THAT(Util::FindAllComponents<Slot>(root), testing::ElementsAre(x, deeper, b));
    // The walk goes level by level, so b comes before x, although x stands earlier in the tree.
    // The search stops at x, which hides deeper.
    EXPECT_THAT(Util::FindNestedComponents<Slot>(root), testing::ElementsAre(b, x));
    EXPECT_THAT(Util::FindNestedComponents<Slot>(x->GetSceneObject().GetParent()), testing::ElementsAre(x));
    EXPECT_THAT(Util::FindNestedComponents<Slot>(nullptr), testing::IsEmpty());
}

TEST_F(ObjectTreesTest, GathersMaterialsThatNobodyElseHas) {
    auto& skin = NewAsset<Material>("Skin");
    auto& hair = NewAsset<Material>("Hair");
    SceneObject* root = Build("hero(head body)");
    Util::GetObject(root, "head")->Add<MeshRenderer>().sharedMaterials = {&hair, &skin};
    Util::GetObject(root, "body")->Add<MeshRenderer>().sharedMaterials = {&skin};
    // Head has two materials and body one. Skin is counted for both, since each renderer has its
    // own instance of it.
    EXPECT_EQ(Util::GatherMaterials(root).size(), 3u);
    const auto skins = Util::GatherMaterials(root, "Skin");
    ASSERT_EQ(skins.size(), 2u);
    EXPECT_NE(skins[0], skins[1]);
    EXPECT_EQ(skins[1]->GetName(), "Skin (Instance)");
    EXPECT_TRUE(Util::GatherMaterials(nullptr).empty());
}

TEST_F(ObjectTreesTest, ChangesWholeTrees) {
    SceneObject* root = Build("root(middle(leaf) other)");
    SceneObject* middle = root->FindName("middle");
    SceneObject* leaf = root->FindName("leaf");
    middle->SetLayer(3);
    // Root goes from layer 0 to 5. Middle is on 3, so the walk stops there and leaf is not
    // reached.
    Util::SetLayerRecursive(root, 5, 0);
    EXPECT_EQ(root->GetLayer(), 5);
    EXPECT_EQ(leaf->GetLayer(), 0) << "behind another layer";
    // Root is on 5 already, so nothing is done and leaf keeps its 0.
    Util::SetLayerRecursiveCheckRoot(root, 5);
    EXPECT_EQ(leaf->GetLayer(), 0);
    // Root's 5 differs from 7, so the change goes ahead, from middle downwards.
    Util::SetLayerRecursiveCheckRoot(root, "midd", 7);
    EXPECT_EQ(leaf->GetLayer(), 7);

    Util::SetActiveRecursive(root, "midd", false);
    EXPECT_TRUE(middle->IsActive()) << "only an exact name counts";
    Util::SetActiveRecursive(root, "middle", false);
    EXPECT_FALSE(leaf->IsActive());

    leaf->SetLocalPosition({1, 2, 3});
    root->FindName("other")->SetLocalPosition({10, 0, 0});
    Util::Parent(root, "other", leaf);
    EXPECT_EQ(Place(leaf), "other/leaf");
    // The local position (1, 2, 3) is kept and now counts from other at (10, 0, 0).
    EXPECT_EQ(leaf->GetPosition(), Vec3(11, 2, 3));
    Util::Parent(root, "missing", leaf);
    EXPECT_EQ(Place(leaf), "other/leaf");
}

TEST_F(ObjectTreesTest, MessagesReachAllActiveObjects) {
    Slot& shown = Build("a")->Add<Slot>();
    Slot& hidden = Build("b")->Add<Slot>();
    hidden.GetSceneObject().SetActive(false);
    Util::BroadcastMessage("OnMessage", "hello");
    // A message without any receiver must pass without an error and leave the others untouched.
    Util::BroadcastMessage("OnNobodyHearsThis");
    EXPECT_EQ(shown.heard, "hello");
    EXPECT_EQ(hidden.heard, "");
}

}  // namespace
}  // namespace QZ
