/*
 * Loads the picture of a layer, puts it into a scroll view and scrolls to a given floor.
 * CreateObject drops the former picture before it loads the next, and EachFrame compares the
 * widths and the scroll position to decide which arrows are seen.
 */
#include "rescue/top/RescueMapBackGround.hpp"

#include "assets/AssetManager.hpp"
#include "records/master/rescue.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RescueMapBackGround)

void RescueMapBackGround::WhenCreated()
{
    UIUtil::SetDisplay(_objArrowLeft, false);
    UIUtil::SetDisplay(_objArrowRight, false);
}

void RescueMapBackGround::WhenDestroyed() { Release(); }

void RescueMapBackGround::Release()
{
    if (_objBackGround)
        _objBackGround->Destroy();
    // The exchange empties _loader first, so a second Release doesn't unload the same one again.
    if (const auto loader = std::exchange(_loader, nullptr))
        loader->Unload();
}

Routine RescueMapBackGround::CreateObject(Ref<const MstRescueLayerRecord> layer, float focusX)
{
    Release();
    const auto loader = _loader =
        AssetManager::Instance()->Load<Template>("2D/Event/Rescue/Background/Prefab/" + layer->MapPath);
    co_yield loader;
    // Another CreateObject during the wait has put its own loader into _loader; this call then
    // leaves without touching the newer picture.
    if (loader != _loader || !loader->Result())
        co_return;
    _objBackGround = Instantiate(loader->Result(), _rootBackGround);
    // One that is narrower than the screen has nothing to scroll.
    const float view = _scrollRect->GetRect()->GetRect().Width;
    _content->GetRect()->SetWidth(std::max(view, _objBackGround->GetRect()->GetRect().Width));
    SetFocus(focusX);
}

void RescueMapBackGround::SetFocus(float x)
{
    constexpr float LeftOfMiddle = 250; // there is more to see where the way leads on
    const float view = _scrollRect->GetRect()->GetRect().Width, width = _content->GetRect()->GetRect().Width;
    // x counts from the middle of the picture. With a width of 3000, a view of 1920 and x = 0,
    // left is 1500 - 710 = 790 of 1080 hidden, a share of about 0.73, and the floor stands 710
    // from the left edge. Near the ends the clamp wins, so the floor stands elsewhere.
    const float hidden = width - view, left = x + width / 2 - (view / 2 - LeftOfMiddle);
    _scrollRect->SetNormalizedPosition({hidden > 0 ? std::clamp(left / hidden, 0.0f, 1.0f) : 0, 0});
}

void RescueMapBackGround::EachFrame()
{
    constexpr float Edge = 0.001f;
    const float share = _scrollRect->NormalizedPosition().X;
    const bool canScroll = _content->GetRect()->GetRect().Width > _scrollRect->GetRect()->GetRect().Width;
    UIUtil::SetDisplay(_objArrowLeft, canScroll && share > Edge);
    UIUtil::SetDisplay(_objArrowRight, canScroll && share < 1 - Edge);
}

} // namespace App
