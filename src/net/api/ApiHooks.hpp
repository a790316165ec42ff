#pragma once
#include "base/Text.hpp"
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

#include <string>

namespace App
{

// What calls to the game server ask of the folders that come later; start-up fills these in.
struct ApiHooks
{
    // dialogs: the system's dialog with one button; ends when it is closed
    static inline Callback<Routine(std::string title, std::string message)> OpenDialog;
    // title: without logging in again; a message is shown there
    static inline Callback<void(std::string message)> ReturnToTitle;
    // platform
    static inline Callback<void()> OpenStorePage;
    // hub: the version of the design data, empty before there are any
    static inline Callback<Text()> MasterVersion;
    static inline Callback<bool(Text serverVersion)> IsNeedUpdateMasterData;
    static inline Callback<Routine(Text serverVersion)> UpdateMaster;
};

} // namespace App
