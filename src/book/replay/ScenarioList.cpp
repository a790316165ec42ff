/*
 * Runs the list of stories on screen: it remembers in _place where the reader is, builds the rows
 * for it and moves between the levels. A tap on the way down stores its choice in _place and then
 * calls ChangeTo; the way back asks GetParent for the level instead. Both end in ChangeList, a
 * coroutine in _task that plays the old rows out, builds and shows the new ones and plays them in.
 * While _task runs or the common menu lies above, IsReady is false and taps on rows or on back are
 * dropped. Rows that are locked lead to a short message or a caution dialog, open stories to
 * Replay.
 */
#include "book/replay/ScenarioList.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/map/MstDestinyRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/map/StoryMaps.hpp"
#include "records/master/destiny.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ScenarioList)

namespace
{

using Kind = MstDramaSceneTypeEnum;
using Words = MstMessageTypeEnum;

// What was heard when somebody's town was decided, if the player has come that far; 0 otherwise.
int64_t GetClimaxBgm(const MstPlayerStyleRecord& style)
{
    // The music hangs on a route of a town's destiny, so the style must name both a layer and a
    // route before anything is looked up.
    const auto layer = style.AddNpcWorldLayer > 0 && style.DestinyRouteType != MstDestinyRouteTypeFlags::Invalid
        ? Master().Get<MstWorldLayerRecord>().Get(style.AddNpcWorldLayer)
        : nullptr;
    // A town in which no map is cleared yet gives 0, so its music isn't heard too early.
    if (!layer || layer->DestinyId <= 0 || Hub<StoryMaps>()->GetClearMaps(layer->Id).empty())
        return 0;
    const auto route = GetRouteRecord(GetDestinyRecord(Master(), layer->Id), style.DestinyRouteType, Master());
    return FieldOf(route, &MstDestinyRouteRecord::DestinyClimaxBgm);
}

} // namespace

void ScenarioList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nameFilterRoot, _nameFilterTabs, _nullEmpty, _animation, _endlessGrid, _cautionDialogContent,
        _readBeforeText));
}

void ScenarioList::WhenCreated()
{
    for (size_t i = 0; i < _nameFilterTabs.size(); ++i)
        UIUtil::AddListener(_nameFilterTabs[i],
            {this, [this, i](bool isOn)
                {
                    // The tab that goes dark reports as well, and only the lit one counts. The
                    // index becomes the filter, so the tabs must stand in the order of
                    // ScenarioNameFilter, with All first.
                    if (isOn)
                        OnTapNameFilter(ScenarioNameFilter(i));
                }});
    _endlessGrid->OnUpdateItem().AddListener({this, &ScenarioList::UpdateItem});
    // Hidden until ShowList knows whether there are rows.
    UIUtil::SetDisplay(_nullEmpty, false);
}

// ---- levels

void ScenarioList::Initialize(Handle<Canvas> canvas, std::vector<Handle<SceneObject>> effectObjects, ItemType type,
    Callback<void(FinishType)> callback)
{
    _canvas = canvas;
    _effectObjects = std::move(effectObjects);
    _callback = std::move(callback);
    _place.Type = type;
    // Taken and set to 0 in one step, so that the next Initialize doesn't open on the same person
    // again.
    if (CharaId > 0)
        _place.CharaId = std::exchange(CharaId, 0);
    // The list must exist before ShowList, which takes the number of rows from it. There are no
    // old rows to play out, so this is done at once and not in ChangeList.
    CreateList();
    PlayBgm();
    ShowList();
    _isBelowMenu = false;
    _task.Start(Open());
}

void ScenarioList::InitializeRecollection(Handle<Canvas> canvas, std::vector<Handle<SceneObject>> effectObjects,
    ItemType type, Callback<void(FinishType)> callback)
{
    // Must come before Initialize, which builds the first list at once and already chooses the
    // events by this flag.
    _place.IsRecollection = true;
    Initialize(canvas, std::move(effectObjects), type, std::move(callback));
}

