#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Coroutine.hpp"
#include "engine/SceneObject.hpp"
#include "hub/camp/CampSetting.hpp"
#include "hub/party/ClientPartyData.hpp"

namespace App
{

// What the story map opens over itself, each in a part of the game of its own. While one is empty, its button is off.
struct MapHooks
{
    // What a skipped quest was worth for a story tour that is on.
    struct SkippedTour
    {
        Ref<ClientPartyData> Party;
        List<Ref<ItemModel>> Rewards = List<Ref<ItemModel>>::Empty(); // of the tour's kind
        List<Ref<EventItemData>> EventItemsBefore;
        List<Ref<StoryTourInfo>> StoryTourInfosBefore;
        int64_t WorldLayerId = 0;
    };

    static inline Callback<Routine(Ref<CampSetting> setting, std::string returnSceneName)> StartCamp;
    static inline Callback<Routine()> PlayCamp, UnloadCamp; // the first one ends when the camp is over
    static inline Callback<Routine(SceneObject* parent, int64_t worldLayerId)> OpenVarnelCanvas; // until it is closed
    static inline Callback<Routine()> ShowStoreReview;
    static inline Callback<Routine(SceneObject* parent, SkippedTour tour)> ShowStoryTourPointResult;
};

} // namespace App
