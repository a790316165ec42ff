#pragma once
#include "base/Text.hpp"
#include "core/App.hpp"
#include "engine/Platform.hpp"
#include "engine/Reply.hpp"
#include "records/master/common_names.hpp"
#include "records/master/tutorial_names.hpp"
#include "records/master/wall_defense_names.hpp"
#include "records/user/wall_defense_names.hpp"

#include <string>

namespace App
{

struct PartyEditQuestInfo;
struct SnsQuestData;
struct StoryTourAssetFolderPathList;

// What the hub asks of the folders that come after it; start-up fills these in. An empty one does nothing and answers
// with zero, which is always a good answer to go on with.
struct HubHooks
{
    // title
    static inline Callback<bool()> IsBusyReturnTitle; // the way back has begun: nothing needs to start it again
    // dialogs
    static inline Callback<Routine(std::string message)> OpenErrorModal; // ends when it is closed, as do the next
    static inline Callback<Routine(std::string message)> OpenNotice;
    static inline Callback<Routine(int64_t charaId, int64_t dramaSceneId)> OpenUnlockDramaDialog; // with its sound
    // tutorials
    static inline Callback<bool()> IsEnableAbilityPanelEditBySpecifyStyle;
    static inline Callback<MstTutorialTypeEnum(MstTutorialSceneTypeEnum sceneType, int64_t questId)> GetNeedTutorial;
    // dungeon
    static inline Callback<MstDestinyRouteTypeFlags()> GetDestinyRouteType; // chosen in the one that is loaded
    // draws
    static inline Callback<int64_t(int64_t gachaSetId)> TakeNextStepUp; // its step; the draw's film will show the round
    // the wall, while its scene is there
    static inline Callback<Ref<const MstWdRecord>()> GetWallDefenseRecord;
    static inline Callback<void()> InitWallDefenseMissionProgress; // notes how far the missions have come
    static inline Callback<void(const List<Ref<WalldefenseHelpNotification>>& notifications)> CheckHelpNotifications;
    // story tours
    static inline Callback<void(int64_t storyTourId, Callback<void(StoryTourAssetFolderPathList paths)> callback)>
        LoadStoryTourAssetFolderPath;
    // sharing
    static inline Callback<Ref<SnsQuestData>(const PartyEditQuestInfo& quest)> CreateSnsQuestData;
    // platform
    static inline Callback<void()> ScheduleNotifications, CancelNotifications;
    // assets
    static inline Callback<bool()> IsLoadingAssets;
    static inline Callback<std::string()> GetAssetBundleVersion; // the hash of the list that this client goes by
    static inline Callback<void()> ClearLatestSumCheckTime; // the next check of the bundles runs
    static inline Callback<Reply<bool>(std::string path)> WarmUpShaders; // that an asset lists

    static inline Callback<void()> ReturnFreeMemory = &Engine::ReturnFreeMemory;
};

} // namespace App
