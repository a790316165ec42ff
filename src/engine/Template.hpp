#pragma once
#include "base/Json.hpp"
#include "base/Ref.hpp"
#include "engine/SceneObject.hpp"

#include <string>

namespace Engine
{

// An authored tree of objects of which copies are made: a file below `templates/`, or a node of another file that is
// marked as a template. It never changes.
class Template
{
public:
    explicit Template(std::shared_ptr<const Shared::Json> root) : _root(std::move(root)) {}

    // "ui/ButtonLamp" stands in templates/ui/ButtonLamp.json. Null, with a line in the log, when it is missing or
    // damaged.
    static Shared::Ref<const Template> Find(const std::string& name);
    static void Forget(const std::string& path); // the file has gone; copies and holders stay as they are

    static constexpr const char* Folder = "templates/";
    static std::string PathOf(const std::string& name) { return Folder + name + ".json"; }

    const std::shared_ptr<const Shared::Json>& Root() const { return _root; }

private:
    std::shared_ptr<const Shared::Json> _root; // with the templates that it uses put in
};

// Makes a copy below the parent, or in the active scene. Its components have woken when this returns; whoever has to
// set them up before makes it inside SceneObject::Assemble.
SceneObject* Instantiate(const Shared::Ref<const Template>& source, SceneObject* parent = nullptr);
template <class T>
Handle<T> Instantiate(const Shared::Ref<const Template>& source, SceneObject* parent = nullptr)
{
    return Instantiate(source, parent)->Get<T>();
}

} // namespace Engine
