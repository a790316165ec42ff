#pragma once
#include "base/Ref.hpp"

#include <string>
#include <typeindex>

namespace Engine
{

// Something that was read from the content: a Template, a Picture, a Clip, or the bytes of any other file as a
// std::string.
// Whoever keeps what As() gives keeps it in memory.
class Asset
{
public:
    template <class T>
    Asset(std::string name, std::shared_ptr<const T> object)
        : _name(std::move(name)),
          _object(std::move(object)),
          _type(typeid(T))
    {
    }

    // Reads "templates/ui/Tab.json", "pictures/ui/tab.png", "clips/person.json#Run" or another file of the content and
    // of the open bundles.
    // As<...>() is null when it is missing or damaged, which the log tells.
    static Asset ReadFile(const std::string& file);

    const std::string& Name() const { return _name; } // of the file, without folders and extension
    template <class T>
    Shared::Ref<const T> As() const // null when it is something else
    {
        return _type == typeid(T) ? std::static_pointer_cast<const T>(_object) : nullptr;
    }
    explicit operator bool() const { return _object != nullptr; }

private:
    std::string _name;
    std::shared_ptr<const void> _object;
    std::type_index _type;
};

} // namespace Engine
