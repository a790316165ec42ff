#include "data/queries/audio/MstAudioFileRecordExtensions.hpp"

namespace App
{

namespace
{

bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\r\n") == text.npos; }

} // namespace

AudioName GetAudioName(const MstAudioFileRecord* file)
{
    if (!file || IsBlank(file->Acb) || IsBlank(file->Awb))
        return {};
    return {file->Id, file->Acb, file->Awb};
}

bool IsSystem(const MstAudioFileRecord* file)
{
    return file && MstAudioTypeEnum::SystemBgm <= file->AudioType && file->AudioType <= MstAudioTypeEnum::SystemVoice;
}

} // namespace App