void ScenarioList::SetCanvasSortOrder(int order)
{
    if (_canvas)
        _canvas->Order = order;
}

Routine ScenarioList::Open()
{
    const auto loading = NowLoading::Instance();
    if (loading->IsShow())
        loading->Hide();
    // The opening animation starts only when the loading screen is gone; otherwise it would play
    // behind it.
    co_yield loading->WaitFinish();
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
}

// Whatever was chosen must be in _place before this call, because the coroutine builds the list
// from it. The level is set before OnListChange, so a listener that asks for the current level
// gets the new one.
void ScenarioList::ChangeTo(ItemType type, bool isReturn)
{
    _place.Type = type;
    OnListChange(type);
    _task.Start(ChangeList(isReturn));
}

Routine ScenarioList::ChangeList(bool isReturn)
{
    // The rows are exchanged between the two animations, after the old ones have left. The way
    // back has clips of its own for both halves.
    co_yield UIUtil::WaitForPlayAnimation(_animation, isReturn ? "Return_Out" : "Out");
    CreateList();
    PlayBgm();
    ShowList();
    // Only a return to the people looks for a row. CreateList has just put the person who was open
    // into _focusCharaId, so it must run first; the exchange uses the id up.
    if (const int64_t focus = isReturn && _place.Type == ItemType::Chara ? std::exchange(_focusCharaId, 0) : 0)
    {
        const auto row = std::ranges::find(_items, focus, [](const auto& item) { return item.Chara->Id; });
        // Somebody in row 12 is brought into view with Focus(12). If the name filter has left them
        // out, the list starts at the top.
        _endlessGrid->Focus(row == _items.end() ? 0 : int(row - _items.begin()));
    }
    co_yield UIUtil::WaitForPlayAnimation(_animation, isReturn ? "Return_In" : "Default");
}

Routine ScenarioList::Close()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Return_Out");
    // Comes last, since whoever opened the list may take it away in this call; nothing of this
    // object may be touched afterwards.
    _callback(FinishType::Normal);
}

// Clears old choices before building, because they would act elsewhere: a layer left behind would
// filter the world stories too, and a person left behind would make GetParent lead from a main
// story list to the styles. The person isn't lost but moves to _focusCharaId.
void ScenarioList::CreateList()
{
    // What was chosen on a level no longer counts once the reader is back on it.
    if (_place.Type == ItemType::ChapterSelect)
        _place.WorldLayer = nullptr;
    else if (_place.Type == ItemType::Style)
        _place.StyleId = 0;
    else if (_place.Type == ItemType::Chara && _place.CharaId > 0)
        _focusCharaId = std::exchange(_place.CharaId, 0);
    _items = GetScenarioItems(_place);
    // Found once for each list and handed to every row, so that the rows needn't search for it.
    _eventUnreadSceneId = GetEventUnreadSceneId(_place);
}

void ScenarioList::ShowList()
{
    UIUtil::SetDisplay(_nameFilterRoot, _place.Type == ItemType::Chara);
    UIUtil::SetDisplay(_nullEmpty, _items.empty());
    _endlessGrid->SetMaxItemCount(int(_items.size()));
    // The rows can change while their number stays the same, as with another name filter, so the
    // cells are filled again in any case.
    _endlessGrid->ForceUpdateItems();
}

