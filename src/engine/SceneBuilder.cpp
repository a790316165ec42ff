/*
 * Turns a parsed tree into objects and sets the fields of their components from it. Build works in
 * passes: Make creates the objects with their components and records a Node for each, the names
 * are sorted for lookup, Fill writes the fields, and WhenFilled is called last. Fields may name
 * objects further down the tree, so nothing is filled before everything is made. The passes share
 * _nodes and _names, and _filling tells Find and FindOperation where a name is looked up from.
 */
#include "engine/SceneBuilder.hpp"

#include "base/Suggestion.hpp"
#include "engine/FieldValue.hpp"
#include "engine/IFilled.hpp"
#include "engine/NodeProperties.hpp"
#include "engine/SceneFile.hpp"
#include "engine/Template.hpp"

#include <algorithm>

namespace Engine
{

using Shared::Json;

SceneObject* SceneBuilder::Build(const std::shared_ptr<const Json>& tree, SceneObject* parent)
{
    SceneBuilder builder(tree);
    if (tree->Is() == Json::Kind::List)
        for (const Json& root : tree->Items())
            SceneFile::Try([&] { builder.Make(root, Nobody, parent); });
    else
        builder.Make(*tree, Nobody, parent);
    // The views in _names point into the nodes' Names, so no node may be added or renamed from
    // here on. Sorting puts equal names side by side, which Find relies on.
    for (size_t i = 0; i < builder._nodes.size(); ++i)
        for (const std::string& name : builder._nodes[i].Names)
            builder._names.emplace_back(name, i);
    std::sort(builder._names.begin(), builder._names.end());
    for (size_t i = 0; i < builder._nodes.size(); ++i)
        builder.Fill(i);
    // Only after the last Fill, so that a component can count on the fields of the others as well.
    for (const Node& node : builder._nodes)
        if (node.Object)
            for (Component* component : node.Object->Components())
                if (auto* filled = dynamic_cast<IFilled*>(component))
                    SceneFile::Try([filled] { filled->WhenFilled(); });
    return builder._nodes.empty() ? nullptr : builder._nodes.front().Object;
}

bool SceneBuilder::BuildScene(const std::string& name)
{
    const auto tree = SceneFile::Read("scenes/" + name + ".json");
    if (tree)
        Build(tree);
    return tree != nullptr;
}

void SceneBuilder::Make(const Json& source, size_t parentNode, SceneObject* parent)
{
    const auto names = SceneFile::NamesOf(source);
    const size_t index = _nodes.size();
    const Json* isTemplate = source.Find("template");
    if (isTemplate && isTemplate->Flag() && &source != _tree.get()) // the root is what a copy is made of
    {
        // A template takes one place in the list, without an object; its children are not
        // recorded, so no path finds them.
        _nodes.push_back({&source, nullptr, parentNode, index + 1, names});
        return;
    }

    auto* object = new SceneObject(names.front(), parent);
    _nodes.push_back({&source, object, parentNode, 0, names});
    SceneFile::Try([&] { ReadProperties(object, source); });
    for (const Json& member : source.Items())
        if (SceneFile::IsComponent(member))
            SceneFile::Try([&] { AddComponent(object, member); });
    if (const Json* children = source.Find("children"))
        for (const Json& child : children->Items())
            SceneFile::Try([&] { Make(child, index, object); });
    // Children are recorded right behind their parent, so a subtree is the range from index to
    // End. With Panel at 0, Label at 1, Row at 2 and Row's Icon at 3, Panel and Row end at 4 and
    // Label at 2. The node is reached by index, as the recursion may have moved the vector's
    // contents.
    _nodes[index].End = _nodes.size();
}

void SceneBuilder::AddComponent(SceneObject* object, const Json& source)
{
    const ComponentClass* known = ComponentClass::Find(source.Key());
    if (!known)
        source.Fail("no component is called " + source.Key()
            + Shared::SuggestFrom(ComponentClass::All(), source.Key(), &ComponentClass::Name));
    object->Attach(known->Make());
}

void SceneBuilder::Fill(size_t node)
{
    _filling = node;
    if (!_nodes[node].Object)
        return;
    // A key without a known class is passed over, as AddComponent has failed on it already. The
    // type must match exactly: a component of a derived class isn't filled under its base's name.
    for (const Json& member : _nodes[node].Source->Items())
        if (const ComponentClass* known = SceneFile::IsComponent(member) ? ComponentClass::Find(member.Key()) : nullptr)
            for (Component* component : _nodes[node].Object->Components())
                if (typeid(*component) == known->Type())
                    SceneFile::Try([&] { FillComponent(*component, member.Expect(Json::Kind::Object)); });
}

void SceneBuilder::FillComponent(Component& component, const Json& values)
{
    const SceneFields fields = SceneFields::Of(component);
    // A component that binds a field of its own called enabled gets the value there. Otherwise the
    // value switches the component, and FillFields is told to skip that entry.
    const Json* enabled = fields.Find("enabled") ? nullptr : values.Find("enabled");
    if (enabled)
        component.SetEnabled(enabled->Flag());
    FillFields(fields, values, enabled);
}

void SceneBuilder::FillFields(const SceneFields& fields, const Json& values, const Json* known)
{
    for (const Json& value : values.Items())
        if (&value != known)
            SceneFile::Try(
                [&]
                {
                    const SceneFields::Field* field = fields.Find(value.Key());
                    if (!field)
                        value.Fail(values.Key() + " has no field " + value.Key()
                            + Shared::SuggestFrom(fields.All(), value.Key(), &SceneFields::Field::Name));
                    FillField(*field, value);
                });
}

void SceneBuilder::FillField(const SceneFields::Field& field, const Json& value)
{
    const FieldType& type = *field.Type;
    if (value.IsNull() || ReadValue(type, field.Place, value)) // null says that it is left out on purpose
        return;
    switch (type.Holds)
    {
    case FieldType::Kind::List:
    {
        const auto& items = value.Expect(Json::Kind::List).Items();
        // Resize answers with the number of places there are. Four values for an array of three
        // give 3 < 4, which fails before an element is written.
        if (type.Resize(field.Place, items.size()) < items.size())
            value.Fail(value.Key() + " holds " + std::to_string(type.Count) + " values at most");
        for (size_t i = 0; i < items.size(); ++i)
            SceneFile::Try([&] { FillField({value.Key(), type.At(field.Place, i), type.Element}, items[i]); });
        break;
    }
    case FieldType::Kind::Group: FillFields(SceneFields::Of(field), value.Expect(Json::Kind::Object), nullptr); break;
    case FieldType::Kind::Json:
        *static_cast<Shared::Ref<const Json>*>(field.Place) = std::shared_ptr<const Json>(_tree, &value);
        break;
    case FieldType::Kind::Template:
        *static_cast<Shared::Ref<const Template>*>(field.Place) = FindTemplate(value);
        break;
    case FieldType::Kind::Operation:
        if (value.Is() == Json::Kind::List) // an event tells several
            for (const Json& item : value.Items())
                FillField(field, item);
        else if (!type.SetOperation(field.Place, FindOperation(value)))
            value.Fail(value.Text() + " takes other values than " + std::string(field.Name) + " gives");
        break;
    default:
        if (!type.SetObject(field.Place, FindObject(value)))
        {
            const ComponentClass* wanted = ComponentClass::Find(*type.Class);
            value.Fail(value.Text() + " has no " + std::string(wanted ? wanted->Name() : type.Class->name()));
        }
    }
}

// Whether the node is called so; "Panel/Label" also names its parent.
bool SceneBuilder::IsAt(size_t node, std::string_view path) const
{
    // Without a slash, npos + 1 is 0 and the whole path is the name. "Menu/Panel/Label" needs
    // Label among this node's names, then asks the parent for "Menu/Panel". Each part has to be
    // the direct parent, and a root fails as long as a slash is left.
    const size_t slash = path.rfind('/');
    const auto& names = _nodes[node].Names;
    if (std::find(names.begin(), names.end(), path.substr(slash + 1)) == names.end())
        return false;
    if (slash == std::string_view::npos)
        return true;
    return _nodes[node].Parent != Nobody && IsAt(_nodes[node].Parent, path.substr(0, slash));
}

// Where names repeat, the one nearest in the tree is meant: that of the same list row, of the same button.
size_t SceneBuilder::Find(const Json& path) const
{
    const std::string_view text = path.Text();
    const std::string_view name = text.substr(text.rfind('/') + 1);
    std::vector<size_t> found;
    // Number 0 sorts before the others, so the search starts at the first entry of that name.
    for (auto i = std::lower_bound(_names.begin(), _names.end(), std::pair(name, size_t(0)));
        i != _names.end() && i->first == name; ++i)
        if (IsAt(i->second, text))
            found.push_back(i->second);
    if (found.size() <= 1)
        return found.empty() ? Nobody : found.front();

    // Widens the range from the node being filled to its parents until exactly one candidate
    // stands inside. Say Row 1 holds Button 2 and Label 3, and Row 4 holds Button 5 and Label 6.
    // For Label, seen from Button 5, the button's own range holds neither and Row 4's holds only
    // 6, so 6 is taken. Seen from a list at 0 around both rows, two stand inside at once, and no
    // wider range can part them.
    for (size_t around = _filling; around != Nobody; around = _nodes[around].Parent)
    {
        const auto isOutside = [&](size_t node) { return node < around || node >= _nodes[around].End; };
        const size_t outside = size_t(std::count_if(found.begin(), found.end(), isOutside));
        if (outside + 1 == found.size())
            return *std::find_if_not(found.begin(), found.end(), isOutside);
        if (outside < found.size())
            break;
    }
    path.Fail("several objects are called " + path.Text() + ": name the parent, too");
}

SceneObject* SceneBuilder::FindObject(const Json& path) const
{
    const size_t node = Find(path);
    if (node == Nobody)
        path.Fail("no object is called " + path.Text()
            + Shared::SuggestFrom(
                _names, path.Text().substr(path.Text().rfind('/') + 1), &std::pair<std::string_view, size_t>::first));
    if (!_nodes[node].Object)
        path.Fail(path.Text() + " is a template");
    return _nodes[node].Object;
}

Shared::Ref<const Template> SceneBuilder::FindTemplate(const Json& path) const
{
    const size_t node = Find(path);
    // An ordinary object of that name doesn't count, and a template file is looked for instead.
    // The Ref made here keeps the whole tree alive along with the node.
    if (node != Nobody && !_nodes[node].Object)
        return Shared::MakeRef<const Template>(std::shared_ptr<const Json>(_tree, _nodes[node].Source));
    const auto file = Template::Find(path.Text());
    if (!file)
        path.Fail("no template " + path.Text());
    return file;
}

// "WeaponUpgrade.OnTapBack": of the component of that class that is next above, else of the only one in the file;
// "Panel/Row.OnTapBack": of a component of that object.
std::any SceneBuilder::FindOperation(const Json& path) const
{
    const std::string& text = path.Text();
    const size_t dot = text.rfind('.');
    if (dot == std::string::npos)
        path.Fail("\"" + text + "\" should be like \"WeaponUpgrade.OnTapBack\"");
    const std::string target = text.substr(0, dot), operation = text.substr(dot + 1);

    std::vector<Component*> owners;
    const auto collect = [&owners](const SceneObject* object, const std::type_info* type)
    {
        for (Component* component : object->Components())
            if (!type || typeid(*component) == *type)
                owners.push_back(component);
    };
    if (const ComponentClass* known = ComponentClass::Find(target))
    {
        // Goes up from the object being filled and stops at the first one that has such a
        // component, going on past the root into the parent that Build was given.
        for (const SceneObject* o = _nodes[_filling].Object; o && owners.empty(); o = o->Parent())
            collect(o, &known->Type());
        if (owners.empty())
            for (const Node& node : _nodes)
                if (node.Object)
                    collect(node.Object, &known->Type());
        if (owners.size() > 1)
            path.Fail("there are several " + target + ": name the object");
    }
    else
        collect(FindObject(Json(path, path.Key(), target)), nullptr);

    Shared::Suggestion suggestion(operation);
    // The first component with the operation wins; the names the others offer are gathered for the
    // suggestion in the failure message.
    for (Component* owner : owners)
    {
        const SceneFields fields = SceneFields::Of(*owner);
        if (std::any found = fields.FindOperation(operation); found.has_value())
            return found;
        for (const SceneFields::Operation& other : fields.Operations())
            suggestion.Consider(other.Name);
    }
    path.Fail(owners.empty() ? "there is no " + target : target + " has no operation " + operation + suggestion.Text());
}

} // namespace Engine
