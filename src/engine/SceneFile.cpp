/*
 * Reads an authored tree and puts templates in place before objects are built from it. Read parses
 * the file, PutTemplatesIn goes through the nodes from the leaves up, and Merge lays a node's own
 * members over a copy of the template it uses. The "use" entries left in the result feed NamesOf,
 * so a node can be found by its templates' names as well as its own. A missing or malformed file
 * gives a report and null.
 */
#include "engine/SceneFile.hpp"

#include "base/Log.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/Template.hpp"

#include <algorithm>
#include <filesystem>

namespace Engine::SceneFile
{

using Shared::Json;

namespace
{

void Merge(Json& node, const Json& changes);

void MergeChildren(Json& children, const Json& changes)
{
    for (const Json& change : changes.Items())
    {
        auto& known = children.Items();
        // Only the first name counts here: a child with the same one is changed, otherwise the
        // change is added as a new child.
        const auto same = std::find_if(known.begin(), known.end(),
            [name = NamesOf(change).front()](const Json& child) { return NamesOf(child).front() == name; });
        if (same == known.end())
        {
            known.push_back(change);
            continue;
        }
        Merge(*same, change);
        for (const Json& member : change.Items())
            if (member.Key() == "use") // it is called by these names as well
                same->Items().push_back(member);
    }
}

// Nodes grow together: components field by field, children by name; anything else is replaced.
void Merge(Json& node, const Json& changes)
{
    // A template's Label with text A and size 12, under a node that gives only text B, comes out
    // with text B and size 12. A component whose value is no object, such as null, replaces the
    // whole.
    for (const Json& change : changes.Items())
    {
        Json* member = node.Find(change.Key());
        if (change.Key() == "use")
            continue; // the template's own mark tells it already
        if (!member)
            node.Items().push_back(change);
        else if (change.Key() == "children")
            MergeChildren(*member, change);
        else if (IsComponent(change) && change.Is() == Json::Kind::Object)
            for (const Json& field : change.Items())
                if (Json* known = member->Find(field.Key()))
                    *known = field;
                else
                    member->Items().push_back(field);
        else
            *member = change;
    }
}

void PutTemplatesIn(Json& node)
{
    node.Expect(Json::Kind::Object);
    // Children come first, so that they are complete when Merge matches them by name with the
    // template's.
    if (Json* children = node.Find("children"))
        for (Json& child : children->Expect(Json::Kind::List), children->Items())
            PutTemplatesIn(child);

    const Json* use = node.Find("use");
    if (!use)
        return;
    const auto source = Template::Find(use->Text());
    if (!source)
        return Report(use->Where() + ": no template " + use->Text());
    // A copy, so that the template stays as it is for other nodes. The node is overwritten last,
    // because Merge still reads from it.
    Json merged = *source->Root();
    Merge(merged, node);
    node = std::move(merged);
}

} // namespace

std::shared_ptr<const Json> Read(const std::string& path)
{
    const auto text = ContentFiles::Read(path);
    if (!text)
    {
        Report(path + " is missing");
        return nullptr;
    }
    try
    {
        const auto root = std::make_shared<Json>(Json::Parse(*text, path));
        if (root->Is() == Json::Kind::List) // a scene: its roots
            for (Json& node : root->Items())
                PutTemplatesIn(node);
        else
        {
            PutTemplatesIn(*root);
            root->Items().push_back(
                Json(*root, "use", path)); // a node keeps the name of each template that it stems from
        }
        return root;
    }
    catch (const std::exception& error)
    {
        Report(error.what());
        return nullptr;
    }
}

std::vector<std::string> NamesOf(const Json& node)
{
    std::vector<std::string> names;
    // Later entries push earlier ones back, and a repeated name moves to the front instead of
    // standing twice. A "use" of Base, then one of Row, and the name First give First, Row, Base.
    const auto putFirst = [&names](std::string name)
    {
        std::erase(names, name);
        names.insert(names.begin(), std::move(name));
    };
    for (const Json& member : node.Items())
        if (member.Key() == "use") // the innermost template comes first
            putFirst(std::filesystem::path(member.Text()).stem());
    if (const Json* name = node.Find("name"))
        putFirst(name->Text());
    if (names.empty())
        node.Fail("a node needs a name");
    return names;
}

bool IsComponent(const Json& member)
{
    // A capital letter sets components apart from members such as name, children and use.
    return !member.Key().empty() && member.Key().front() >= 'A' && member.Key().front() <= 'Z';
}

void Report(const std::string& fault) { Shared::Log::Error("content", fault); }

} // namespace Engine::SceneFile
