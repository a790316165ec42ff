/*
 * Shows the stills of styles in a grid that can be sorted and turned around. Initialize collects
 * the list, counts it and sorts it; Sort and OnTapOrder both end in UpdateOrder, which brings the
 * labels and the grid up to date. The order of _stillList is the order on the screen, so an index
 * of the grid is an index of the list.
 */
#include "album/StyleAlbum.hpp"

#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "kit/lists/SortFilterDialogContent.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(StyleAlbum)

void StyleAlbum::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_endlessGrid, _sortButton, _orderButton, _countText, _sortText, _orderText, _numBadge, _emptyText));
}

void StyleAlbum::WhenCreated()
{
    OnTap(_sortButton, {this, &StyleAlbum::AskSort});
    UIUtil::AddListener(_orderButton, {this, &StyleAlbum::OnTapOrder});
    _endlessGrid->OnUpdateItem().AddListener({this, &StyleAlbum::OnUpdateItem});
}

void StyleAlbum::Initialize(AlbumMode mode)
{
    _mode = mode;
    _sortParam = MakeRef<SortParam>(SortParam::Type::Index, false);
    CollectStills();
    // With 12 held of 40 listed the text reads "12/40".
    const auto having = std::ranges::count_if(_stillList, [](const auto& still) { return still.IsHaving; });
    // In Select mode the list holds only what the player has, so a count of 0 means an empty list,
    // with nothing to sort. Browse never shows the text for that.
    const bool isBrowse = mode == AlbumMode::Browse, isEmpty = !isBrowse && having == 0;
    UIUtil::SetDisplay(_numBadge, isBrowse);
    UIUtil::SetText(_countText, Format("{0}/{1}", {having, _stillList.size()}));
    UIUtil::SetDisplay(_emptyText, isEmpty);
    UIUtil::SetDisplay(_sortButton, !isEmpty);
    UIUtil::SetDisplay(_orderButton, !isEmpty);
    Sort();
}

void StyleAlbum::CollectStills()
{
    const auto& master = Master();
    _stillList.clear();
    for (const auto& still : GetStillTypeRecords(master.Get<MstStillRecord>(), MstStillTypeEnum::Style))
    {
        const auto held = GetStillData(&Hub()->User(), still->Id);
        // One that the player lacks is listed only in Browse mode and only if its DisplayFlag
        // isn't 0. A held one is listed whatever the flag says.
        if (still->Id < 1 || (!held && (_mode == AlbumMode::Select || still->DisplayFlag == 0)))
            continue;
        // Data is never null, as one that is missing gets an entry with just its id. Sorting and
        // the grid read it without a check.
        _stillList.push_back({.Data = held ? held : MakeRef<StillData>(StillData{.StillId = still->Id}),
            .CharaSortName = GetSortName(GetChara(master, still->StillTypeValue)),
            .IsHaving = held != nullptr});
    }
}

// ---- order

void StyleAlbum::Sort()
{
    // The sort is stable in both directions: entries with the same key keep the order they had
    // before.
    const auto sort = [this](auto value)
    {
        if (_sortParam->Ascending)
            std::ranges::stable_sort(_stillList, std::less(), value);
        else
            std::ranges::stable_sort(_stillList, std::greater(), value);
    };
    // Any other type leaves the list as it is and only renews the labels and the grid.
    if (_sortParam->SortType == SortParam::Type::Index)
        sort([](const StyleStill& still) { return still.Data->GetDateTime; });
    else if (_sortParam->SortType == SortParam::Type::AlphabeticalOrder)
        sort([](const StyleStill& still) { return still.CharaSortName; });
    UIUtil::SetText(_sortText, _sortParam->GetDispName(_sortParam->SortType));
    UpdateOrder();
}

void StyleAlbum::UpdateOrder()
{
    UIUtil::SetText(_orderText,
        Message::Get(_sortParam->Ascending ? MstMessageTypeEnum::AscendingOrder : MstMessageTypeEnum::DescendingOrder));
    // The count must fit the list before the items are filled, and the focus comes last, when the
    // grid has its final length.
    _endlessGrid->SetMaxItemCount(int(_stillList.size()));
    _endlessGrid->ForceUpdateItems();
    const int64_t photo = FieldOf(Hub()->User().Profile, &ProfileData::PrivatePhoto);
    const auto chosen = std::ranges::find(_stillList, photo, [](const auto& still) { return still.Data->StillId; });
    // Only Select mode jumps to the profile's present picture. If it isn't among the styles, the
    // grid stays where it is.
    if (_mode == AlbumMode::Select && chosen != _stillList.end())
        _endlessGrid->Focus(int(chosen - _stillList.begin()));
}

void StyleAlbum::OnTapOrder()
{
    _sortParam->Ascending = !_sortParam->Ascending;
    // Turning the list around saves a new sort, but it also swaps entries with equal keys, which
    // Sort would leave in place: A1, B1, C2 becomes C2, B1, A1.
    std::ranges::reverse(_stillList);
    UpdateOrder();
}

Routine StyleAlbum::AskSort()
{
    const auto setting = MakeRef<SortFilterDialogContent::Setting>();
    setting->Mode = SortFilterDialogContent::Mode::Sort;
    setting->SortParam = _sortParam;
    setting->SortMode = SortMode::Album;
    if (!co_await SortFilterDialogContent::Ask(setting))
        co_return;
    // The setting is read back because the dialog may have put another object there. A cancelled
    // dialog never gets this far.
    _sortParam = setting->SortParam;
    Sort();
}

void StyleAlbum::OnUpdateItem(int index, SceneObject* item)
{
    const auto thumbnail = item->Get<StillThumbnail>();
    if (!thumbnail || index < 0 || size_t(index) >= _stillList.size())
        return;
    // The callback is handed on at every refill, so it must be set before the grid is first
    // filled.
    thumbnail->OnTapIcon = OnTapIcon;
    thumbnail->Initialize(_stillList[size_t(index)].Data->StillId, _stillList[size_t(index)].IsHaving, _mode);
}

} // namespace App
