/*
 * Turns an audio file's row into the names of its sheet and wave bank, and tells system files by
 * their type.
 */
#include "data/queries/audio/MstAudioFileRecordExtensions.hpp"

#include "core/util/StringExtensions.hpp"

namespace App
{

AudioName GetAudioName(const MstAudioFileRecord* file)
{
    // One blank name empties the whole result, id included; the overload for tables sets FileId
    // again afterwards.
    if (!file || StringExtensions::IsBlank(file->Acb) || StringExtensions::IsBlank(file->Awb))
        return {};
    return {file->Id, file->Acb, file->Awb};
}

bool IsSystem(const MstAudioFileRecord* file)
{
    return file && MstAudioTypeEnum::SystemBgm <= file->AudioType && file->AudioType <= MstAudioTypeEnum::SystemVoice;
}

} // namespace App
