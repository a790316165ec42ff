#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

namespace App
{

// What this folder asks of others. They fill these in at start-up; an empty one does nothing and answers with zero.
struct DialogHooks
{
    // assets
    static inline Callback<void()> SaveDownloadLog;
    static inline Callback<Routine()> CheckStorageFree; // asks the player to make room
    static inline Callback<void()> CancelDownloads;
    // hub
    static inline Callback<void()> RequestUnloadUnusedAssets;
    // title
    static inline Callback<void()> ReturnToTitle; // without logging in again
};

} // namespace App
