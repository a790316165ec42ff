#pragma once
#include "engine/sound/SoundWave.hpp"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine
{

// The sounds of one file, each with a number and a name:
// { "cues": [{ "id": 0, "name": "Decide", "file": "Decide.ogg", "loop": [0, 48000] }] }
// Sound files stand beside the sheet; the loop, in frames, may be left out.
class CueSheet
{
public:
    struct Cue
    {
        int32_t Id = 0;
        std::string Name;
        std::shared_ptr<const SoundWave> Wave;

        int64_t Length() const { return static_cast<int64_t>(Wave->Frames() * 1000 / SoundWave::Rate); } // ms
    };

    static std::shared_ptr<const CueSheet> Load(const std::string& path); // null, and a warning, when anything is wrong

    const std::vector<Cue>& Cues() const { return _cues; }
    const Cue* Find(std::string_view name) const;
    const Cue* Find(int32_t id) const;

private:
    std::vector<Cue> _cues;
};

} // namespace Engine
