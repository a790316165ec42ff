#pragma once
#include "engine/Clip.hpp"
#include "engine/SceneFields.hpp"

#include <array>

namespace Engine
{

// One property of one object, as clips write it. It keeps the value that it found, so that the authored pose can come
// back.
class ClipChannel
{
public:
    // Throws, with the track's file and line, when there is no such object or property.
    ClipChannel(SceneObject* root, const Clip::Track& track);

    bool IsOf(const Clip::Track& track) const { return _name == track.Property && _path == track.Object; }
    void Write(const Clip::Track& track, float time);
    void WriteRest();

private:
    enum class Own
    {
        Active,
        At,
        Shift, // from where the object rests
        Size,
        Rotation,
        Scale
    };
    using Numbers = std::array<float, 4>;

    size_t Count() const; // of the numbers that it has; none when it takes its values as they are written
    Numbers Read() const;
    void Write(const Numbers& numbers);
    void WriteOwn(const Numbers& numbers);

    std::string _path, _name;
    Handle<SceneObject> _object;
    std::optional<Own> _own;
    Handle<Component> _component;
    SceneFields::Field _field{};
    Numbers _rest{};
    const Shared::Json* _written = nullptr;
};

} // namespace Engine
