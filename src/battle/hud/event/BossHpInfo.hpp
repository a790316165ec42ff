#pragma once
#include "battle/hud/BattleAttributionInfo.hpp"
#include "battle/hud/BreakGauge.hpp"
#include "battle/hud/HpGauge.hpp"
#include "battle/hud/info/BattleInfoNewRecord.hpp"
#include "battle/hud/StatusEffectIcons.hpp"
#include "battle/hud/WeakResistIcon.hpp"

namespace App
{

// The leader of fights in which damage counts: how it is, and what was done to it, or to everybody.
class BossHpInfo final : public QelComponent
{
public:
    // How well it would work. No fight asks: the order of turns tells that.
    void SetSkill(const CharacterActor* attacker, const MstSkillRecord* skill) const;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void AfterFrame() override;
    void Initialize();
    void PlayNewRecord();
    int64_t GetTotalDamage() const;

    Handle<SceneObject> _root;
    Handle<Label> _textName;
    Handle<HpGauge> _gaugeHp;
    Handle<StatusEffectIcons> _statusEffectIcons;
    Handle<WeakResistIcon> _weakResistIcon;
    Handle<BattleAttributionInfo> _battleAttributionInfo;
    Handle<SceneObject> _nullBreakGauge;
    Handle<Label> _textTotalDamage;
    Handle<SceneObject> _nullNewRecord;
    Ref<const Template> _infoNewRecord;
    Handle<BattleInfoNewRecord> _newRecord;

    Handle<EntityStatus> _entityActor;
    int64_t _totalDamage = -1; // as it is shown
    int64_t _initHp = -1;
};

} // namespace App
