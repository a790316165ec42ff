/*
 * Presents received items on a full screen effect and, through Tell, in a list dialog afterwards
 * when the icons could not show everything. Show and ShowGiven both go through Present, which
 * creates the object, runs StartIn and destroys it again. StartIn plays the opening for the mode,
 * then the icons, then a popup for a bookmark, each part waiting for the one before. ShowGiven
 * differs only by _isGiven, which allows the note about items in the present box. Merging and
 * sorting is the work of GetPriorityList, which Tell calls but Show and ShowGiven don't.
 */
#include "kit/rewards/ResultItemGet.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/ItemSubParams.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "kit/rewards/BookMarkGet.hpp"
#include "kit/rewards/ItemGetDialogContent.hpp"
#include "kit/rewards/ResultItemGetPreEffect.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <array>

namespace App
{

HOVRA_COMPONENT(ResultItemGet)

namespace
{

// Small numbers first; goods that aren't named here lie behind all others.
int RankOf(const ItemModel& item)
{
    constexpr std::array Goods{MstBasicItemIdEnum::PayGem, MstBasicItemIdEnum::FreeGem, MstBasicItemIdEnum::StarDust,
        MstBasicItemIdEnum::SkipTicket};
    constexpr std::array Types{MstItemTypeEnum::Monolith, MstItemTypeEnum::Accessory, MstItemTypeEnum::Spirit,
        MstItemTypeEnum::StarOfFate, MstItemTypeEnum::GachaTicket, MstItemTypeEnum::Title,
        MstItemTypeEnum::PanelPointItem};
    // find gives the end for a value it doesn't know, so PayGem ranks 0, SkipTicket 3 and any
    // other basic item 4.
    if (item.ItemType == MstItemTypeEnum::BasicItem)
        return int(std::ranges::find(Goods, MstBasicItemIdEnum(item.ItemId)) - Goods.begin());
    // The offset of 5 puts all other types behind the basic items: Monolith ranks 5, Title 10,
    // PanelPointItem 11 and a type not in the array 12.
    return int(Goods.size()) + 1 + int(std::ranges::find(Types, item.ItemType) - Types.begin());
}

std::pair<int, int64_t> OrderOf(const Ref<ItemModel>& item)
{
    // Negating the id turns the order round for titles: 9 and 7 become -9 and -7, so title 9 comes
    // first.
    const bool isNewestFirst = item->ItemType == MstItemTypeEnum::Title;
    return {RankOf(*item), isNewestFirst ? -item->ItemId : item->ItemId};
}

} // namespace

bool ResultItemGet::IsExcludeResultList(const ItemModel* item)
{
    return IsGold(item) || (item && item->ItemType == MstItemTypeEnum::SpiritMaterial && item->ItemId == 1);
}

List<Ref<ItemModel>> ResultItemGet::GetPriorityList(const List<Ref<ItemModel>>& items, bool isExclude)
{
    auto merged = List<Ref<ItemModel>>::Empty();
    for (const auto& item : items)
    {
        if (!item || (isExclude && IsExcludeResultList(item)))
            continue;
        // Entries merge by type and id: stacks of 3 and 2 become one of 5. The first of each kind
        // is cloned, so adding to its count leaves the caller's items unchanged.
        const auto same = std::ranges::find_if(merged,
            [&](const auto& other) { return other->ItemType == item->ItemType && other->ItemId == item->ItemId; });
        if (same == merged.end())
            merged.push_back(Clone(item));
        else
        {
            (*same)->ItemCount += item->ItemCount;
            if (IsInPresentBox(item)) // one that waits speaks for all of its kind
                (*same)->SubParamDic = item->SubParamDic;
        }
    }
    std::ranges::stable_sort(merged, {}, &OrderOf);
    return merged;
}

Routine ResultItemGet::Show(List<Ref<ItemModel>> items, DispMode mode, std::string title)
{
    return Present(std::move(items), mode, std::move(title), false);
}

Routine ResultItemGet::ShowGiven(List<Ref<ItemModel>> items, DispMode mode, std::string title)
{
    return Present(std::move(items), mode, std::move(title), true);
}

Routine ResultItemGet::Present(List<Ref<ItemModel>> items, DispMode mode, std::string title, bool isGiven)
{
    const auto presentation = Instantiate<ResultItemGet>(Template::Find("kit/ResultItemGet"));
    // This has to be set before StartIn, because SetupIcons reads it.
    presentation->_isGiven = isGiven;
    co_yield presentation->StartIn(std::move(items), mode, std::move(title));
    // The object may have been destroyed while its routine was waiting, so the handle is tested
    // again.
    if (presentation)
        presentation->GetSceneObject()->Destroy();
}

Routine ResultItemGet::Tell(List<Ref<ItemModel>> items, std::string dialogTitle, Handle<Canvas> screen)
{
    // The icons get the merged and sorted list without gold and the excluded material, while the
    // dialog below gets the items as they came.
    const auto shown = GetPriorityList(items, true);
    if (screen)
        screen->SetEnabled(false);
    co_yield ShowGiven(shown, DispMode::Normal, "");
    // The screen comes back before the dialog opens, so it is disabled only during the effect.
    if (screen)
        screen->SetEnabled(true);
    // The dialog is needed when there are more kinds than icon places, or when something was left
    // out of the icons. Gold alone is enough to open it.
    if (shown.size() > MaxDisplayIconNum || std::ranges::any_of(items, IsExcludeResultList))
        co_yield DialogManager::OpenModal(ItemGetDialogContent::MakeSetting({.Title = std::move(dialogTitle),
            .ShowGem = true,
            .DataList = items,
            .IsBoxed = std::ranges::any_of(items, IsInPresentBox)}));
}

Routine ResultItemGet::StartIn(List<Ref<ItemModel>> items, DispMode mode, std::string title)
{
    GetSceneObject()->SetActive(true);
    if (mode == DispMode::QuestClear)
        AudioManager::PlaySe(SeMap::BundleCue::Se_Quest_Clear);
    if (mode != DispMode::Normal)
        co_yield (mode == DispMode::QuestClear ? _questClear : _treasureBox)->Play();
    // Bookmarks have a popup of their own and must not take icon places. The first one is fetched
    // before erase_if, which would invalidate the iterator; further bookmarks are removed and not
    // shown.
    const auto isBookmark = [](const auto& item) { return item->ItemType == MstItemTypeEnum::Bookmark; };
    const auto bookmark = std::ranges::find_if(items, isBookmark);
    const Ref<ItemModel> first = bookmark == items.end() ? nullptr : *bookmark;
    std::erase_if(items, isBookmark);
    // With nothing but a bookmark the icon part is skipped altogether.
    if (!items.empty())
        co_yield StartGetItem(items, std::move(title));
    if (first)
        co_yield StartGetBookMark(first);
}

Handle<Canvas> ResultItemGet::StandBeside(SceneObject* other)
{
    constexpr float Least = 320; // half of the title
    const auto area = other->GetRect()->GetRect();
    const auto place = [&](float x) { return Canvas::ToLocal(GetSceneObject(), Canvas::ToScreen(other, {x, 0})).X; };
    // The other object's left and right edges are brought into this object's own coordinates,
    // where half is the distance from the middle to a side.
    const float left = place(area.X), right = place(area.X + area.Width), half = GetRect()->GetRect().Width / 2;
    const bool isLeft = left + right > 0; // there is more room
    // Centres the panel in the free strip beside the other object. With half 960 and edges at 200
    // and 800, the strip runs from -960 to 200; (960 + 200) / 2 = 580, aside is 380 and X becomes
    // -380, its middle. If the strip is narrower than 640, the panel's centre stays 320 from the
    // side, and the two may overlap.
    const float aside = half - std::max((half + (isLeft ? left : -right)) / 2, Least);
    _anim->GetRect()->AnchoredPosition.X = isLeft ? -aside : aside;

    // A canvas one order higher draws the other object over this presentation. It is handed back
    // to the caller and is not removed here.
    Canvas* above = other->Add<Canvas>();
    above->Order = GetSceneObject()->Get<Canvas>()->Order + 1;
    return above;
}

void ResultItemGet::SetupIcons(const List<Ref<ItemModel>>& items)
{
    for (size_t i = 0; i < _iconList.size(); ++i)
    {
        // Slots beyond the list or with an invalid item are hidden, and items beyond the last slot
        // are not shown.
        const bool isShown = i < items.size() && items[i]->ItemType != MstItemTypeEnum::Invalid;
        UIUtil::SetDisplay(_iconList[i], isShown);
        if (isShown)
            _iconList[i]->Initialize(items[i], true, false, true);
    }
    // Only things presented through ShowGiven can bring up this note.
    const bool isBoxed = _isGiven && std::ranges::any_of(items, IsInPresentBox);
    UIUtil::SetDisplay(_noRoom, isBoxed);
    // A use is told for a single item that isn't waiting in the present box; in all other cases
    // the text is blanked. _uses is optional in the layout, hence the test.
    UIUtil::SetText(_use, _uses && items.size() == 1 && !isBoxed ? _uses->Tell(items.front()) : "");
}

Routine ResultItemGet::StartGetItem(List<Ref<ItemModel>> items, std::string title)
{
    // The icons are filled while _anim is still hidden, so they are ready when it appears.
    SetupIcons(items);
    UIUtil::SetDisplay(_anim, true);
    // An empty title leaves the label's text as it is.
    if (!title.empty())
        UIUtil::SetText(_textTitle, title);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Get_Item);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Default");
    AudioManager::PlaySe(SeMap::BundleCue::Se_Open_ItemBox);
    UIUtil::SetDisplay(_nullEffect, true);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "In");
    // The tap screen comes up only after "In" has finished and this wait is over, so a tap can't
    // end the display before the items are seen.
    co_yield WaitBeforeTap();
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
    UIUtil::SetDisplay(_anim, false);
}

