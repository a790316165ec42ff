/*
 * Keeps one flag for two radio buttons. It listens to the one for skipping all, since switching to
 * the other turns this one off, and Initialize sets the flag and both marks together.
 */
#include "drama/talk/DramaSkipCheckDialogContent.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaSkipCheckDialogContent)

void DramaSkipCheckDialogContent::WhenCreated()
{
    UIUtil::AddListener(_radioButtonAllSkip, {this, &DramaSkipCheckDialogContent::OnChange});
}

void DramaSkipCheckDialogContent::Initialize(std::string floorNumStr, bool isAllSkip)
{
    _isAllSkip = isAllSkip;
    UIUtil::SetText(_textFloorNum, Text(floorNumStr));
    _radioButtonAllSkip->SetIsOn(isAllSkip, false);
    _radioButtonSkipToBranch->SetIsOn(!isAllSkip, false);
}

} // namespace App
