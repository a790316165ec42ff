/*
 * Lets the home open the album, in Browse mode, until the window closes.
 */
#include "album/AlbumHooks.hpp"

#include "album/AlbumWindow.hpp"
#include "home/HomeHooks.hpp"

void App::JoinAlbum()
{
    HomeHooks::ShowAlbum = {
        Always, [](SceneObject* parent) { return AlbumWindow::Show(parent, AlbumWindow::Mode::Browse); }};
}
