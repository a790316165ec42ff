/*
 * Fills the rows that lead down to the stories: kinds, towns, characters, styles and chapters.
 * Each Initialize follows the same path: it sets texts and pictures, works out from design data or
 * the player's data whether there is anything to open, passes that to SetLock, and binds the tap
 * with SetButton. A locked row still answers a tap and tells its callback of the lock. Rows are
 * used again for other content, so each Initialize has to set all that may differ.
 */
#include "book/replay/ScenarioRows.hpp"

#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/chara.hpp"
#include "records/user/progress.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ScenarioTopCategoryListItem)
HOVRA_COMPONENT(ScenarioCategoryListItem)
HOVRA_COMPONENT(ScenarioChapterListItem)
HOVRA_COMPONENT(ScenarioCharaListItem)
HOVRA_COMPONENT(ScenarioStyleListItem)
HOVRA_COMPONENT(ScenarioSideListItem)
HOVRA_COMPONENT(ScenarioExtraCategoryListItem)

namespace
{

using Kind = MstDramaSceneTypeEnum;
using Words = MstMessageTypeEnum;

// Whether the design data hold such a story, of one chapter or, for 0, of any.
bool Exists(Kind kind, int64_t chapterId = 0)
{
    const auto& scenes = Master().Get<MstDramaSceneRecord>();
    return !(chapterId > 0 ? GetSceneTypeList(scenes, chapterId, kind) : GetSceneTypeList(scenes, kind)).empty();
}

} // namespace

// The button is required, while the lock objects may be absent from a row's layout. Derived rows
// call this first and then bind their own fields.
void ScenarioRow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button));
    fields.BindOptional(NAMED(_lockIcon, _lockBase));
}

// Changes the flag, the lock objects and the tap sound, but doesn't disable the button, because a
// tap on a locked row must still reach the callback.
void ScenarioRow::SetLock(bool isSet)
{
    _isLock = isSet;
    UIUtil::SetDisplay(_lockIcon, isSet);
    UIUtil::SetDisplay(_lockBase, isSet);
    UIUtil::SetButtonSeType(_button, isSet ? SeMap::SystemType::Lock : SeMap::SystemType::Tap);
}

void ScenarioRow::SetButton(const Callback<void()>& onTap)
{
    // Without this a row used a second time would also run the callback of its former content.
    UIUtil::RemoveAllListeners(_button);
    UIUtil::AddListener(_button, onTap);
}

// ---- kinds of stories

void ScenarioTopCategoryListItem::Bind(SceneFields& fields)
{
    ScenarioRow::Bind(fields);
    fields.Bind(NAMED(_titleText, _infoText, _baseImage, _baseSprite));
}

void ScenarioTopCategoryListItem::Initialize(ScenarioTopCategory category, const OnTap& callback)
{
    // The coast needs its function unlocked and at least one story of four kinds. The lock is
    // asked first, so the design data aren't searched while it is shut.
    const auto isCoastOpen = []
    {
        return !Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayWorldQuest)
            && (Exists(Kind::Fragment) || Exists(Kind::TravelHistory) || Exists(Kind::SideStory)
                || Exists(Kind::EventStory));
    };
    // The entries must stand in the order of ScenarioTopCategory, whose value is the index here
    // and in _baseSprite. The table is built on each call, so the openness of all four is worked
    // out though one is used.
    const struct
    {
        Words Title, Info;
        bool IsOpen;
    } looks[] = {
        {Words::MainStory, Words::MainStoryInfo, Exists(Kind::MainStory)},
        {Words::WorldQuest, Words::WorldStoryInfo, isCoastOpen()},
        {Words::BondStory, Words::BondStoryInfo, Exists(Kind::KeyChara)},
        {Words::Event, Words::ExtraStoryInfo, Exists(Kind::EventStory) || Exists(Kind::CollaboStory)},
    };
    const auto& [title, info, isOpen] = looks[size_t(category)];
    UIUtil::SetText(_titleText, Message::Get(title));
    UIUtil::SetText(_infoText, Message::Get(info));
    _baseImage->Picture = _baseSprite.at(size_t(category));
    SetLock(!isOpen);
    // The lock is read from the row when the tap comes, not copied here, so a later SetLock counts
    // too.
    SetButton({this, [this, category, callback] { callback(category, _isLock); }});
}

