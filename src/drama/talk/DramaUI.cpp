/*
 * Connects the dots button with one of two menus, the story's own or the film's, depending on the
 * mode. The menus belong to DramaSystem and are fetched anew each time, so nothing here keeps
 * them. Whoever starts a film sets the mode and closes the open menu through the two ForceHide
 * routines.
 */
#include "drama/talk/DramaUI.hpp"

#include "drama/overlay/DramaOptionMovie.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaOption.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaUI)

namespace
{

constexpr Vector2 FullScreen{1440, 720};

// A missing or already closed menu ends the routine without waiting, so callers needn't check
// first.
template <class Menu>
Routine Close(Handle<Menu> menu)
{
    if (menu && !menu->IsClosed())
        co_yield menu->ForceHide(true);
}

} // namespace

void DramaUI::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_uiObjects, _uiButton));
    fields.BindOptional(NAMED(_fullscreenTops));
}

void DramaUI::OnStart()
{
    for (const auto& top : _fullscreenTops)
        if (RectTransform* const rect = top ? top->GetRect() : nullptr)
        {
            rect->SetWidth(FullScreen.X);
            rect->SetHeight(FullScreen.Y);
        }
    if (!_uiButton)
        return;
    _uiButton->OnOptionClick.Add({this, &DramaUI::OpenOption});
    // The menu is open from the start unless the stored preference says it was closed.
    if (!AppPrefs::GetDramaOptionClosed())
        OpenOption();
}

void DramaUI::OpenOption()
{
    const auto drama = DramaSystem::Instance();
    const auto manager = DramaManager::Instance();
    const bool isRecollection = manager && manager->IsRecollection();
    // There is no falling back: if the menu for the current mode is missing, nothing opens.
    if (const auto film = drama ? drama->DramaOptionMovie() : nullptr; film && _mode == Mode::Movie)
        film->Open(_uiButton, isRecollection);
    else if (const auto option = drama ? drama->DramaOption() : nullptr; option && _mode == Mode::Normal)
        option->Open(_uiButton, isRecollection);
}

void DramaUI::SetVisible(bool visible)
{
    for (const auto& object : _uiObjects)
        UIUtil::SetDisplay(object, visible);
}

Routine DramaUI::ForceHideOptionLayout() { return Close(DramaSystem::Instance()->DramaOption()); }
Routine DramaUI::ForceHideOptionMovieLayout() { return Close(DramaSystem::Instance()->DramaOptionMovie()); }

} // namespace App