Routine ResultItemGet::StartGetBookMark(Ref<ItemModel> bookmark)
{
    const auto popup = Instantiate<BookMarkGetCanvas>(_bookMarkGetTemplate, _nullBookMarkGet);
    // For a bookmark, ItemId is the id of the world layer. Title stays empty, which stands for
    // none.
    popup->Setup({.WorldLayerId = bookmark->ItemId, .Count = bookmark->ItemCount});
    co_yield popup->PlayStart();
    if (popup)
        popup->GetSceneObject()->Destroy();
}

void ResultItemGet::WhenCreated()
{
    // All parts start hidden, and StartIn and the routines it calls bring up those that are
    // needed.
    for (const auto& icon : _iconList)
        UIUtil::SetDisplay(icon, false);
    UIUtil::SetDisplay(_anim, false);
    UIUtil::SetDisplay(_nullEffect, false);
    UIUtil::SetDisplay(_questClear, false);
    UIUtil::SetDisplay(_treasureBox, false);
}

void ResultItemGet::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_anim, _tapScreen, _textTitle, _nullEffect, _iconList, _questClear, _treasureBox,
        _nullBookMarkGet, _bookMarkGetTemplate));
    fields.BindOptional(NAMED(_use, _uses, _noRoom));
}

} // namespace App