void ScenarioList::UpdateItem(int index, SceneObject* cell)
{
    const auto row = cell->Get<ScenarioListItem>();
    // A cell without a list item, or an index outside the list, is left as it is.
    if (!row || index < 0 || size_t(index) >= _items.size())
        return;
    const ScenarioItemData& item = _items[size_t(index)];
    // The level decides which field of the item is read, since each level fills in only its own.
    switch (_place.Type)
    {
    case ItemType::ScenarioTop: return row->SetScenarioTop(item.ScenarioTop, {this, &ScenarioList::OnTapTopCategory});
    case ItemType::ChapterSelect: return row->SetScenarioChapter(item.WorldLayer, {this, &ScenarioList::OnTapChapter});
    case ItemType::MainStoryCategory:
        return row->SetScenarioCategory(item.DramaCategory, FieldOf(_place.WorldLayer, &MstWorldLayerRecord::Id), 0,
            {this, &ScenarioList::OnTapCategory});
    case ItemType::WorldCategory:
        return row->SetScenarioCategory(item.DramaCategory, 0, 0, {this, &ScenarioList::OnTapWorldCategory});
    case ItemType::SideStory: return row->SetSideStory(item.Chapter, {this, &ScenarioList::OnTapSideStory});
    case ItemType::EventCategory:
        return row->SetEventCategory(item.Chapter, item.DramaCategory, {this, &ScenarioList::OnTapEventCategory});
    case ItemType::Chara: return row->SetScenarioChara(item.Chara->Id, {this, &ScenarioList::OnTapChara});
    case ItemType::Style:
        // An item without a style is one of the story kinds that stand before the styles, and it
        // opens like a category.
        if (item.Style)
            return row->SetScenarioStyle(item.Style->Id, {this, &ScenarioList::OnTapStyle});
        return row->SetScenarioCategory(item.DramaCategory, 0, _place.CharaId, {this, &ScenarioList::OnTapCategory});
    case ItemType::Scene:
    case ItemType::BondStory:
        return row->SetScenarioScene(item.DramaScene, _place.StyleId, _eventUnreadSceneId, _place.IsRecollection,
            {this, &ScenarioList::OnTapScene});
    }
}

// Among somebody's stories their own music is heard.
void ScenarioList::PlayBgm() const
{
    const bool isTheirs = _place.Type == ItemType::Style || _place.Type == ItemType::Scene;
    if (isTheirs && _place.CharaId > 0)
    {
        // The first style with music to give wins. If none has any, for instance because their
        // towns aren't reached, the usual music plays after all.
        for (const auto& style : GetStyleRecordsByCharaId(Master().Get<MstPlayerStyleRecord>(), _place.CharaId))
            if (const int64_t bgm = GetClimaxBgm(*style))
            {
                AudioManager::PlayBgm(bgm);
                return;
            }
    }
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Varnel);
}

// ---- the way back

void ScenarioList::OnTapBack()
{
    if (!IsReady())
        return;
    if (_place.Type != ItemType::ScenarioTop)
        return ChangeTo(GetParent(), true);
    // On the first level there is no way up, so the list closes. The listener is told the same
    // level again and can take that as leaving.
    _task.Start(Close());
    OnListChange(_place.Type);
}

// Most levels have a single parent. Scene can be reached by several ways, so it leaves the first
// switch and is decided by the kind of story.
ScenarioItemType ScenarioList::GetParent() const
{
    switch (_place.Type)
    {
    case ItemType::MainStoryCategory: return ItemType::ChapterSelect;
    case ItemType::SideStory: return ItemType::WorldCategory;
    case ItemType::BondStory: return ItemType::Style;
    case ItemType::Style: return ItemType::Chara;
    case ItemType::Scene: break;
    default: return ItemType::ScenarioTop;
    }
    switch (_place.SceneType)
    {
    case Kind::KeyChara:
    // These two kinds stand both under a person and under a main story layer. With CharaId 5 the
    // way back leads to that person's styles, with 0 to the layer's categories.
    case Kind::Sub: return _place.CharaId > 0 ? ItemType::Style : ItemType::MainStoryCategory;
    case Kind::GroundStory: return ItemType::Style;
    case Kind::Fragment:
    case Kind::TravelHistory: return ItemType::WorldCategory;
    case Kind::EventStory:
    case Kind::CollaboStory: return ItemType::EventCategory;
    case Kind::SideStory: return ItemType::SideStory;
    default: return ItemType::MainStoryCategory;
    }
}

// ---- the way down

void ScenarioList::OnTapNameFilter(ScenarioNameFilter filter)
{
    if (filter == _place.NameFilter)
        return;
    _place.NameFilter = filter; // also while the list moves, since the tab is lit already
    // On other levels the filter is only remembered; CreateList uses it when the people are
    // opened.
    if (_place.Type != ItemType::Chara)
        return;
    // The rows change in place, without animation and without a change of level.
    CreateList();
    ShowList();
}

