/*
 * Drives a row of stars, at rest or in one of two entrances. ShowStars first hides those past the
 * highest rarity, then each remaining star gets a routine of its own. Rarities count from 1 and
 * stars from 0, so the star of rarity n is at index n - 1.
 */
#include "kit/marks/RarityBreakResultStarList.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RarityBreakResultStarList)

namespace
{

constexpr int FramesBetweenStars = 2, FramesBeforeUp = 30;

} // namespace

void RarityBreakResultStarList::ShowStars(int64_t maxRarityId)
{
    for (size_t i = 0; i < _stars.size(); ++i)
        UIUtil::SetDisplay(_stars[i], int64_t(i) < maxRarityId);
}

void RarityBreakResultStarList::NormalDisp(int64_t rarityId, int64_t maxRarityId)
{
    ShowStars(maxRarityId);
    for (size_t i = 0; i < _stars.size() && int64_t(i) < maxRarityId; ++i)
        Run(int64_t(i) < rarityId ? _stars[i]->PlayInOn(false) : _stars[i]->PlayInOff(false));
}

Routine RarityBreakResultStarList::PlayIn(int64_t upRarityId, int64_t maxRarityId, Callback<void()> callback)
{
    ShowStars(maxRarityId);
    if (upRarityId < 1)
        co_return;
    // With upRarityId 4 and maxRarityId 5, stars 0 to 2 come lit and 3 and 4 unlit; star 3 lights
    // up after the loop.
    for (size_t i = 0; i < _stars.size() && int64_t(i) < maxRarityId; ++i)
    {
        // Run doesn't hold up this routine, so the next star sets out two frames later even if
        // this clip is still playing.
        Run(int64_t(i) < upRarityId - 1 ? _stars[i]->PlayInOn(true) : _stars[i]->PlayInOff(true));
        for (int frame = 0; frame < FramesBetweenStars; ++frame)
            co_yield Frame();
    }
    for (int frame = 0; frame < FramesBeforeUp; ++frame)
        co_yield Frame();
    callback();
    // A rarity beyond the row has no star to light, but the callback has been called by then.
    if (size_t(upRarityId) <= _stars.size())
        co_yield _stars[size_t(upRarityId) - 1]->PlayUp();
}

void RarityBreakResultStarList::PlayAtOnce(int64_t upRarityId, int64_t maxRarityId)
{
    ShowStars(maxRarityId);
    // With upRarityId 4, star 3 plays both its entrance and its lighting up, those before it come
    // lit and those after it unlit.
    for (size_t i = 0; i < _stars.size() && int64_t(i) < maxRarityId; ++i)
        if (int64_t(i) == upRarityId - 1)
            Run(_stars[i]->PlayUpThisTime());
        else
            Run(int64_t(i) < upRarityId ? _stars[i]->PlayInOn(true) : _stars[i]->PlayInOff(true));
}

Routine RarityBreakResultStarList::PlayMove()
{
    UIUtil::PlaySafe(_baseAnimation, "In");
    co_yield UIUtil::WaitForPlayAnimation(_starAnimation, "Move");
    UIUtil::PlaySafe(_starAnimation, "Loop");
}

} // namespace App
