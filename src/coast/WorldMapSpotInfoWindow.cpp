/*
 * Shows a place's name, text and picture. Initialize fills them in before it starts ComeIn, so
 * that the entrance plays with its content in place, then loops. A tap runs GoOut.
 */
#include "coast/WorldMapSpotInfoWindow.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapSpotInfoWindow)

void WorldMapSpotInfoWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_animation, _spotNameText, _spotInfoText, _backgroundImage, _touchBlock));
}

void WorldMapSpotInfoWindow::WhenCreated()
{
    UIUtil::AddListener(_touchBlock, {this, &WorldMapSpotInfoWindow::OnTapBack});
}

void WorldMapSpotInfoWindow::Initialize(const Text& name, const Text& info, std::shared_ptr<const Picture> sprite)
{
    UIUtil::SetText(_spotNameText, name);
    UIUtil::SetText(_spotInfoText, info);
    _backgroundImage->SetPicture(std::move(sprite));
    Do({this, &WorldMapSpotInfoWindow::ComeIn});
}

Routine WorldMapSpotInfoWindow::ComeIn()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    UIUtil::PlaySafe(_animation, "Loop");
}

Routine WorldMapSpotInfoWindow::GoOut()
{
    // The owner hears of the close after "Out" has ended; told sooner, it could take the window
    // away halfway.
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    OnClose();
}

} // namespace App
