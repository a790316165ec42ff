#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "records/user/profile.hpp"

namespace App
{

// What the user settings act upon; the folders that come later fill these in at start-up.
struct StorageHooks
{
    // ui: the quality of what is drawn and the screen's resolution
    static inline Callback<void(OptionData::Graphic level)> ApplyGraphicSpec;
    // audio; 0 for what is muted
    static inline Callback<void(float bgm, float amb, float se, float voice)> ApplyVolume;
};

} // namespace App
