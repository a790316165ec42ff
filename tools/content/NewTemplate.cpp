/*
 * Writes a first scene or template for a component class, laid out from what the class itself
 * declares. NewTemplate makes one instance and walks through its fields; for those that refer to
 * something, Sketch adds placeholder children and gives back the value to write, such as the name
 * of a child. The fields must therefore be walked before the children are collected. A window or a
 * screen then gets its frame, and the whole is put together as text and written in one go.
 */
#include "tools/content/NewTemplate.hpp"

#include "base/SafeFile.hpp"
#include "base/Suggestion.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Scene.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"

#include <cctype>
#include <filesystem>
#include <ostream>
#include <sstream>

namespace Content
{

using namespace Engine;

namespace
{

enum class Around // what is around the component's own things
{
    None,
    Screen,
    Window // lit paper
};

// A column of placeholders after another, from the upper left corner.
class Sketch
{
public:
    // The numbers bound a column: in a window, which is 1080 by 640, things go from 104 down to
    // 616, otherwise from 88 to 696.
    Sketch(const std::string& folder, Around around)
        : _folder(folder),
          _around(around),
          _top(around == Around::Window ? 104 : 88),
          _bottom(around == Around::Window ? 616 : 696)
    {
    }

    // Each name begins with those of the groups around it: title in the group panel becomes
    // PanelTitle. Fields without a value are left out, and a group of only such fields comes to
    // {}, which Value takes for empty.
    std::string Fields(const SceneFields& fields, const std::string& prefix = "")
    {
        std::string text;
        for (const SceneFields::Field& field : fields.All())
            if (const std::string value = Value(field, prefix + NameFor(field.Name)); !value.empty())
                text += (text.empty() ? "" : ", ") + Quoted(field.Name) + ": " + value;
        return "{" + text + "}";
    }

    const std::vector<std::string>& Children() const { return _children; }

private:
    static std::string Quoted(std::string_view text) { return "\"" + std::string(text) + "\""; }

    static std::string NameFor(std::string_view field)
    {
        std::string name(field);
        name[0] = char(std::toupper(name[0]));
        return name;
    }

    // What the file says for a field; empty for plain values, which the code sets.
    std::string Value(const SceneFields::Field& field, const std::string& name)
    {
        switch (field.Type->Holds)
        {
        case FieldType::Kind::Object: return Add(name, Vector2(320, 120), "");
        case FieldType::Kind::Template: return Add(name, Vector2(320, 64), R"("template": true)");
        case FieldType::Kind::Component: return AddComponent(name, *field.Type->Class);
        case FieldType::Kind::Group:
        {
            const std::string fields = Fields(SceneFields::Of(field), name);
            return fields == "{}" ? "" : fields;
        }
        case FieldType::Kind::List:
        {
            std::string items;
            // Asks for two items but goes by the number that Resize gives back. This changes the
            // sample component itself. A list called slots gets Slots1 and Slots2; an item without
            // a value leaves the whole list out.
            const size_t count = field.Type->Resize(field.Place, 2);
            for (size_t i = 0; i < count; ++i)
            {
                const SceneFields::Field item{field.Name, field.Type->At(field.Place, i), field.Type->Element};
                const std::string value = Value(item, name + std::to_string(i + 1));
                if (value.empty())
                    return "";
                items += (i ? ", " : "") + value;
            }
            return "[" + items + "]";
        }
        default: return "";
        }
    }

    // That of a component is called like it; the first one where there are several.
    std::string FindTemplate(const std::string& className) const
    {
        // A directory is walked in no set order, so the smallest name is taken and each run gives
        // the same. The file must also have the class as a member: templates/ui/Clock.json with
        // "Clock": { in it gives ui/Clock.
        const std::filesystem::path templates = _folder + "/templates";
        std::string found;
        if (std::filesystem::is_directory(templates))
            for (const auto& entry : std::filesystem::recursive_directory_iterator(templates))
                if (entry.path().filename() == className + ".json"
                    && Shared::ReadWholeFile(entry.path()).value_or("").find(Quoted(className) + ": {")
                        != className.npos)
                    if (const std::string name = std::filesystem::relative(entry.path(), templates).replace_extension();
                        found.empty() || name < found)
                        found = name;
        return found;
    }

