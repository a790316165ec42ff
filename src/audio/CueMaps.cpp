#include "audio/CueMaps.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "records/master/audio.hpp"

namespace Shared
{

namespace
{

template <class Record, class F>
int64_t FindId(F&& isWanted)
{
    const auto row = MasterdataAccessor::Instance().Get<Record>().Find(isWanted);
    return row ? row->Id : 0;
}

} // namespace

Pellor::SystemSe::Cue SeMap::GetCue(SystemType systemType)
{
    using Pellor::SystemSe::Cue;
    switch (systemType)
    {
    case SystemType::Slide: return Cue::Se_Swipe;
    case SystemType::Fix: return Cue::Se_Fix;
    case SystemType::Close: return Cue::Se_Cancel;
    case SystemType::Lock: return Cue::Se_Cannot;
    default: return Cue::Se_Tap;
    }
}

int64_t SeMap::GetId(BundleCue cue)
{
    return FindId<MstAudioSeRecord>(
        [name = NameOf(cue)](const MstAudioSeRecord& row) { return row.CueName == name && row.FileId != 0; });
}

int64_t BgmMap::GetId(BundleCue cue)
{
    return FindId<MstAudioBgmRecord>([name = NameOf(cue)](const auto& row) { return row.CueName == name; });
}

int64_t AmbMap::GetId(BundleCue cue)
{
    return FindId<MstAudioAmbRecord>([name = NameOf(cue)](const auto& row) { return row.CueName == name; });
}

} // namespace Shared
