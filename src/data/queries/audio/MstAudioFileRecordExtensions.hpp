// Where a sound is: its row names a cue and a file, the file a cue sheet with its wave bank. The same for music,
// effects, ambience and the voices of characters, styles and enemies.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/audio.hpp"

#include <map>
#include <string>

namespace App
{

struct AudioName
{
    int64_t FileId = 0;
    std::string CueSheetName, WaveBankName; // both or neither
};

AudioName GetAudioName(const MstAudioFileRecord* file);
bool IsSystem(const MstAudioFileRecord* file); // comes with the app; the others are downloaded

template <class Sound>
int64_t GetFileId(const MasterTable<Sound>& table, int64_t soundId)
{
    return FieldOf(table.Get(soundId), &Sound::FileId);
}

template <class Sound>
bool IsSystem(const MasterTable<Sound>& table, int64_t soundId, const MasterTable<MstAudioFileRecord>& files)
{
    return IsSystem(files.Get(GetFileId(table, soundId)));
}

template <class Sound>
AudioName GetAudioName(const MasterTable<Sound>& table, int64_t soundId, const MasterTable<MstAudioFileRecord>& files)
{
    const auto sound = table.Get(soundId);
    if (!sound || !files.IsLoaded())
        return {};
    AudioName name = GetAudioName(files.Get(sound->FileId));
    name.FileId = sound->FileId;
    return name;
}

// ---- voices

inline int64_t OwnerOf(const MstAudioVoiceCharaRecord& voice) { return voice.CharaId; }
inline int64_t OwnerOf(const MstAudioVoiceStyleRecord& voice) { return voice.StyleId; }
inline int64_t OwnerOf(const MstAudioVoiceEnemyRecord& voice) { return voice.EnemyId; }

template <class Voice>
Ref<const Voice> GetVoiceRecord(const MasterTable<Voice>& table, int64_t ownerId, std::string_view cueName)
{
    return table.Find([&](const Voice& voice) { return OwnerOf(voice) == ownerId && voice.CueName == cueName; });
}

template <class Voice>
std::map<int64_t, Ref<const Voice>> GetVoiceTagTable(const MasterTable<Voice>& table, int64_t ownerId)
{
    std::map<int64_t, Ref<const Voice>> voices;
    for (const Voice& voice : table)
        if (OwnerOf(voice) == ownerId && voice.TagId > 0)
            voices[voice.TagId] = table.Of(voice);
    return voices;
}

} // namespace App
