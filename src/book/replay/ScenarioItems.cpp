/*
 * Turns a place in the story archive into the rows shown there. GetScenarioItems picks one builder
 * by the place's level; the builder reads the master tables and the player's data and hands back a
 * new list, so nothing is kept between calls. Where many rows depend on what the player has, a
 * Reader first gathers those ids into sets, and each row is then only looked up.
 * GetEventUnreadSceneId answers a separate question, which story of an ended event is next, and
 * walks the stories in the same DisplayOrder as the rows.
 */
#include "book/replay/ScenarioItems.hpp"

#include "base/Format.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/map/StoryMaps.hpp"

#include <algorithm>
#include <map>
#include <set>

namespace App
{

namespace
{

using enum MstDramaSceneTypeEnum;
using Items = List<ScenarioItemData>;
using SceneRef = Ref<const MstDramaSceneRecord>;

Items Of(std::initializer_list<MstDramaSceneTypeEnum> kinds)
{
    auto items = Items::Empty();
    for (const auto kind : kinds)
        items.push_back({.DramaCategory = kind});
    return items;
}

// A story without a record counts as unread, just like one that was met but whose status isn't
// Read.
bool IsRead(int64_t sceneId)
{
    const auto record = GetDramaSceneData(&Hub()->User(), sceneId);
    return record && record->CurStatus == Shared::DramaSceneData::Status::Read;
}

Ref<const MstDramaChapterRecord> ChapterOf(const MstDramaSceneRecord& scene)
{
    return Master().Get<MstDramaChapterRecord>().Get(scene.ChapterId);
}

// What is asked of the player for every story of a long list.
struct Reader
{
    std::set<int64_t> Scenes; // met, if not read
    std::set<int64_t> Styles, Charas; // whom the player has or could have

