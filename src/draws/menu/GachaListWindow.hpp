#pragma once
#include "dialogs/Screen.hpp"
#include "draws/menu/GachaMenu.hpp"
#include "draws/menu/GachaScreen.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// A list in the place of the menu's own, until the player goes back. It follows what changes there.
class GachaListWindow : public Screen
{
protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_backButton, _grid)); }
    void WhenCreated() override;
    void WhenStarted() override { OnRefresh(); }
    void WhenDestroyed() override;
    void OnTapBack() override; // unless the menu is busy
    virtual void OnRefresh() { _menu->SetDisplay(false); }
    virtual void OnUpdateItem(int index, SceneObject* cell) = 0;
    void Close();

    Handle<AppButton> _backButton;
    Handle<QelUIEndlessGrid> _grid;
    Handle<GachaMenu> _menu;
};

} // namespace App
