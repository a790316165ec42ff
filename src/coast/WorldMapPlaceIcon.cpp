/*
 * Shows one place on the coast map and works out its badges from the quests that can be played
 * there now. Initialize stores the place, and UpdateBadge reads its quest set, so it has to come
 * second. UpdateBadge clears the four flags, lets CountIn add up quest by quest, and then writes
 * the result to the badges and the time limit.
 */
#include "coast/WorldMapPlaceIcon.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WorldMapPlaceIcon)

void WorldMapPlaceIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _iconImage, _name, _animation, _simpleBadge, _newMarkBadge, _fragmentQuestBadge,
        _sideStoryBadge, _commonInfoTimeLimit));
}

void WorldMapPlaceIcon::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTapIcon(this); }});
}

void WorldMapPlaceIcon::Initialize(const Ref<const MstWorldMapPlaceRecord>& place)
{
    _place = place;
    UIUtil::SetText(_name, place->DisplayName);
    _simpleBadge->SetNumBadge(0);
    UIUtil::SetDisplay(_iconImage, false);
    SpriteManager::SetWorldMapIconImage(_iconImage, place->IconId, _loadInfo);
}

void WorldMapPlaceIcon::UpdateBadge(const List<int64_t>& newQuestList)
{
    _isNew = _isFragment = _isSideStory = _isPlayable = false;
    const auto playable = Hub<QuestEntry>()->GetPlayableQuestList(_place->QuestSetId);
    // Starts at the latest date, so the earliest end wins; quests whose end isn't later than a
    // default Time are left out.
    Time limit = DateTimeDef::PelDateTimeMax;
    for (const int64_t id : playable)
        if (const auto quest = Master().Get<MstQuestRecord>().Get(id))
        {
            CountIn(quest, newQuestList);
            if (const Time end = GetQuestConditionTimeLimit(quest, Master()); end > Time())
                limit = std::min(limit, end);
        }
    _commonInfoTimeLimit->SetTimeDisp(limit);
    // One quest not yet achieved is enough to show the whole count: with three playable and two
    // achieved it shows 3, with all three achieved 0.
    _simpleBadge->SetNumBadge(_isPlayable ? int64_t(playable.size()) : 0);
    UIUtil::SetDisplay(_fragmentQuestBadge, _isFragment);
    UIUtil::SetDisplay(_sideStoryBadge, _isSideStory);
    UIUtil::SetDisplay(_newMarkBadge, _isNew);
}

void WorldMapPlaceIcon::CountIn(const MstQuestRecord* quest, const List<int64_t>& newQuestList)
{
    _isPlayable |= !Hub<QuestEntry>()->IsAchieveQuest(quest->Id);
    _isNew |= std::ranges::find(newQuestList, quest->Id) != newQuestList.end();
    _isFragment |= quest->QuestType == MstQuestTypeEnum::Fragment;
    // Fragment beats side story in either order: a fragment found later clears a side story flag
    // set before.
    _isSideStory = !_isFragment && (_isSideStory || quest->QuestType == MstQuestTypeEnum::SideStory);
}

void WorldMapPlaceIcon::PlayIn01Anim()
{
    UIUtil::SetDisplay(this, true);
    UIUtil::Restart(_animation, "In01");
}

bool WorldMapPlaceIcon::IsFinishAnim(std::string_view stateName) const
{
    return UIUtil::IsFinishedNormalizedTime(_animation, stateName);
}

Routine WorldMapPlaceIcon::PlayIn02Anim()
{
    // "In01" may still be running, so it is stopped before "In02" starts; "Default" follows once
    // "In02" has ended.
    UIUtil::StopSafe(_animation, "In01");
    AudioManager::PlaySe(SeMap::BundleCue::Se_Quest_New_01);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In02");
    UIUtil::PlaySafe(_animation, "Default");
}

} // namespace App
