#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

#include <memory>
#include <string>

namespace App
{

// What this folder asks of others. They fill these in at start-up; an empty one does nothing and answers with zero.
struct DialogHooks
{
    // assets
    using Hold = std::shared_ptr<void>; // the bundle stays loaded as long as somebody has it
    static inline Callback<Routine(std::string path, Answer<Hold> hold)> LoadSceneBundle;
    static inline Callback<void()> ClearAssetCache; // keeps what is in use
    static inline Callback<void()> SaveDownloadLog;
    static inline Callback<Routine()> CheckStorageFree; // asks the player to make room
    static inline Callback<void()> CancelDownloads;
    // hub
    static inline Callback<void()> RequestUnloadUnusedAssets;
    // title
    static inline Callback<void()> ReturnToTitle; // without logging in again
    // social
    static inline Callback<void()> HideCapturedScreen;
};

} // namespace App
