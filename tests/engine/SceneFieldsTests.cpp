/*
 * Reads and sets the fields of a component by name, without a scene file. SceneFields::Of collects
 * what Bind lists; each entry pairs a name with a FieldType, and the tests hand that type the
 * address of the member to set. Operations are found the same way and put into a callback.
 * ComponentClass does the like for whole components, from a name to a new instance.
 */
#include "engine/Scene.hpp"
#include "engine/SceneFields.hpp"
#include "tests/Main.hpp"

using namespace Engine;

namespace
{

struct ITap
{
    virtual ~ITap() = default;
};

struct Bound : Component, ITap
{
    enum class Side
    {
        Left,
        // The gap after Left makes the value differ from the place in the list, so the test can
        // tell the two apart.
        Right = 5
    };
    struct Row
    {
        Handle<SceneObject> Icon;
        float Value = 0;
        void Bind(SceneFields& fields) { fields.Bind(NAMED(Icon, Value)); }
    };

    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_count, _side, _rows, _face, _template, OnTap, _colours));
        fields.BindOperations(this, NAMED(&Bound::OnTapBack, &Bound::OnTapRow));
    }
    void OnTapBack() { ++_count; }
    void OnTapRow(int row) { _count = row; }

    int _count = 0;
    Side _side = Side::Left;
    Shared::List<Row> _rows;
    Handle<ITap> _face;
    Shared::Ref<const Template> _template;
    Callback<void(int)> OnTap;
    Colour _colours[3];
};

HOVRA_COMPONENT(Bound)

struct SceneFieldsTest : testing::Test
{
    void TearDown() override { Scene::Clear(); }
};

} // namespace

TEST_F(SceneFieldsTest, NamesFieldsAndOperations)
{
    auto* object = new SceneObject("A");
    auto* bound = object->Add<Bound>();
    const SceneFields fields = SceneFields::Of(*bound);
    std::string names;
    for (const auto& field : fields.All())
        names.append(field.Name).append(" ");
    // The order is that of the Bind call, not of the members, and a leading underscore is dropped.
    EXPECT_EQ(names, "count side rows face template OnTap colours ");

    // The type does not know which object it works on: the address must belong to the field that
    // was looked up.
    fields.Find("count")->Type->SetNumber(&bound->_count, 3);
    EXPECT_EQ(bound->_count, 3);
    // Given an object, it looks for a component that fits the handle, here Bound through its ITap
    // base. An object without one is refused by returning false.
    EXPECT_TRUE(fields.Find("face")->Type->SetObject(&bound->_face, object));
    EXPECT_EQ(bound->_face, static_cast<ITap*>(bound));
    EXPECT_FALSE(fields.Find("face")->Type->SetObject(&bound->_face, new SceneObject("B")));

    const auto sides = fields.Find("side")->Type->Members();
    ASSERT_EQ(sides.size(), 2u);
    EXPECT_EQ(sides[1].Name, "Right");
    EXPECT_EQ(sides[1].Value, 5);

    const FieldType& callback = *fields.Find("OnTap")->Type;
    EXPECT_TRUE(callback.SetOperation(&bound->OnTap, fields.FindOperation("OnTapRow")));
    bound->OnTap(7);
    EXPECT_EQ(bound->_count, 7);
    // An operation without parameters fits a callback that passes a number. The number is dropped,
    // so the count goes from 7 to 8.
    EXPECT_TRUE(callback.SetOperation(&bound->OnTap, fields.FindOperation("OnTapBack")));
    bound->OnTap(7);
    EXPECT_EQ(bound->_count, 8);
    EXPECT_FALSE(fields.FindOperation("OnTapNone").has_value());
}

TEST_F(SceneFieldsTest, FindsComponentClassesByName)
{
    const ComponentClass* found = ComponentClass::Find("Bound");
    ASSERT_NE(found, nullptr);
    // Both lookups, by name and by C++ type, must lead to the same entry.
    EXPECT_EQ(ComponentClass::Find(typeid(Bound)), found);
    EXPECT_EQ(ComponentClass::Find("Unbound"), nullptr);
    auto* object = new SceneObject("C");
    object->Attach(found->Make());
    EXPECT_NE(object->Get<Bound>(), nullptr);
}