    std::string AddComponent(const std::string& name, const std::type_info& type)
    {
        const ComponentClass* known = ComponentClass::Find(type);
        if (!known)
            return "null"; // an interface, or a class that others derive from
        // Such a child gets no place or size here, and the next placeholder stands where it would
        // have stood without it.
        if (const std::string ready = FindTemplate(std::string(known->Name())); !ready.empty())
        {
            _children.push_back("{\"name\": " + Quoted(name) + ", \"use\": " + Quoted(ready) + "}");
            return Quoted(name);
        }
        // The component is really made and attached, as dynamic_cast needs an instance to tell
        // what a class derives from; a subclass of Button thus gets the look of a button. The
        // object must stay until the last of these tests is done.
        auto* object = new SceneObject(name);
        Component* component = known->Make();
        SceneObject::Assemble(
            [&]() -> SceneObject*
            {
                object->Attach(component);
                return nullptr;
            });
        const std::string caption = Quoted(name);
        std::string member = Quoted(known->Name()) + ": {}";
        Vector2 size{320, 120};
        // Told by its name and before Button, so it gets this look whatever it derives from. The
        // member is replaced, not added to: only the template to use is written, not the class.
        if (known->Name() == "AppButton")
        {
            size = {320, 64};
            member = R"("use": "ui/ButtonNight", "children": [{"name": "Label", "Label": {"Text": )" + caption + "}}]";
        }
        else if (dynamic_cast<InputField*>(component))
        {
            size = {320, 56};
            member = R"("use": "ui/Field")";
        }
        else if (dynamic_cast<Button*>(component))
        {
            size = {320, 64};
            member += R"(, "Image": {"Tint": "row"}, "children": [{"name": "Label", "anchor": "stretch", "Label": )"
                      R"({"Text": )"
                + caption + R"(, "Align": "Centre"}}])";
        }
        else if (dynamic_cast<Label*>(component))
        {
            size = {320, 40};
            member = Quoted(known->Name()) + R"(: {"Text": )" + caption
                + (_around == Around::Window ? R"(, "Tint": "onPaper"})" : "}");
        }
        else if (dynamic_cast<Image*>(component))
        {
            size = {120, 120};
            member = Quoted(known->Name()) + R"(: {"Tint": "line"})";
        }
        else if (dynamic_cast<ClipPlayer*>(component))
            member = R"("ClipPlayer": {"clips": {"In": {}, "Loop": {"loop": true}, "Out": {}}})";
        object->Destroy();
        return Add(name, size, member);
    }

    // Adds a child at the next free place and gives back its quoted name, by which the field
    // refers to it.
    std::string Add(const std::string& name, Vector2 size, const std::string& members)
    {
        constexpr float Column = 344, Gap = 8;
        if (_around == Around::Screen && (name == "BackButton" || name == "Header")) // the frame has them
            return Quoted(name);
        // Both names come out as CloseButton, with no child added.
        if (_around == Around::Window && (name == "BackButton" || name == "CloseButton"))
            return Quoted("CloseButton");
        // In a window, things 120 high with the gap of 8 start at 104, 232, 360 and 488. A fifth
        // would end at 736, beyond 616, and so goes to x 368 and y 104.
        if (_place.Y + size.Y > _bottom)
            _place = {_place.X + Column, _top};
        std::ostringstream node;
        // The y of "at" is written negative, while _place.Y grows downwards.
        node << "{\"name\": " << Quoted(name) << R"(, "anchor": "top left", "at": [)" << _place.X << ", " << -_place.Y
             << "], \"size\": [" << size.X << ", " << size.Y << "]" << (members.empty() ? "" : ", ") << members << "}";
        _children.push_back(node.str());
        _place.Y += size.Y + Gap;
        return Quoted(name);
    }

