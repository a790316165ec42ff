/*
 * Puts the break condition of the fight on screen for a few seconds. News of a condition stores
 * its record and plays a first showing; later news about a target repeats it with text fitted to
 * that target. Both write the text through SetText and then start InOut, which EachFrame drives.
 */
#include "battle/hud/info/BattleInfoMission.hpp"

#include "core/Message.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/battle/MstBattleDamageRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleInfoMission)

void BattleInfoMission::WhenCreated()
{
    UIUtil::SetDisplay(_clipPlayer, false);
    BattleNews::OnBreakCondition.Add({this, &BattleInfoMission::Initialize});
    BattleNews::OnBreakInfo.Add({this, &BattleInfoMission::Open});
}

void BattleInfoMission::Initialize(const MstBattleBreakConditionRecord* battleBreakConditionRecord)
{
    // Only the Id of the argument is used; the record kept is the one the master table returns for
    // it.
    _battleBreakConditionRecord = Master().Get<MstBattleBreakConditionRecord>().Get(battleBreakConditionRecord->Id);
    SetText(nullptr);
    _life.Start(InOut("Default"));
    if (IsActiveAndEnabled())
        _hold.emplace(BattleNews::Show::BreakInfo);
}

void BattleInfoMission::Open(const EntityStatus* target)
{
    // Nothing can be shown before Initialize has supplied a record, and a showing under way keeps
    // its text and its time.
    if (!_battleBreakConditionRecord || _life.IsRunning())
        return;
    SetText(target);
    _life.Start(InOut("In02"));
}

void BattleInfoMission::SetText(const EntityStatus* target) const
{
    std::string text = GetText(_battleBreakConditionRecord);
    const auto add = [&](MstMessageTypeEnum what, const std::string& names)
    { text += "\n" + Message::Get(what) + "：" + names; };
    // An ailment is named even without a target, but weaknesses belong to a target, so the first
    // showing, which passes nullptr, has no second line for Weak.
    if (_battleBreakConditionRecord->ConditionType == MstBattleBreakConditionTypeEnum::StatusAilment)
        add(MstMessageTypeEnum::EffectiveStatusAilment, GetDisplayName(_battleBreakConditionRecord->StatusAilment));
    else if (target && _battleBreakConditionRecord->ConditionType == MstBattleBreakConditionTypeEnum::Weak)
    {
        std::string names;
        for (const MstAttributionEnum attribution : target->GetWeakAttributionEnums())
            names += (names.empty() ? "" : _separator) + GetDisplayName(attribution);
        if (!names.empty())
            add(MstMessageTypeEnum::EffectiveAttribution, names);
    }
    UIUtil::SetText(_textMessage, text);
}

Routine BattleInfoMission::InOut(const char* clip)
{
    constexpr float Shown = 3;
    UIUtil::SetDisplay(_clipPlayer, true);
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, clip);
    UIUtil::Restart(_clipPlayer, "Loop");
    co_yield Seconds(Shown);
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Out");
    UIUtil::SetDisplay(_clipPlayer, false);
    // Showings begun by Open take no hold, so this matters to the one begun by Initialize.
    _hold.reset();
}

} // namespace App