void ScenarioList::OnTapTopCategory(ScenarioTopCategory category, bool isLock)
{
    // Indexed by ScenarioTopCategory, so both must keep the same order: Main, World, Bond, Event.
    // Bond starts with the people, not with their stories.
    static constexpr ItemType levels[] = {
        ItemType::ChapterSelect, ItemType::WorldCategory, ItemType::Chara, ItemType::EventCategory};
    if (!IsReady())
        return;
    if (isLock)
        return SimpleInformation::Tell(
            category == ScenarioTopCategory::World ? Words::WorldStoryOpenInfo : Words::StoryEmpty);
    ChangeTo(levels[size_t(category)]);
}

void ScenarioList::OnTapChapter(Ref<const MstWorldLayerRecord> worldLayer)
{
    if (!IsReady())
        return;
    // Read twice further down: for the categories the layer has, and for the stories whose chapter
    // is this layer.
    _place.WorldLayer = worldLayer;
    ChangeTo(ItemType::MainStoryCategory);
}

// Serves the categories of a layer and the kinds above somebody's styles alike. CharaId, still 0
// under a layer, is what keeps the two apart in the story list and on the way back.
void ScenarioList::OnTapCategory(Kind type, bool isLock)
{
    if (!IsReady())
        return;
    if (isLock)
        return SimpleInformation::Tell(Words::StoryEmpty);
    _place.SceneType = type;
    ChangeTo(ItemType::Scene);
}

void ScenarioList::OnTapWorldCategory(Kind type, bool isLock)
{
    // A locked row stays silent here, unlike in the other lists.
    if (!IsReady() || isLock)
        return;
    _place.SceneType = type;
    // Side stories have one more level in between, their chapters; the other kinds go straight to
    // the stories.
    ChangeTo(type == Kind::SideStory ? ItemType::SideStory : ItemType::Scene);
}

void ScenarioList::OnTapSideStory(Ref<const MstDramaChapterRecord> chapter, bool isLock)
{
    OpenChapter(chapter, Kind::SideStory, isLock);
}

void ScenarioList::OnTapEventCategory(Ref<const MstDramaChapterRecord> chapter, Kind type, bool isLock)
{
    OpenChapter(chapter, type, isLock);
}

void ScenarioList::OpenChapter(const MstDramaChapterRecord* chapter, Kind type, bool isLock)
{
    if (!IsReady() || !chapter)
        return;
    if (isLock)
        return SimpleInformation::Tell(Words::StoryEmpty);
    _place.SceneType = type;
    // Picks the stories of this chapter from all of its kind, and for an ended event also the one
    // to be read next.
    _place.ChapterId = chapter->Id;
    ChangeTo(ItemType::Scene);
}

void ScenarioList::OnTapChara(int64_t charaId, bool isLock)
{
    if (!IsReady() || charaId == 0)
        return;
    const auto held = GetCharaData(&Hub()->User(), charaId);
    // Asked before isLock, so that somebody suspended gets the message about the route and not the
    // one about people the player doesn't have.
    if (held && held->CurCharaStatus == CharaData::CharaStatus::Suspend)
        return _task.Start(
            ShowCharaCaution(charaId, Words::MsgDestinyRouteNotMatchCaution, Dialog::CancelOperationType::IgnoreAll));
    if (isLock)
        return _task.Start(ShowCharaCaution(charaId));
    _place.CharaId = charaId;
    // Replaces the kind left from an earlier visit; a tap on a category or a style sets it anew.
    _place.SceneType = Kind::KeyChara;
    ChangeTo(ItemType::Style);
}