    Reader()
    {
        for (const auto& scene : Hub()->User().DramaScenes)
            Scenes.insert(scene->DramaSceneId);
        // Counts both those who have joined and those who could be asked to, as of the server's
        // time.
        const CalcPlayerStyle::Setting setting(Master(), Hub()->User(), TimeUtil::ServerTime());
        for (const auto& style : CalcPlayerStyle::GetJoindAndJoinOrderableStyleDatas(Master(), setting))
        {
            Styles.insert(style->StyleId);
            // Several styles of one person come down to a single id here.
            Charas.insert(FieldOf(GetChara(Master(), style->StyleId), &MstCharaRecord::Id));
        }
    }
    // An id of 0 or less means the story asks for nobody, so it passes; only a real id is looked
    // up.
    bool HasChara(int64_t id) const { return id <= 0 || Charas.contains(id); }
    bool HasStyle(int64_t id) const { return id <= 0 || Styles.contains(id); }
};

// ---- levels above the stories

Items GetTopItems()
{
    auto items = Items::Empty();
    for (const auto category : {ScenarioTopCategory::Main, ScenarioTopCategory::World, ScenarioTopCategory::Bond})
        items.push_back({.ScenarioTop = category});
    // Rows appear in the order they are pushed, so the events come last, and not at all while
    // world quests are locked.
    if (!Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayWorldQuest))
        items.push_back({.ScenarioTop = ScenarioTopCategory::Event});
    return items;
}

Items GetWorldLayerItems()
{
    constexpr int64_t FirstWorldLayer = 1000;
    auto reached = Hub<StoryMaps>()->GetReachedWorldLayer(false);
    // A player who has reached nothing yet still gets the first layer, provided its record exists
    // and belongs to the main story.
    if (reached.empty())
        reached.push_back(FirstWorldLayer);
    auto items = Items::Empty();
    for (const int64_t id : reached)
        if (const auto layer = Master().Get<MstWorldLayerRecord>().Get(id);
            layer && layer->LayerType == MstWorldLayerTypeEnum::MainStory)
            items.push_back({.WorldLayer = layer});
    // Stable, so layers with the same OrderNo stay in the order in which they were reached.
    std::ranges::stable_sort(items, {}, [](const auto& item) { return item.WorldLayer->OrderNo; });
    return items;
}

Items GetMainStoryCategoryItems(const MstWorldLayerRecord* layer)
{
    auto items = Of({MainStory, Varnel, KeyChara, Sub, AbyssStory});
    // A kind stays only if the layer has at least one story of it. Without a layer all of them go
    // and the list is empty.
    std::erase_if(items,
        [layer](const auto& item)
        {
            return !layer
                || GetSceneTypeList(Master().Get<MstDramaSceneRecord>(), layer->Id, item.DramaCategory).empty();
        });
    return items;
}

Items GetWorldCategoryItems()
{
    auto items = Of({Fragment, TravelHistory, MstDramaSceneTypeEnum::SideStory});
    const auto sideStories = GetSceneTypeList(Master().Get<MstDramaSceneRecord>(), MstDramaSceneTypeEnum::SideStory);
    // The side stories appear once a single one has been read. pop_back relies on their being last
    // in the list above; another order there would drop the wrong row.
    if (std::ranges::none_of(sideStories, [](const auto& scene) { return IsRead(scene->Id); }))
        items.pop_back();
    return items;
}

// The chapters of these stories, by their ids, as far as one of them counts.
template <class Counts>
Items GetChapterItems(std::initializer_list<MstDramaSceneTypeEnum> kinds, Counts counts)
{
    // The map keeps one row for each chapter and sorts them by id. A chapter already found is
    // skipped before counts is asked, so one story that counts is enough and the rest cost little.
    std::map<int64_t, Ref<const MstDramaChapterRecord>> chapters;
    for (const auto kind : kinds)
        for (const auto& scene : GetSceneTypeList(Master().Get<MstDramaSceneRecord>(), kind))
            if (!chapters.contains(scene->ChapterId) && counts(*scene))
                if (const auto chapter = ChapterOf(*scene))
                    chapters[scene->ChapterId] = chapter;
    auto items = Items::Empty();
    // The kind is EventStory for all of these, also for chapters of CollaboStory. Opening such a
    // row still finds its stories, because ScenesOfKind adds CollaboStory to EventStory.
    for (const auto& [id, chapter] : chapters)
        items.push_back({.DramaCategory = EventStory, .Chapter = chapter});
    return items;
}

Items GetEventItems(bool isRecollection)
{
    return GetChapterItems({EventStory, CollaboStory},
        [isRecollection](const MstDramaSceneRecord& scene)
        {
            // One read story keeps a chapter in the list for good. Otherwise the event must be
            // open or, outside recollection, over; in recollection an ended event of which nothing
            // was read stays out.
            const auto chapter = ChapterOf(scene);
            return IsRead(scene.Id) || IsEventStoryOpen(chapter) || (!isRecollection && IsEventStoryEnd(chapter));
        });
}

// ---- people

bool IsInFilter(const MstCharaRecord& chara, ScenarioNameFilter filter)
{
    // All has no range of its own and must leave here: the index below is the filter less one, so
    // A_SA (1) takes entry 0 and MA_WA (3) entry 2.
    if (filter == ScenarioNameFilter::All)
        return true;
    // The syllables of Japanese names, and the letters that share their tab in other languages.
    static constexpr struct
    {
        char16_t First, Last, FirstLetter, LastLetter;
    } ranges[] = {{u'\u30A2', u'\u30BE', 'A', 'I'}, {u'\u30BF', u'\u30DD', 'J', 'R'}, {u'\u30DE', u'\u30F3', 'S', 'Z'}};
    const auto& [first, last, firstLetter, lastLetter] = ranges[size_t(filter) - 1];
    const std::u16string name = ToUtf16(GetSortName(&chara));
    // Only the first character decides. A name that begins with K lies between J and R and so
    // comes under TA_HA; one that begins outside both ranges of each tab is seen under All alone.
    return !name.empty()
        && ((name[0] >= first && name[0] <= last) || (name[0] >= firstLetter && name[0] <= lastLetter));
}

Items GetCharaItems(ScenarioNameFilter filter)
{
    const Reader reader;
    auto items = Items::Empty();
    for (const auto& chara : GetMemberList(Master().Get<MstCharaRecord>()))
        if (reader.Charas.contains(chara->Id) && IsInFilter(*chara, filter))
            items.push_back({.Chara = chara});
    // All goes by id, a single tab by name.
    if (filter == ScenarioNameFilter::All)
        std::ranges::stable_sort(items, {}, [](const auto& item) { return item.Chara->Id; });
    else
        std::ranges::stable_sort(items, {}, [](const auto& item) { return GetSortName(item.Chara); });
    return items;
}

Items GetStyleItems(int64_t charaId)
{
    auto items = Items::Empty();
    if (charaId == 0)
        return items;
    // These rows come before the styles and leave Style empty, by which ScenarioList::UpdateItem
    // tells the two sorts apart.
    for (const auto kind : {KeyChara, Sub})
        if (StoryProgress::IsExistCharaBondDrama(kind, charaId))
            items.push_back({.DramaCategory = kind});
    const Reader reader;
    for (const auto& style :
        Sorted(GetStyleRecordsByCharaId(Master().Get<MstPlayerStyleRecord>(), charaId), &MstPlayerStyleRecord::Id))
        if (reader.Styles.contains(style->Id))
            items.push_back({.Style = style});
    return items;
}

// ---- stories

bool IsOfStyle(const MstDramaSceneRecord& scene, int64_t styleId)
{
    if (styleId <= 0)
        return false;
    // A story that names a style belongs to that one alone. The style's joining story matters only
    // when none is named.
    if (scene.StyleId > 0)
        return scene.StyleId == styleId;
    const int64_t joins =
        FieldOf(Master().Get<MstPlayerStyleRecord>().Get(styleId), &MstPlayerStyleRecord::JoinDramaSceneId);
    // For a story 50 that names no style, a style that joins in 50 lists it, and so does one
    // without a joining story (0); one that joins in 60 doesn't.
    return joins == 0 || joins == scene.Id;
}

// Decides whether a story has a row at all, not whether it can be read. A layer left in the place
// narrows every kind, not just the main story, so the caller must clear it when it no longer
// applies.
bool IsListed(const MstDramaSceneRecord& scene, const ScenarioPlace& place, const Reader& reader)
{
    if (place.WorldLayer && scene.ChapterId != place.WorldLayer->Id)
        return false;
    const int64_t bondChara = GetBondCharaId(&scene, Master());
    switch (scene.SceneType)
    {
    // Having met the story is enough here; it need not be read to the end.
    case MainStory: return reader.Scenes.contains(scene.Id) || IsForceReplay(&scene, Master());
    // The bond's person goes before the key person. With no bond and KeyCharaId 7, the story is
    // listed for person 7, and also when nobody was chosen (0).
    case KeyChara: return place.CharaId == 0 || (bondChara > 0 ? bondChara : scene.KeyCharaId) == place.CharaId;
    case GroundStory: return IsOfStyle(scene, place.StyleId);
    case EventStory:
    case CollaboStory:
    case MstDramaSceneTypeEnum::SideStory: return scene.ChapterId == place.ChapterId;
    case Sub:
        // The player must have, or be able to have, everybody the story names: the bond's person,
        // the key person and the style. What it leaves at 0 isn't asked for.
        return (place.CharaId == 0 || bondChara == place.CharaId) && reader.HasChara(bondChara)
            && reader.HasChara(scene.KeyCharaId) && reader.HasStyle(scene.StyleId);
    default: return true;
    }
}

List<SceneRef> ScenesOfKind(MstDramaSceneTypeEnum kind)
{
    auto scenes = GetSceneTypeList(Master().Get<MstDramaSceneRecord>(), kind);
    if (kind == EventStory) // what an event shares with others is read in the same place
        for (const auto& scene : GetSceneTypeList(Master().Get<MstDramaSceneRecord>(), CollaboStory))
            scenes.push_back(scene);
    return scenes;
}

Items ItemsOf(const List<SceneRef>& scenes)
{
    auto items = Items::Empty();
    for (const auto& scene : Sorted(scenes, &MstDramaSceneRecord::DisplayOrder))
        items.push_back({.DramaScene = scene});
    return items;
}

Items GetSceneItems(const ScenarioPlace& place)
{
    // Built once for the whole list, since it goes through all of the player's stories and styles.
    const Reader reader;
    auto scenes = ScenesOfKind(place.SceneType);
    std::erase_if(scenes, [&](const SceneRef& scene) { return scene->Id <= 0 || !IsListed(*scene, place, reader); });
    return ItemsOf(scenes);
}

} // namespace

