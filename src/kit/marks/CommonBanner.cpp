/*
 * Puts a picture on a banner and forwards taps on its button.
 */
#include "kit/marks/CommonBanner.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonBanner)

void CommonBanner::WhenCreated()
{
    // Added once here rather than in Initialize, which may then be called again without a second
    // listener.
    UIUtil::AddListener(_bannerButton, {this, [this] { OnTapBanner(); }});
}

void CommonBanner::Initialize(const std::shared_ptr<const Picture>& sprite, bool buttonEnable)
{
    UIUtil::SetDisplay(_bannerImage, true);
    _bannerImage->SetPicture(sprite);
    UIUtil::SetButtonInteractable(_bannerButton, buttonEnable);
}

} // namespace App
