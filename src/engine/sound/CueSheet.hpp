#pragma once
#include "engine/sound/SoundReader.hpp"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace Engine
{

// Sounds that belong together, each with a number and a name. A sheet is a pair of files: what there is,
// { "cues": [{ "id": 3, "name": "Se_Tap", "sound": 0, "loop": [0, 48000] }] }
// and the wave bank, Ogg Vorbis files joined end to end, of which a cue names one. The loop, in frames, may be left
// out.
class CueSheet
{
public:
    struct Cue
    {
        int32_t Id = 0;
        std::string Name;
        size_t Sound = 0; // in the wave bank
        size_t Frames = 0, LoopStart = 0, LoopEnd = 0;

        size_t RoundFrames() const { return LoopEnd > 0 ? LoopEnd - LoopStart : Frames; }
        int64_t Length() const { return static_cast<int64_t>(RoundFrames() * 1000 / SoundWave::Rate); } // ms
    };

    // Null, and a warning, when anything is wrong.
    static std::shared_ptr<const CueSheet> Load(const std::string& path, const std::string& bankPath);

    const std::vector<Cue>& Cues() const { return _cues; }
    const Cue* Find(std::string_view name) const;
    const Cue* Find(int32_t id) const;
    std::unique_ptr<SoundReader> Open(const Cue& cue) const; // null when its file has gone

private:
    std::unique_ptr<SoundReader> OpenSound(const Cue& cue) const;

    std::string _bankPath;
    std::vector<Cue> _cues;
    mutable std::map<size_t, std::shared_ptr<const SoundWave>> _waves; // of short sounds that were played
};

} // namespace Engine
