/*
 * Checks the scene helpers: finding nodes by name or layer, remembering them, editing single axes
 * and lending objects from a pool. The fixture builds the same small tree for each test, in which
 * three nodes share the name "N", so a result shows which match a search prefers. Handles are used
 * where an object may vanish during a test, since they then compare equal to null.
 */
#include "core/util/CommonUtil.hpp"
#include "core/util/NodeTransCache.hpp"
#include "core/util/ObjectPool.hpp"
#include "core/util/TransformExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Scene.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

class SceneToolTest : public testing::Test
{
protected:
    void TearDown() override { Scene::Clear(); }

    // Members are initialised in the order they are declared, so each parent must stay above its
    // children.
    SceneObject* _root = new SceneObject("Root");
    SceneObject* _first = new SceneObject("N", _root);
    SceneObject* _inner = new SceneObject("N", _first);
    SceneObject* _last = new SceneObject("N", _root);
};

} // namespace

TEST_F(SceneToolTest, FindsNodesByName)
{
    EXPECT_EQ(FindTransUtil::FindFirstByName(_root, "N"), _last) << "the last match, and none inside another";
    EXPECT_EQ(FindObjectInChildren(_root, "N"), _first);
    // A node comes before its children, and a whole branch before the next sibling.
    EXPECT_EQ(FindTransUtil::FindAllByName(_root, "N"), (std::vector{_first, _inner, _last}));
    EXPECT_EQ(FindTransUtil::FindFirstByName(_root, "Root"), _root);
    EXPECT_EQ(FindTransUtil::FindFirstByName(_root, ""), nullptr);
    EXPECT_EQ(FindTransUtil::FindFirstByName(nullptr, "N"), nullptr);

    SetLayerRecursively(_first, 3);
    EXPECT_EQ(FindTransUtil::FindAllByLayer(_root, 3), (std::vector{_first, _inner}));
}

TEST_F(SceneToolTest, RemembersNodesByName)
{
    NodeTransCache cache;
    EXPECT_EQ(cache.GetTrans(_root, "Late"), nullptr);
    auto* late = new SceneObject("Late", _root);
    EXPECT_EQ(cache.GetTrans(_root, "Late"), late) << "a miss is not remembered";
    EXPECT_EQ(cache.GetTrans(_first, "Late"), late) << "the root doesn't count";
    late->Destroy();
    // The cache must notice that its remembered node is gone, and not hand it out.
    EXPECT_EQ(cache.GetTrans(_root, "Late"), nullptr);
    cache.Clear();
}

TEST_F(SceneToolTest, EditsOneAxis)
{
    Transform* node = _inner->GetTransform();
    SetLocalPosition(_first->GetTransform(), 10, 0, 0);
    SetLocalPosition(node, 1, 2, 3);
    AddLocalPositionY(node, 5);
    // Sets the world position: the parent stands at x = 10, so 4 in the world is -6 locally. Y is
    // 2 + 5 = 7.
    SetPositionX(node, 4);
    EXPECT_EQ(node->LocalPosition(), Vector3(-6, 7, 3));
    AddLocalScale(node, 1, 0, 1);
    EXPECT_EQ(node->LocalScale(), Vector3(2, 1, 2));
    // Resets the local values, which leaves the node exactly where its parent is.
    Identity(node);
    EXPECT_EQ(node->Position(), Vector3(10, 0, 0));
    SetPositionX(nullptr, 1);

    Handle<SceneObject> inner = _inner;
    CommonUtil::SafeDestroy(inner);
    // The handle is empty by now, and a second call must do no harm.
    CommonUtil::SafeDestroy(inner);
    EXPECT_EQ(_first->Children().size(), 0u);
    RemoveAllChildren(_root->GetTransform());
    EXPECT_EQ(_root->Children().size(), 0u);
}

namespace
{

struct Bullet : Component
{
    int Uses = 0;
};
HOVRA_COMPONENT(Bullet)

} // namespace

TEST_F(SceneToolTest, APoolLendsItsObjectsAgain)
{
    const auto tree = std::make_shared<const Json>(Json::Parse(R"({"name": "B", "Bullet": {}})", "test"));
    const Ref<const Template> source = MakeRef<Template>(tree);
    ObjectPool<Bullet> pool;
    EXPECT_EQ(pool.Rent(true), nullptr) << "it was never set up";
    // The pool holds two objects, named "0" and "1", so a third Rent() gives null.
    pool.Initialize(source, _root, 2, [](Bullet* bullet) { ++bullet->Uses; });

    const Handle<Bullet> first = pool.Rent(true, _first), second = pool.Rent(false);
    EXPECT_EQ(first->GetSceneObject()->Name, "0");
    EXPECT_EQ(first->GetSceneObject()->Parent(), _first);
    EXPECT_EQ(second->GetSceneObject()->Name, "1");
    EXPECT_FALSE(second->GetSceneObject()->IsActive());
    EXPECT_EQ(pool.Rent(true), nullptr);
    // Without force, Clear() refuses while objects are lent; with true it destroys even those.
    EXPECT_FALSE(pool.Clear());

    // The first one is returned last, so that the next Rent() shows which end of the list is used.
    pool.Return(second);
    pool.Return(first);
    EXPECT_EQ(first->GetSceneObject()->Parent(), _root);
    EXPECT_EQ(pool.Rent(true), first) << "the last one that came back";
    // The same object has been rented twice by now.
    EXPECT_EQ(first->Uses, 2);
    EXPECT_TRUE(pool.Clear(true));
    EXPECT_TRUE(first == nullptr && second == nullptr);
}

TEST_F(SceneToolTest, APoolMakesOthersForThoseThatWentWithTheirParents)
{
    const auto tree = std::make_shared<const Json>(Json::Parse(R"({"name": "B", "Bullet": {}})", "test"));
    ObjectPool<Bullet> pool;
    // With room for just one object, a lost one must be replaced or the pool would stay empty.
    pool.Initialize(MakeRef<Template>(tree), _root, 1);
    pool.Rent(true, _inner);
    _inner->Destroy();
    const Handle<Bullet> other = pool.Rent(true);
    ASSERT_NE(other, nullptr);
    // Destroyed without Return(), so the pool has to find out by itself that it is gone.
    other->GetSceneObject()->Destroy();
    EXPECT_TRUE(pool.Clear()) << "nothing is lent any more";
}
