/*
 * Ties a list window to the refresh manager from its creation to its end, and swaps it with the
 * menu.
 */
#include "draws/menu/GachaListWindow.hpp"

#include "draws/GachaRefreshManager.hpp"

namespace App
{

void GachaListWindow::WhenCreated()
{
    GachaRefreshManager::Instance()->AddListener({this, &GachaListWindow::OnRefresh});
    UIUtil::AddListener(_backButton, {this, &GachaListWindow::OnTapBack});
    _grid->OnUpdateItem().AddListener({this, &GachaListWindow::OnUpdateItem});
}

void GachaListWindow::WhenDestroyed()
{
    if (const auto refresh = GachaRefreshManager::Instance())
        refresh->RemoveListener({this, &GachaListWindow::OnRefresh});
}

void GachaListWindow::OnTapBack()
{
    if (GachaScreen::Top()->IsIdle())
        Close();
}

void GachaListWindow::Close()
{
    // OnRefresh hid the menu, so it has to be shown again before this window goes.
    _menu->SetDisplay(true);
    GetSceneObject()->Destroy();
}

} // namespace App