    const std::string& _folder;
    const Around _around;
    const float _top, _bottom;
    // Needs _top, which is declared above it and so is set first.
    Vector2 _place{24, _top};
    std::vector<std::string> _children;
};

// What every screen has around its own things.
std::vector<std::string> ScreenFrame(const std::string& className, const SceneFields& fields)
{
    std::string back;
    // Only a class that has this operation gets a back button, since OnClick names it.
    if (fields.FindOperation("OnTapBack").has_value())
        back = R"({"name": "BackButton", "AppButton": {"OnClick": ")" + className + R"(.OnTapBack"}}, )";
    return {R"({"name": "Backdrop", "use": "ui/Backdrop"})",
        R"({"name": "Header", "use": "ui/Header", "children": [)" + back + R"({"name": "Titles", "children": [)"
            + R"({"name": "Title", "Label": {"Text": ")" + className + R"("}}]}, )"
            + R"({"name": "Counters", "active": false}, {"name": "MenuButton", "active": false}]})"};
}

// Turns all children into one, the window, with the title before them.
std::string LayOnPaper(const std::string& className, const std::vector<std::string>& children)
{
    std::string text =
        R"({"name": "Window", "use": "ui/Window", "anchor": "middle", "size": [1080, 640], "children": [)"
        R"({"name": "Title", "Label": {"Text": ")"
        + className + R"("}})";
    for (const std::string& child : children)
        text += ",\n            " + child;
    return text + "\n        ]}";
}

} // namespace

bool NewTemplate(const std::string& folder, const std::string& className, const std::string& name, std::ostream& out)
{
    const bool isScene = name.starts_with("scenes/");
    const std::string path = folder + "/" + (isScene ? name + ".json" : Template::PathOf(name));
    const ComponentClass* known = ComponentClass::Find(className);
    if (!known)
    {
        out << "no component is called " << className
            << Shared::SuggestFrom(ComponentClass::All(), className, &ComponentClass::Name)
            << "; a new one is there when hovra-content was built again\n";
        return false;
    }
    if (!Shared::IsInnerPath(name) || std::filesystem::exists(path))
    {
        out << path << " stands already\n";
        return false;
    }

    // The sample must live as long as fields, whose places point into it.
    const std::unique_ptr<Component> component(known->Make());
    const SceneFields fields = SceneFields::Of(*component);
    // A scene gets the frame of a screen even when its class ends with Window.
    const Around around = isScene ? Around::Screen : className.ends_with("Window") ? Around::Window : Around::None;
    Sketch sketch(folder, around);
    // Fills the sketch as well, so it must come before Children().
    const std::string values = sketch.Fields(fields);
    std::vector<std::string> children = sketch.Children();
    if (around == Around::Window)
        children = {LayOnPaper(className, children)};
    else if (around == Around::Screen)
    {
        const auto frame = ScreenFrame(className, fields);
        // The frame goes in front of the component's own things, the backdrop first.
        children.insert(children.begin(), frame.begin(), frame.end());
    }

    // A scene file is a list, here of one object; a template is the object alone.
    std::string text = isScene ? "[{\n" : "{\n";
    for (const auto& operation : fields.Operations())
        text.append("    // controls may call ").append(className).append(".").append(operation.Name).append("\n");
    if (isScene)
        text += "    \"name\": \"" + className + "\", \"Canvas\": {},\n";
    text += "    \"anchor\": \"stretch\",\n    \"" + className + "\": " + values + ",\n    \"children\": [";
    for (const std::string& child : children)
        text += (&child == &children.front() ? "\n        " : ",\n        ") + child;
    text += isScene ? "\n    ]\n}]\n" : "\n    ]\n}\n";
    const bool isWritten = Shared::WriteFileSafely(path, text);
    out << path << (isWritten ? "\n" : " can't be written\n");
    // Runs after a failed write, too; the ways out above come before any object is made.
    Scene::Clear();
    return isWritten;
}

} // namespace Content
