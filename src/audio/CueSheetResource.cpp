#include "audio/CueSheetResource.hpp"

#include "assets/AssetManager.hpp"
#include "core/define/FileExtensionDefine.hpp"

#include <map>

namespace App
{

Ref<CueSheetResource> CueSheetResource::Load(const std::string& path)
{
    static std::map<std::string, std::weak_ptr<CueSheetResource>> resources;
    std::weak_ptr<CueSheetResource>& known = resources[path];
    Ref<CueSheetResource> resource = known.lock();
    if (!resource || (resource->IsLoadFinished() && !resource->Sheet()))
        known = resource = MakeRef<CueSheetResource>(path);
    return resource;
}

CueSheetResource::CueSheetResource(const std::string& path)
    : _file(AssetManager::Instance()->Load<std::string>({path + std::string(FileExtensionDefine::Acb)})),
      _waveBank(AssetManager::Instance()->Load<std::string>({path + std::string(FileExtensionDefine::Awb)}))
{
}

bool CueSheetResource::IsLoadFinished()
{
    if (!_file || !_file->IsDone() || !_waveBank->IsDone())
        return !_file;
    if (!_file->IsError() && !_waveBank->IsError())
        _sheet = CueSheet::Load(_file->FullPath(), _waveBank->FullPath());
    for (Ref<ILoadState>* state : {&_file, &_waveBank})
        std::exchange(*state, nullptr)->Unload();
    return true;
}

std::vector<AudioCueInfo> CueSheetResource::GetCueInfoList() const
{
    std::vector<AudioCueInfo> infos;
    if (_sheet)
        for (const CueSheet::Cue& cue : _sheet->Cues())
            infos.push_back({cue.Id, cue.Name, cue.Length()});
    return infos;
}

} // namespace App
