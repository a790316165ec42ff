#pragma once
#include "album/ExtraAlbum.hpp"
#include "album/StyleAlbum.hpp"
#include "audio/movie/MoviePlayer.hpp"
#include "dialogs/Screen.hpp"

namespace App
{

// The pictures and films that the player has met: of the towns, of people, of events. In the profile it also picks one
// of them: album/AlbumWindow.json
class AlbumWindow final : public Screen
{
public:
    using Mode = AlbumMode;

    Callback<void()> OnClose; // the opener takes it away
    Callback<void(bool isShown)> OnSetCommonMenu; // nothing lies over a picture

    void Initialize(Mode mode);
    static Routine Show(Handle<SceneObject> parent, Mode mode); // until it is closed

private:
    enum class Tab
    {
        MainStory,
        Chara,
        Extra
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override;
    void OnTapOverlayBack();
    void OnTapTab(Tab tab);
    void OnTapStill(int64_t stillId);
    void OnTapExecute();

    void CreateMainStory(Mode mode);
    void ScrollTo(const SceneObject* thumbnail); // of a town
    Routine ShowStill(Ref<const MstStillRecord> still);
    Routine ShowPhoto(Ref<const MstStillRecord> still);
    Routine PlayMovie(int64_t movieId);
    Routine SendPhoto(int64_t stillId);
    void AskStopMovie();
    void SetOverlay(bool isShown);

    std::vector<Handle<SceneObject>> _tabRoots; // by Tab
    std::vector<Handle<AppToggle>> _tabButtons;
    Handle<AppButton> _backButton, _overlayBackButton, _executeButton;
    Handle<Label> _titleText;
    Handle<SceneObject> _mainStoryContent, _emptyText;
    Ref<const Template> _mainStoryAlbumSet;
    Handle<StyleAlbum> _styleAlbum;
    Handle<ExtraAlbum> _extraAlbum;

    Handle<SceneObject> _nullOverlay; // a picture or a film, over everything
    Handle<SceneObject> _noSpoilerIcon; // it isn't to be shown around yet
    Handle<Image> _stillImage, _movieImage;

    enum class Shown
    {
        None,
        Photo,
        Movie
    };
    Tab _tab = Tab::MainStory;
    Shown _shown = Shown::None;
    bool _isTapped = false; // away with the picture
    bool _isChosen = false; // it is the one for the profile
    SpriteManager::LoadInfo _loadInfo;
    MoviePlayer _moviePlayer;
};

} // namespace App
