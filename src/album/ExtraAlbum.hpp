#pragma once
#include "engine/Template.hpp"
#include "kit/cells/StillThumbnail.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

#include <vector>

namespace App
{

// The pictures of events that the player has: what kind, which event, its pictures.
class ExtraAlbum final : public QelComponent
{
public:
    Callback<void(int64_t stillId)> OnTapIcon;

    bool Initialize(AlbumMode mode); // whether there are any
    void ResetState() { Show(State::CategoryList); }
    bool Back(); // false on the first page

private:
    enum class State
    {
        CategoryList,
        SelectEvent,
        Still
    };
    struct Group
    {
        int64_t WorldLayerId = 0;
        List<Ref<const MstStillRecord>> Stills = List<Ref<const MstStillRecord>>::Empty();
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Show(State state);
    void ShowGroup(size_t group);
    void OnUpdateItem(int index, SceneObject* item);

    std::vector<Handle<SceneObject>> _pages; // by State
    Handle<AppButton> _collaboButton; // on the first one
    Handle<SceneObject> _eventList;
    Ref<const Template> _eventTitle; // a button
    Handle<Label> _eventTitleText;
    Handle<QelUIEndlessGrid> _endlessGrid;

    AlbumMode _mode = AlbumMode::Browse;
    State _state = State::CategoryList;
    std::vector<Group> _groups; // as the pictures are listed
    size_t _shownGroup = 0;
};

} // namespace App
