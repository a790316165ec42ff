/*
 * Shows the leader's name, HP, status effects and break gauge, and the damage done so far. The
 * leader news runs Initialize, which ties all parts to the current leader; until then AfterFrame
 * has nobody to measure and returns. The total is worked out anew each frame, but the label is
 * written only when it has changed.
 */
#include "battle/hud/event/BossHpInfo.hpp"

#include "battle/BattleNews.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/status/EnemyEntityStatus.hpp"
#include "core/util/StringExtensions.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BossHpInfo)

void BossHpInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _textName, _gaugeHp, _statusEffectIcons, _weakResistIcon, _battleAttributionInfo,
        _nullBreakGauge, _textTotalDamage, _nullNewRecord, _infoNewRecord));
}

void BossHpInfo::WhenCreated()
{
    UIUtil::SetDisplay(_root, false);
    BattleNews::OnLeader.Add({this, [this](const EntityStatus*) { Initialize(); }});
    BattleNews::OnNewRecord.Add({this, &BossHpInfo::PlayNewRecord});
}

void BossHpInfo::Initialize()
{
    EntityStatus* const boss = BattleWorld::Current()->LeaderEnemy();
    _entityActor = boss;
    // Damage is counted from here, so a new leader starts the difference again from its own HP.
    _initHp = boss->Hp();
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetText(_textName, boss->GetName());
    _gaugeHp->SetEntityActor(boss, true);
    _statusEffectIcons->Initialize(boss);
    _battleAttributionInfo->Initilize(boss);
    // A leader without break points gets no gauge.
    if (boss->GetBaseBreakPoint() > 0)
        if (const auto gauge = BreakGauge::Create(_nullBreakGauge))
            gauge->Initialize(boss, true);
}

void BossHpInfo::PlayNewRecord()
{
    // Made once; further records leave the one on display alone.
    if (!_newRecord)
        _newRecord = Instantiate<BattleInfoNewRecord>(_infoNewRecord, _nullNewRecord);
}

void BossHpInfo::SetSkill(const CharacterActor* attacker, const MstSkillRecord* skill) const
{
    if (attacker)
        _weakResistIcon->SetSkill(skill, attacker->Status.get(), _entityActor);
}

int64_t BossHpInfo::GetTotalDamage() const
{
    const BattleWorld& world = *BattleWorld::Current();
    // Either the score of the whole fight or what this leader has lost: from 5000 HP down to 3200
    // makes 1800.
    return world.Setting->BossHpInfo == BattleBasicData::BossHpInfoType::TotalDamage ? world.GetCurrentScore()
                                                                                     : _initHp - _entityActor->Hp();
}

void BossHpInfo::AfterFrame()
{
    if (!_entityActor)
        return;
    // _totalDamage starts at -1, so a first total of 0 is written, too.
    if (const int64_t total = GetTotalDamage(); std::exchange(_totalDamage, total) != total)
        UIUtil::SetText(_textTotalDamage, StringExtensions::WithComma(total));
}

} // namespace App
