#pragma once
#include "base/Enum.hpp"
#include "core/App.hpp"
#include "engine/Callback.hpp"

namespace App
{

namespace SeMap
{

// What a control sounds like.
enum class SystemType
{
    Tap,
    Slide,
    Fix,
    Close,
    Lock
};

} // namespace SeMap

// What widgets ask of the folders that come after them; start-up fills these in.
struct UiHooks
{
    static inline Callback<void(SeMap::SystemType)> PlaySystemSe;
    static inline Callback<bool()> IsBusy; // a request or a load is under way: the back key waits
    static inline Callback<void()> ShowBackKeyRefused;
};

} // namespace App

ENUM_MEMBERS(App::SeMap::SystemType, {"Tap", 0}, {"Slide", 1}, {"Fix", 2}, {"Close", 3}, {"Lock", 4});
