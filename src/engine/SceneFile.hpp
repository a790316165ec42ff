#pragma once
#include "base/Json.hpp"

#include <exception>
#include <memory>
#include <string>
#include <vector>

// Reads authored trees of objects. content/README.md describes their form.
namespace Engine::SceneFile
{

// The tree of a scene or template file, with every template that it uses put in. Null, with a line in the log, when the
// file is missing or damaged.
std::shared_ptr<const Shared::Json> Read(const std::string& path);

bool IsComponent(const Shared::Json& member); // of a node: the others are its own properties

// A node is called by its name or by that of a template that it stems from; its object gets the first one.
std::vector<std::string> NamesOf(const Shared::Json& node);

void Report(const std::string& fault); // with its file and line; whatever is sound goes on

// A fault costs what it stands on, not the scene.
template <class F>
void Try(F&& step)
{
    try
    {
        step();
    }
    catch (const std::exception& error)
    {
        Report(error.what());
    }
}

} // namespace Engine::SceneFile
