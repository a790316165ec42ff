#pragma once
#include "base/Json.hpp"
#include "base/Ref.hpp"
#include "engine/Ease.hpp"

#include <string>
#include <vector>

namespace Engine
{

// What a clip tells whoever listens when it passes a certain moment.
struct ClipEvent
{
    float Time = 0;
    std::string Name; // also of the operation that it calls on the player's object
    int Number = 0;
    std::string Text;
    std::string Clip{}; // the name of the one that told it
    float Left = 0; // how much of that clip follows, in its own seconds
};

// How some properties of some objects change over time. It never changes itself; many players may share it.
//   {"loop": true, "events": [[0.2, "OnShown", 3, "text"], [0.4, "OnHit", 50, {"Last": true}]],
//    "Header": {"shift": [[0, [0, 64]], [0.27, [0, 0], "OutQuad"]], "Image.Tint": [[0, "ink"], [0.27, "lamp"]]}}
// The object is seen from the player's: "." is that one itself. Lower-case properties are the object's own.
class Clip
{
public:
    struct Key
    {
        float Time = 0;
        std::vector<float> Numbers; // also of a colour; empty for a text
        const Shared::Json* Value = nullptr;
        Ease Way = Ease::Linear; // from the key before to this one
    };
    struct Track
    {
        std::string Object, Property;
        const Shared::Json* Source = nullptr;
        std::vector<Key> Keys;
    };

    // Throws with file and line when the text makes no sense.
    explicit Clip(std::shared_ptr<const Shared::Json> source);
    static Shared::Ref<const Clip> Of(const std::shared_ptr<const Shared::Json>& source); // the same for all who ask

    // A set stands in a file: "clips/person.json" is one, and "clips/person.json#Run" a clip of it. Null when missing.
    static constexpr const char* Folder = "clips/";
    static std::shared_ptr<const Shared::Json> FindSet(const std::string& file);
    static Shared::Ref<const Clip> Find(const std::string& file);

    float Length() const { return _length; }
    bool IsLooping() const { return _isLooping; }
    const std::vector<Track>& Tracks() const { return _tracks; }
    const std::vector<ClipEvent>& Events() const { return _events; } // in the order of their times

private:
    std::shared_ptr<const Shared::Json> _source;
    float _length = 0;
    bool _isLooping = false;
    std::vector<Track> _tracks;
    std::vector<ClipEvent> _events;
};

} // namespace Engine
