#pragma once
#include "assets/ILoadState.hpp"
#include "engine/sound/CueSheet.hpp"

namespace App
{

struct AudioCueInfo
{
    int32_t Id = 0;
    std::string CueName;
    int64_t Length = 0; // ms
};

// A cue sheet as it comes from wherever its path leads. A routine can wait for it.
class CueSheetResource final : public WaitObject
{
public:
    // All players share one; it goes when the last of them lets go of it.
    static Ref<CueSheetResource> Load(const std::string& path); // without extension

    explicit CueSheetResource(const std::string& path);

    bool IsLoadFinished(); // or it never comes
    bool KeepWaiting() override { return !IsLoadFinished(); }
    const std::shared_ptr<const CueSheet>& Sheet() const { return _sheet; } // null until then, and when it failed
    std::vector<AudioCueInfo> GetCueInfoList() const;

private:
    Ref<ILoadState> _file, _waveBank; // until both are there
    std::shared_ptr<const CueSheet> _sheet;
};

} // namespace App
