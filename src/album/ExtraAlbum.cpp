/*
 * Lists the held pictures of events on three pages, from the category to the event to its
 * pictures. Initialize sorts them into groups and makes one button for each; ShowGroup picks the
 * group from which OnUpdateItem then fills the grid. Show alone changes the page, and Back walks
 * the same way in reverse.
 */
#include "album/ExtraAlbum.hpp"

#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ExtraAlbum)

namespace
{

Text GetEventName(int64_t worldLayerId)
{
    return FieldOf(Master().Get<MstWorldLayerRecord>().Get(worldLayerId), &MstWorldLayerRecord::PlaceName);
}

} // namespace

void ExtraAlbum::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_pages, _collaboButton, _eventList, _eventTitle, _eventTitleText, _endlessGrid));
}

void ExtraAlbum::WhenCreated()
{
    UIUtil::AddListener(_collaboButton, {this, [this] { Show(State::SelectEvent); }});
    _endlessGrid->OnUpdateItem().AddListener({this, &ExtraAlbum::OnUpdateItem});
    Show(State::CategoryList);
}

bool ExtraAlbum::Initialize(AlbumMode mode)
{
    _mode = mode;
    for (const auto& still : GetStillTypeRecords(Master().Get<MstStillRecord>(), MstStillTypeEnum::Extra))
    {
        if (!GetStillData(&Hub()->User(), still->Id))
            continue;
        // Groups stand in the order in which their first picture appears: values of 7, 9, 7 give
        // group 7 with two pictures and then group 9 with one.
        auto group = std::ranges::find(_groups, still->StillTypeValue, &Group::WorldLayerId);
        // The iterator is taken from insert, as the old one may be invalid once the vector has
        // grown.
        if (group == _groups.end())
            group = _groups.insert(group, {.WorldLayerId = still->StillTypeValue});
        group->Stills.push_back(still);
    }
    for (size_t i = 0; i < _groups.size(); ++i)
    {
        const auto row = Instantiate<AppButton>(_eventTitle, _eventList);
        UIUtil::SetText(row, GetEventName(_groups[i].WorldLayerId));
        // The button keeps the index, so the groups must not be reordered after this.
        UIUtil::AddListener(row, {this, [this, i] { ShowGroup(i); }});
    }
    return !_groups.empty();
}

bool ExtraAlbum::Back()
{
    if (_state == State::CategoryList)
        return false;
    Show(_state == State::Still ? State::SelectEvent : State::CategoryList);
    return true;
}

void ExtraAlbum::Show(State state)
{
    _state = state;
    // The pages must stand in the order of State.
    for (size_t i = 0; i < _pages.size(); ++i)
        UIUtil::SetDisplay(_pages[i], i == size_t(state));
}

void ExtraAlbum::ShowGroup(size_t group)
{
    // This must be set before the grid is refreshed, since OnUpdateItem reads it.
    _shownGroup = group;
    Show(State::Still);
    UIUtil::SetText(_eventTitleText, GetEventName(_groups[group].WorldLayerId));
    _endlessGrid->SetMaxItemCount(int(_groups[group].Stills.size()));
    _endlessGrid->ForceUpdateItems();
}

void ExtraAlbum::OnUpdateItem(int index, SceneObject* item)
{
    const auto thumbnail = item->Get<StillThumbnail>();
    // The check for no groups at all is needed because _shownGroup is 0 even then.
    if (!thumbnail || _groups.empty() || index < 0 || size_t(index) >= _groups[_shownGroup].Stills.size())
        return;
    thumbnail->OnTapIcon = OnTapIcon;
    // The fixed true says that the player has the picture: others never got into a group.
    thumbnail->Initialize(_groups[_shownGroup].Stills[size_t(index)]->Id, true, _mode);
}

} // namespace App
