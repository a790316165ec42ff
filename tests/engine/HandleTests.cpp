#include "engine/Component.hpp"
#include "engine/Scene.hpp"
#include "tests/Main.hpp"

using namespace Engine;

namespace
{

struct IContent
{
    virtual ~IContent() = default;
    virtual int Click(int times) = 0;
};
struct Button : Component
{
    int Taps = 0;
};
struct Content : Component, IContent
{
    int Click(int times) override { return times * 2; }
};

// Which overload a handle picks: the one of the nearest base, like a pointer.
std::string KindOf(SceneObject*) { return "object"; }
std::string KindOf(Component*) { return "component"; }
std::string KindOf(Content*) { return "content"; }

class HandleTest : public testing::Test
{
protected:
    void TearDown() override { Scene::Clear(); }
    SceneObject* _object = new SceneObject("A");
};

} // namespace

TEST_F(HandleTest, PassesForAPointer)
{
    const Handle<Button> button = _object->Add<Button>();
    const Handle<Content> content = _object->Add<Content>();
    EXPECT_EQ(KindOf(Handle<SceneObject>(_object)), "object");
    EXPECT_EQ(KindOf(button), "component");
    EXPECT_EQ(KindOf(content), "content");

    const Handle<Component> base = button;
    EXPECT_TRUE(base == button);
    EXPECT_TRUE(base != content);
    const Handle<IContent> face = _object->Get<IContent>();
    EXPECT_TRUE(face == content);
    EXPECT_EQ(face->Click(3), 6);
}

TEST_F(HandleTest, ReadsAsNoneFromDestroyOn)
{
    Button* button = _object->Add<Button>();
    const Handle<Button> handle = button;
    const Handle<Component> base = handle;
    _object->Add<Content>();
    const Handle<IContent> face = _object->Get<IContent>();
    button->Destroy();
    EXPECT_TRUE(handle == nullptr);
    EXPECT_TRUE(base == nullptr);
    EXPECT_TRUE(Handle<Button>(button) == nullptr) << "also one that is made too late";
    EXPECT_TRUE(face != nullptr);
    _object->Destroy();
    EXPECT_TRUE(face == nullptr) << "an object takes its components along";

    Object::EndFrame();
    const Handle<SceneObject> next = new SceneObject("B"); // likely in the place of the old one
    EXPECT_TRUE(next != nullptr);
    EXPECT_TRUE(handle == nullptr);
}

TEST_F(HandleTest, UsingNoneNamesTheClass)
{
    const Handle<Button> none;
    try
    {
        none->Taps = 1;
        ADD_FAILURE() << "none was used";
    }
    catch (const std::exception& error)
    {
        EXPECT_NE(std::string(error.what()).find("Button"), std::string::npos) << error.what();
    }
}
