/*
 * Fills the row of a single story and decides what a tap on it reports. The base Initialize works
 * out whether the story is open and sets title, icons, lock and caution; the rows for one and two
 * people call it first, then add portraits and chapter and may replace the caution. The tap
 * handler reads the caution only when tapped, so it reports the final one.
 */
#include "book/replay/ScenarioSceneListItem.hpp"

#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/map/Destinies.hpp"
#include "records/user/progress.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ScenarioSceneListItem)
HOVRA_COMPONENT(ScenarioSceneListItemSingle)
HOVRA_COMPONENT(ScenarioSceneListItemPair)

namespace
{

Ref<const MstDramaChapterRecord> GetChapter(const MstDramaSceneRecord& scene)
{
    // A scene without a chapter gives null, which ShowChapter turns into a hidden, empty label.
    return scene.ChapterId > 0 ? Master().Get<MstDramaChapterRecord>().Get(scene.ChapterId) : nullptr;
}

void ShowChapter(Label* label, const MstDramaChapterRecord* chapter)
{
    UIUtil::SetDisplay(label, chapter != nullptr);
    UIUtil::SetText(label, chapter ? chapter->DisplayName : Text(""));
}

// A coat's own story may name the coat, or be the one in which it joined.
int64_t GetStyleId(const MstDramaSceneRecord& scene, int64_t parentStyleId)
{
    // A style named by the scene wins, even over another parent style. If the scene names none and
    // the parent is 5, the result is 5 when style 5 joins in this scene, else 0, which hides the
    // portrait.
    if (scene.StyleId != 0)
        return scene.StyleId;
    const bool joins = std::ranges::any_of(GetJoinDramaStyleRecords(&scene, Master()),
        [parentStyleId](const auto& style) { return style->Id == parentStyleId; });
    return joins ? parentStyleId : 0;
}

} // namespace

void ScenarioSceneListItem::Bind(SceneFields& fields)
{
    ScenarioRow::Bind(fields);
    fields.Bind(NAMED(_titleText, _voiceIcon, _unReadIcon, _anotherIcon, _lockAnother));
}

void ScenarioSceneListItem::Initialize(const Setting& setting)
{
    const MstDramaSceneRecord& scene = *setting.DramaSceneRecord;
    const auto held = GetDramaSceneData(&Hub()->User(), scene.Id);
    const bool isRead = held && held->CurStatus == Shared::DramaSceneData::Status::Read;
    // The next unread story of an event can be opened from the list, but not in recollection.
    const bool isNext = setting.IsUnreadEventStory && !setting.IsRecollection;
    const bool isOpen = isRead || setting.IsForceOpen || isNext;
    // Set anew each time, which also clears the caution left by a reused row's former story.
    _caution = isOpen ? CautionType::None : CautionType::LockedScenario;
    UIUtil::SetText(_titleText, isOpen ? scene.TitleName : Text("???"));
    UIUtil::SetDisplay(_unReadIcon, isNext && !isRead);
    UIUtil::SetDisplay(_voiceIcon, scene.VoiceFileId > 0);
    // Must come before SetAnotherLockIcon, which takes its colour from the lock set here.
    SetLock(!isOpen);
    SetAnotherLockIcon(scene);
    SetButton({this, [this, setting] { setting.Callback(setting.DramaSceneRecord, _caution); }});
}

void ScenarioSceneListItem::SetAnotherLockIcon(const MstDramaSceneRecord& scene)
{
    UIUtil::SetColor(_anotherIcon, _isLock ? _lockColor : Colour{1, 1, 1, 1});
    const auto condition =
        GetDramaSceneConditionAnother(&scene, Master(), MstDramaSceneConditionTypeEnum::OpenMapPlace);
    // A story without such a condition isn't shut. With one, a missing layer or result counts as
    // shut, and so does any status but Unlock and Clear.
    bool isShut = false;
    if (condition)
    {
        using enum CalcBookmark::CalcResult::MapStatusEnum;
        const auto layer = GetWorldLayerRecord(Master().Get<MstMapPlaceRecord>().Get(condition->MapPlaceId), Master());
        const auto result = layer ? Hub<Destinies>()->CalcBookmarkCheck(layer->Id) : nullptr;
        isShut = !result || (result->Another != Unlock && result->Another != Clear);
    }
    UIUtil::SetDisplay(_lockAnother, isShut);
}

// ---- one person

void ScenarioSceneListItemSingle::Bind(SceneFields& fields)
{
    ScenarioSceneListItem::Bind(fields);
    fields.Bind(NAMED(_chapterText, _title, _portrait));
    fields.BindOptional(NAMED(_titleCenterPos, _titleTwoLinePos));
}

void ScenarioSceneListItemSingle::Initialize(const Setting& setting)
{
    // Comes first because it resets the caution that may be replaced below.
    ScenarioSceneListItem::Initialize(setting);
    const MstDramaSceneRecord& scene = *setting.DramaSceneRecord;
    const int64_t bondChara = GetBondCharaId(&scene, Master());
    // Without a bond character the key character is shown, and a negative KeyCharaId becomes 0. At
    // 0 the portrait falls back to the style.
    const int64_t charaId = bondChara != 0 ? bondChara : std::max<int64_t>(scene.KeyCharaId, 0);
    const bool isOwned = charaId > 0 ? _portrait->ShowChara(charaId, &scene)
                                     : _portrait->ShowStyle(GetStyleId(scene, setting.ParentStyleId), &scene);
    // A missing person replaces even LockedScenario as the caution. The row's lock stays as it
    // was, so an open story can still report a caution.
    if (!isOwned)
        _caution = CautionType::LockedChara;

    // A GroundStory shows no chapter even if it has one, and its title then takes the centre
    // position.
    const auto chapter = scene.SceneType == MstDramaSceneTypeEnum::GroundStory ? nullptr : GetChapter(scene);
    ShowChapter(_chapterText, chapter);
    _title->GetRect()->AnchoredPosition.Y = chapter ? _titleTwoLinePos : _titleCenterPos;
}

// ---- two people

void ScenarioSceneListItemPair::Bind(SceneFields& fields)
{
    ScenarioSceneListItem::Bind(fields);
    fields.Bind(NAMED(_chapterText, _portrait, _keyCharaPortrait));
}

void ScenarioSceneListItemPair::Initialize(const Setting& setting)
{
    ScenarioSceneListItem::Initialize(setting);
    const MstDramaSceneRecord& scene = *setting.DramaSceneRecord;
    if (!_portrait->ShowChara(GetBondCharaId(&scene, Master()), &scene))
        _caution = CautionType::LockedChara;
    // Checked last, so when both people are missing the caution is about the key character.
    if (!_keyCharaPortrait->ShowChara(scene.KeyCharaId, &scene))
        _caution = CautionType::LockedKeyChara;
    ShowChapter(_chapterText, GetChapter(scene));
}

} // namespace App
