#pragma once
#include "base/Json.hpp"
#include "engine/SceneFields.hpp"

#include <memory>
#include <string>
#include <vector>

namespace Engine
{

// Makes the objects of an authored tree, then fills in the fields of their components. Whoever calls it lets them wake.
class SceneBuilder
{
public:
    // The tree as SceneFile::Read gives it: one node, or a list of roots. Returns the (first) root.
    static SceneObject* Build(const std::shared_ptr<const Shared::Json>& tree, SceneObject* parent = nullptr);
    // Makes the scene of scenes/NAME.json; false when there is none.
    static bool BuildScene(const std::string& name);

private:
    static constexpr size_t Nobody = size_t(-1);
    struct Node
    {
        const Shared::Json* Source;
        SceneObject* Object; // null for a template
        size_t Parent, End; // everything from here to End stands below it
        std::vector<std::string> Names;
    };

    explicit SceneBuilder(std::shared_ptr<const Shared::Json> tree) : _tree(std::move(tree)) {}

    void Make(const Shared::Json& source, size_t parentNode, SceneObject* parent);
    static void AddComponent(SceneObject* object, const Shared::Json& source);

    void Fill(size_t node);
    void FillComponent(Component& component, const Shared::Json& values);
    void FillFields(const SceneFields& fields, const Shared::Json& values, const Shared::Json* known);
    void FillField(const SceneFields::Field& field, const Shared::Json& value);

    size_t Find(const Shared::Json& path) const;
    bool IsAt(size_t node, std::string_view path) const;
    SceneObject* FindObject(const Shared::Json& path) const;
    Shared::Ref<const Template> FindTemplate(const Shared::Json& path) const;
    std::any FindOperation(const Shared::Json& path) const;

    std::shared_ptr<const Shared::Json> _tree;
    std::vector<Node> _nodes;
    std::vector<std::pair<std::string_view, size_t>> _names; // of the nodes, sorted
    size_t _filling = 0; // the node whose component is being filled in
};

} // namespace Engine