// Each level reads only its own fields of the place: Scene goes by SceneType and what was chosen
// above it, Style and BondStory by CharaId, Chara by NameFilter.
Items GetScenarioItems(const ScenarioPlace& place)
{
    switch (place.Type)
    {
    case ScenarioItemType::ScenarioTop: return GetTopItems();
    case ScenarioItemType::ChapterSelect: return GetWorldLayerItems();
    case ScenarioItemType::MainStoryCategory: return GetMainStoryCategoryItems(place.WorldLayer);
    case ScenarioItemType::WorldCategory: return GetWorldCategoryItems();
    case ScenarioItemType::BondStory:
        return ItemsOf(GetCharaBondDramaList(Master(), MstQuestDifficultyEnum::Another, 0, place.CharaId));
    case ScenarioItemType::SideStory:
        return GetChapterItems(
            {MstDramaSceneTypeEnum::SideStory}, [](const MstDramaSceneRecord& scene) { return IsRead(scene.Id); });
    case ScenarioItemType::EventCategory: return GetEventItems(place.IsRecollection);
    case ScenarioItemType::Scene: return GetSceneItems(place);
    case ScenarioItemType::Chara: return GetCharaItems(place.NameFilter);
    case ScenarioItemType::Style: return GetStyleItems(place.CharaId);
    }
    return Items::Empty();
}

int64_t GetEventUnreadSceneId(const ScenarioPlace& place)
{
    const auto chapter = place.ChapterId > 0 ? Master().Get<MstDramaChapterRecord>().Get(place.ChapterId) : nullptr;
    // The order of reading matters only in the story list of an event that is over; anywhere else
    // the answer is 0.
    if (place.Type != ScenarioItemType::Scene || !IsEventStoryEnd(chapter))
        return 0;
    // The first unread one in display order. If the stories 1, 2 and 3 follow each other and only
    // 1 is read, this gives the id of 2, and 0 once all three are read.
    for (const auto& scene : Sorted(ScenesOfKind(place.SceneType), &MstDramaSceneRecord::DisplayOrder))
        if (scene->ChapterId == place.ChapterId && !IsRead(scene->Id))
            return scene->Id;
    return 0;
}

} // namespace App
