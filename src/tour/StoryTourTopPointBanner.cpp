/*
 * Fills one banner layout, where the same index in each list stands for the same way. Every list
 * needs an entry for each banner passed in, or at() throws. Initialize clears the locks and the
 * end mark, so callers set these afterwards.
 */
#include "tour/StoryTourTopPointBanner.hpp"

#include "art/sprites/AssetImage.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(StoryTourTopPointBanner)

void StoryTourTopPointBanner::Initialize(const std::vector<Banner>& banners)
{
    for (size_t i = 0; i < banners.size(); ++i)
    {
        ShowPicture(_bannerImages.at(i), banners[i].PicturePath);
        UIUtil::SetText(_bannerNames.at(i), banners[i].Name);
        UIUtil::AddListener(_bannerButtons.at(i), banners[i].OnClick);
        SetLock(i, false);
    }
    SetPointGetEnd(false);
}

void StoryTourTopPointBanner::SetLock(size_t banner, bool isLocked)
{
    UIUtil::SetDisplay(_lockDisplayObjects.at(banner), isLocked);
}

void StoryTourTopPointBanner::SetPointGetEnd(bool isEnd) { UIUtil::SetDisplay(_getPointEnd, isEnd); }

} // namespace App
