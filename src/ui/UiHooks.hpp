#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "records/audio/control_sounds.hpp"

namespace App
{

// What widgets ask of the folders that come after them; start-up fills these in.
struct UiHooks
{
    static inline Callback<void(SeMap::SystemType)> PlaySystemSe;
    static inline Callback<bool()> IsBusy; // a request or a load is under way: the back key does nothing
    static inline Callback<void()> ShowBackKeyRefused;
    static inline Callback<void()> DeleteShaderCache;
};

} // namespace App
