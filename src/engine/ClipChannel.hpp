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
    void Show(const Clip::Track& track, float time); // one clip alone
    void ShowRest(); // the value that it found

    // Several clips: each comes over those before it, then the outcome is shown.
    struct Share
    {
        int Layer = 0; // clips of one layer grow out of each other, and lie over those of lower ones
        float Weight = 1; // against the lower layers
        float Growth = 1; // against the earlier ones of its layer
    };
    void Begin() { _layer = None; }
    void Mix(const Clip::Track& track, float time, const Share& share);
    void MixNothing(const Share& share); // the clip leaves it alone, an earlier one of the layer didn't
    bool IsIn(int layer) const { return _layer == layer; }
    void Finish();

private:
    static constexpr int None = -1;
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
    bool IsStep() const; // goes from one value to the next, with nothing in between
    Numbers NumbersAt(const Clip::Track& track, float time) const;
    Numbers Between(const Numbers& from, const Numbers& to, float share) const;
    void Write(const Numbers& numbers);
    void WriteOwn(const Numbers& numbers);

    std::string _path, _name;
    Handle<SceneObject> _object;
    std::optional<Own> _own;
    Handle<Component> _component;
    SceneFields::Field _field{};
    Numbers _rest{};
    const Shared::Json* _written = nullptr;

    int _layer = None; // the last one that came over it in this frame
    Numbers _value{}, _below{}; // with that layer so far; without it
    const Shared::Json* _next = nullptr; // what isn't numbers: the last one counts
};

} // namespace Engine
