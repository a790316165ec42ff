/*
 * Reads a drama scene's status. A scene counts as unlocked when it is either read or unread; a
 * null one is none of these.
 */
#pragma once
#include "records/user/progress.hpp"

namespace Shared
{

constexpr size_t ReadFlagsMaxLen = 10'000;

inline bool IsRead(const DramaSceneData* scene) { return scene && scene->CurStatus == DramaSceneData::Status::Read; }
inline bool IsUnread(const DramaSceneData* scene)
{
    return scene && scene->CurStatus == DramaSceneData::Status::Unread;
}
inline bool IsUnlock(const DramaSceneData* scene) { return IsRead(scene) || IsUnread(scene); }

} // namespace Shared