void ScenarioCategoryListItem::Bind(SceneFields& fields)
{
    ScenarioRow::Bind(fields);
    fields.Bind(NAMED(_categoryImage, _titleText, _categorySprite));
}

void ScenarioCategoryListItem::Initialize(Kind type, int64_t chapterId, int64_t charaId, const OnTap& callback)
{
    // Sprite is an index into _categorySprite. Sub and AbyssStory share picture 3, so the sprites
    // number one fewer than the kinds.
    static constexpr struct
    {
        Kind Type;
        Words Title;
        size_t Sprite;
    } looks[] = {
        {Kind::MainStory, Words::MainStory, 0},
        {Kind::Varnel, Words::VarnelEpisode, 1},
        {Kind::KeyChara, Words::KeyCharacterEpisode, 2},
        {Kind::Sub, Words::SubStory, 3},
        {Kind::AbyssStory, Words::AbyssStory, 3},
        {Kind::Fragment, Words::FragmentStory, 4},
        {Kind::TravelHistory, Words::TravelHistory, 5},
        {Kind::SideStory, Words::SideStory, 6},
    };
    // The search compares the Type of each entry only. A kind that isn't in the table gets an
    // empty title and a locked row.
    const auto look = std::ranges::find(looks, type, [](const auto& known) { return known.Type; });
    const bool isKnown = look != std::end(looks);
    UIUtil::SetText(_titleText, isKnown ? Message::Get(look->Title) : "");
    if (isKnown)
        _categoryImage->Picture = _categorySprite.at(look->Sprite);
    // An unknown kind is locked without asking HasStories, whose default branch would otherwise
    // search the data for it.
    SetLock(!isKnown || !HasStories(type, chapterId, charaId));
    SetButton({this, [this, type, callback] { callback(type, _isLock); }});
}

// What counts as having stories depends on the kind, and so does which of the two ids is used.
bool ScenarioCategoryListItem::HasStories(Kind type, int64_t chapterId, int64_t charaId)
{
    switch (type)
    {
    // The main story goes by what the player has read in the chapter, not by what the design data
    // hold.
    case Kind::MainStory: return Hub<StoryProgress>()->IsExistReadDrama(type, chapterId);
    case Kind::KeyChara:
    case Kind::Sub:
        // A chapter goes before a character. With chapterId 0 and charaId 7 the bond stories of
        // character 7 are asked for; with both at 0 the answer is false.
        return chapterId > 0 ? Exists(type, chapterId)
                             : charaId > 0 && StoryProgress::IsExistCharaBondDrama(type, charaId);
    case Kind::Varnel:
    // These two belong to a chapter. The check for 0 matters, as Exists would take it to mean any
    // chapter.
    case Kind::AbyssStory: return chapterId > 0 && Exists(type, chapterId);
    // The remaining kinds are looked for in the whole data, and both ids are ignored.
    default: return Exists(type);
    }
}

// ---- towns

void ScenarioChapterListItem::Bind(SceneFields& fields)
{
    ScenarioRow::Bind(fields);
    fields.Bind(NAMED(_worldLayerImage, _layerNumText, _layerNameText));
}

void ScenarioChapterListItem::Initialize(const Ref<const MstWorldLayerRecord>& worldLayer, const OnTap& callback)
{
    UIUtil::SetText(_layerNumText, worldLayer->LayerName);
    UIUtil::SetText(_layerNameText, worldLayer->PlaceName);
    // Hidden before the new banner is asked for, so that a reused row doesn't go on showing the
    // former town.
    UIUtil::SetDisplay(_worldLayerImage, false);
    SpriteManager::SetScenarioCategoryBannerImage(_worldLayerImage, worldLayer->Id, _loadInfo);
    // A town is never locked here, and its callback takes no lock flag.
    SetLock(false);
    SetButton({this, [worldLayer, callback] { callback(worldLayer); }});
}

// ---- people and their coats

void ScenarioCharaListItem::Bind(SceneFields& fields)
{
    ScenarioRow::Bind(fields);
    fields.Bind(NAMED(_labelText, _characterIcon));
    fields.BindOptional(NAMED(_characterLockIcon));
}