void ScenarioList::OnTapStyle(int64_t styleId, bool isLock, bool isCharaLock)
{
    if (!IsReady())
        return;
    // A missing story goes before a missing style: if both are true, only the short message is
    // shown, not the dialog.
    if (isLock)
        return SimpleInformation::Tell(Words::StoryEmpty);
    if (isCharaLock)
        return _task.Start(ShowStyleCaution(styleId));
    const bool isAnyStyle = styleId == 0; // the stories of the knots, whatever somebody wears
    _place.SceneType = isAnyStyle ? Kind::KeyChara : Kind::GroundStory;
    // Stored also when it is 0, so the rows of the next level get no style. Those stories are
    // found by the person alone.
    _place.StyleId = styleId;
    ChangeTo(isAnyStyle ? ItemType::BondStory : ItemType::Scene);
}

void ScenarioList::OnTapScene(Ref<const MstDramaSceneRecord> scene, ScenarioSceneListItem::CautionType caution)
{
    if (!IsReady())
        return;
    using enum ScenarioSceneListItem::CautionType;
    // Negative ids become 0, nobody.
    const int64_t keyChara = std::max<int64_t>(scene->KeyCharaId, 0);
    const int64_t bondChara = GetBondCharaId(scene, Master());
    switch (caution)
    {
    case None: return _task.Start(Replay(scene));
    case LockedScenario: return TellLocked(*scene);
    case LockedKeyChara: return _task.Start(ShowCharaCaution(keyChara));
    case LockedChara:
        // Names the same person by whom the list was filtered: for a KeyChara story with no bond
        // and KeyCharaId 7, the dialog is about 7. Other kinds keep to the bond's person.
        return _task.Start(
            ShowCharaCaution(bondChara == 0 && scene->SceneType == Kind::KeyChara ? keyChara : bondChara));
    }
}

// ---- why not

void ScenarioList::TellLocked(const MstDramaSceneRecord& scene)
{
    switch (scene.SceneType)
    {
    case Kind::Varnel: return SimpleInformation::Tell(Words::VarnelEpisodeOpenInfo);
    case Kind::EventStory:
        // Only an event that is over asks for the story before it to be read; while it isn't, the
        // general hint is given.
        if (IsEventStoryEnd(Master().Get<MstDramaChapterRecord>().Get(scene.ChapterId)))
            return SimpleInformation::Tell(_place.IsRecollection ? "" : _readBeforeText);
        return SimpleInformation::Tell(Words::WorldStoryOpenInfo);
    case Kind::Fragment:
    case Kind::GroundStory:
    case Kind::TravelHistory:
    case Kind::SideStory: return SimpleInformation::Tell(Words::WorldStoryOpenInfo);
    default: return SimpleInformation::Tell(Words::MaiinStoryOpenInfo);
    }
}

Routine ScenarioList::ShowCharaCaution(int64_t charaId, Words message, Dialog::CancelOperationType cancel)
{
    const std::string name = GetDisplayName(Master().Get<MstCharaRecord>().Get(charaId));
    // Both names go to every message, the person's first and the hero's second, since the caller
    // chooses the text.
    return ShowCaution({.CharaId = charaId,
                           .Title = Message::Get(Words::TitleCharaNotHaveCaution),
                           .Message = Message::Get(message, {name, std::string(GetHeroName(&Hub()->User()))})},
        cancel);
}

Routine ScenarioList::ShowStyleCaution(int64_t styleId)
{
    const std::string name = GetDisplayName(Master().Get<MstPlayerStyleRecord>(), styleId);
    return ShowCaution({.StyleId = styleId,
        .Title = Message::Get(Words::TitleStyleNotHaveCaution),
        .Message = Message::Get(Words::MsgStyleNotHaveCaution, {name})});
}

// Runs inside _task, so IsReady stays false until the dialog's routine is done, and taps on the
// rows behind it do nothing.
Routine ScenarioList::ShowCaution(ScenarioListCautionDialogContent::Setting caution, Dialog::CancelOperationType cancel)
{
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->EnableHeader = false;
    dialog->CancelOperationType = cancel;
    dialog->CustomContent = _cautionDialogContent;
    dialog->InitializeContent<ScenarioListCautionDialogContent>(caution);
    co_yield DialogManager::OpenModal(dialog);
}

} // namespace App
