/*
 * Connects the game with the plugins that stand in for the phone. PhoneObject::Class() finds or
 * makes a plugin by class name, and PhonePlugin::Call() runs one of its operations. Phone::Tell()
 * goes the other way, to components in the scenes, and Phone::Note() adds lines to text files.
 */
#include "platform/phone/Phone.hpp"

#include "base/Log.hpp"
#include "engine/Platform.hpp"
#include "engine/Scene.hpp"
#include "engine/SceneFields.hpp"
#include "platform/phone/Plugins.hpp"

#include <filesystem>
#include <fstream>

namespace App
{

namespace
{

std::map<std::string, std::shared_ptr<PhonePlugin>>& Classes()
{
    static std::map<std::string, std::shared_ptr<PhonePlugin>> classes;
    return classes;
}

void ForEachOf(SceneObject* object, const std::string& name, const std::function<void(SceneObject*)>& visit)
{
    if (object->Name == name)
        visit(object);
    // Walks a copy of the children, so the loop holds even if a visit changes the list.
    for (SceneObject* child : std::vector(object->Children()))
        ForEachOf(child, name, visit);
}

} // namespace

PhoneValue PhonePlugin::Call(std::string_view operation, const std::vector<PhoneValue>& arguments)
{
    const auto known = _operations.find(operation);
    if (known == _operations.end())
        throw std::invalid_argument("the phone has no " + std::string(operation));
    return known->second(arguments);
}

PhoneObject PhoneObject::Class(const std::string& name)
{
    // A plugin is made at the first request and shared afterwards, along with its state. If none
    // can be made, the entry stays null and the next request tries again.
    auto& plugin = Classes()[name];
    if (!plugin)
        plugin = MakePhonePlugin(name);
    if (!plugin)
        throw std::invalid_argument("the phone has no " + name);
    return PhoneObject(plugin);
}

void Phone::SetClass(const std::string& name, std::shared_ptr<PhonePlugin> plugin)
{
    // Objects already handed out keep the plugin they have; only later lookups get this one.
    Classes()[name] = std::move(plugin);
}

void Phone::Tell(const std::string& objectName, const std::string& operation, const std::string& text)
{
    // Collects first and calls afterwards, because a called operation may change the scenes being
    // walked. If nothing fits, the text is dropped without an error.
    std::vector<Callback<void(const std::string&)>> calls;
    for (const auto& scene : Scene::All())
        for (SceneObject* root : scene->Roots())
            ForEachOf(root, objectName,
                [&](SceneObject* object)
                {
                    for (Component* component : object->Components())
                        if (const auto call =
                                FitOperation<const std::string&>(SceneFields::Of(*component).FindOperation(operation)))
                            calls.push_back(*call);
                });
    for (const auto& call : calls)
        call(text);
}

std::string Phone::NotePath(const std::string& book) { return Folders::Private() + "/phone/" + book + ".txt"; }

void Phone::Note(const std::string& book, const std::string& line)
{
    const std::filesystem::path path = NotePath(book);
    std::error_code error;
    // The error isn't looked at here: without the folder the file below can't be opened, and that
    // gives the warning.
    std::filesystem::create_directories(path.parent_path(), error);
    if (!(std::ofstream(path, std::ios::app) << line << "\n"))
        Log::Warning("phone", "nothing more can be written down in ", path.filename().string());
}

} // namespace App