void ScenarioCharaListItem::Initialize(int64_t charaId, const OnTap& callback)
{
    const auto chara = Master().Get<MstCharaRecord>().Get(charaId);
    // The hero is labelled with the message for "you" instead of a name.
    UIUtil::SetText(_labelText, IsHero(chara) ? Message::Get(Words::You) : GetDisplayName(chara));
    _characterIcon->InitializeByCharaId({}, charaId);
    const auto held = GetCharaData(&Hub()->User(), charaId);
    // Having a record of the character isn't enough: one whose status isn't Normal is locked too.
    const bool isHere = held && held->CurCharaStatus == CharaData::CharaStatus::Normal;
    SetLock(!isHere);
    UIUtil::SetDisplay(_characterLockIcon, !isHere);
    SetButton({this, [this, charaId, callback] { callback(charaId, _isLock); }});
}

void ScenarioStyleListItem::Bind(SceneFields& fields)
{
    ScenarioRow::Bind(fields);
    fields.Bind(NAMED(_styleNameText, _charaNameText, _characterIcon));
    fields.BindOptional(NAMED(_characterLockIcon));
}

// Two separate locks are kept: the row's own says that no story names this style, the one on the
// icon that the player lacks the style. A style with a story that the player doesn't own gives
// isLock false and isCharaLock true.
void ScenarioStyleListItem::Initialize(int64_t styleId, const OnTap& callback)
{
    UIUtil::SetText(_charaNameText, GetDisplayName(GetChara(Master(), styleId)));
    UIUtil::SetText(_styleNameText, GetDisplayName(Master().Get<MstPlayerStyleRecord>(), styleId));
    _characterIcon->InitializeByStyleId({}, styleId);
    const bool isOwned = GetStyleData(&Hub()->User(), styleId) != nullptr;
    UIUtil::SetDisplay(_characterLockIcon, !isOwned);
    SetLock(std::ranges::none_of(Master().Get<MstDramaSceneRecord>(),
        [styleId](const MstDramaSceneRecord& scene) { return scene.StyleId == styleId; }));
    // Ownership is copied as it was when the row was filled, while the row's lock is read at the
    // tap.
    SetButton({this, [this, styleId, isOwned, callback] { callback(styleId, _isLock, !isOwned); }});
}

// ---- chapters

void ScenarioSideListItem::Bind(SceneFields& fields)
{
    ScenarioRow::Bind(fields);
    fields.Bind(NAMED(_titleText));
    fields.BindOptional(NAMED(_nullChara, _charaIcon));
}

void ScenarioSideListItem::Initialize(const Ref<const MstDramaChapterRecord>& chapter, const OnTap& callback)
{
    // A null chapter is allowed: it gives no character, an empty title and a locked row.
    const int64_t charaId = chapter ? chapter->CharaId : 0;
    UIUtil::SetText(_titleText, chapter ? chapter->DisplayName : Text(""));
    UIUtil::SetDisplay(_nullChara, charaId > 0);
    // The icon is bound as optional, so a layout without one skips this step.
    if (charaId > 0 && _charaIcon)
        _charaIcon->InitializeByCharaId({}, charaId);
    SetLock(!chapter || !Exists(Kind::SideStory, chapter->Id));
    SetButton({this, [this, chapter, callback] { callback(chapter, _isLock); }});
}

void ScenarioExtraCategoryListItem::Bind(SceneFields& fields)
{
    ScenarioRow::Bind(fields);
    fields.Bind(NAMED(_titleText));
}

// The type isn't used to choose among the stories; it only goes back to the callback.
void ScenarioExtraCategoryListItem::Initialize(
    const Ref<const MstDramaChapterRecord>& chapter, Kind type, const OnTap& callback)
{
    UIUtil::SetText(_titleText, chapter ? chapter->DisplayName : Text(""));
    const bool isEventKnown = IsEventStoryOpen(chapter) || IsEventStoryEnd(chapter);
    // While the event is open or over, any story of the chapter will do. Otherwise one must have
    // been read: a single read story is enough to unlock the row.
    const auto isReadable = [&](const MstDramaSceneRecord& scene)
    {
        const auto held = GetDramaSceneData(&Hub()->User(), scene.Id);
        return scene.Id >= 1 && scene.ChapterId == chapter->Id
            && (isEventKnown || (held && held->CurStatus == Shared::DramaSceneData::Status::Read));
    };
    // The null check has to come first, because isReadable dereferences the chapter.
    SetLock(!chapter || std::ranges::none_of(Master().Get<MstDramaSceneRecord>(), isReadable));
    SetButton({this, [this, chapter, type, callback] { callback(chapter, type, _isLock); }});
}

} // namespace App
