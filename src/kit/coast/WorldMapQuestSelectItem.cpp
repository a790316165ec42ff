/*
 * Fills one row of the coast's quest list with a title, a category or the daily runs left, and a
 * sign for quests without a battle. The quest is kept by the base class, from which the later
 * steps read it back, and taps go out through the callbacks that the owner has set.
 */
#include "kit/coast/WorldMapQuestSelectItem.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/HubBase.hpp"
#include "kit/coast/CoastQuests.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/progress.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WorldMapQuestSelectItem)

void WorldMapQuestSelectItem::Bind(SceneFields& fields)
{
    WorldMapQuestRow::Bind(fields);
    fields.Bind(NAMED(_questTitleText, _questCategoryText));
    fields.BindOptional(NAMED(_baseButton, _abilityIconButton, _nonBattleInfo));
}

void WorldMapQuestSelectItem::WhenCreated()
{
    UIUtil::AddListener(_baseButton, {this, [this] { OnTapItem(this); }});
    UIUtil::AddListener(_abilityIconButton, {this, &WorldMapQuestSelectItem::OnTapAbility});
}

void WorldMapQuestSelectItem::Initialize(const Ref<const MstQuestRecord>& quest,
    const Ref<const MstWorldMapPlaceRecord>& place, CheckResult playable, bool isNew)
{
    WorldMapQuestRow::Initialize(quest, place, playable, isNew);
    // Needs the base class initialized just before. A quest that can't be played merely loses its
    // button sound here; its tap is still passed on.
    UIUtil::SetButtonSeMute(_baseButton, !IsPlayable());
    UIUtil::SetText(_questTitleText, quest->DisplayName);
    UIUtil::SetText(_questCategoryText, GetCategory());
    UIUtil::SetDisplay(_nonBattleInfo, !HasBattle(quest));
}

std::string WorldMapQuestSelectItem::GetCategory() const
{
    const auto& quest = GetQuestRecord();
    if (quest->QuestType != MstQuestTypeEnum::Daily)
        return GetQuestDramaCategoryName(quest);
    const auto played = GetQuestData(&Hub()->User(), quest->Id);
    const bool isToday = played && SharedAppTimeUtil::IsTodayOrigin(played->LastEntryDateTime, TimeUtil::ServerTime());
    // A count from an earlier day no longer holds: with 3 runs a day and 2 clears, 1 is left if
    // the last entry was today, otherwise 3.
    const int64_t left = quest->PlayableNumParDay - (isToday ? played->ClearCntPerDay : 0);
    return Message::Get(MstMessageTypeEnum::DailyQuestRemainNum, {std::max<int64_t>(left, 0)});
}

void WorldMapQuestSelectItem::OnTapAbility()
{
    const auto panels = GetOpenAbilityPanel(GetQuestRecord(), Master());
    if (!panels.empty())
        OnTapAbilityIcon(panels.front());
}

} // namespace App
