#include "battle/hud/EntityStatusBar.hpp"

#include "battle/attack/GiveStatusEffects.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/hud/StatusSprites.hpp"
#include "engine/Clock.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>
#include <stdexcept>

namespace App
{

HOVRA_COMPONENT(EntityStatusBar)

namespace
{

using Place = EntityStatusBar::StatusEffectType;

Place PlaceOf(const StatusEffectData& effect)
{
    const int type = effect.StatusType == MstCharaStatusTypeEnum::Attack ? 0
        : effect.StatusType == MstCharaStatusTypeEnum::Defense           ? 1
                                                                         : 2;
    return Place(int(effect.IsUp() ? Place::AttackUp : Place::AttackDown) + type);
}

} // namespace

void EntityStatusBar::Bind(SceneFields& fields)
{
    CharacterUi::Bind(fields);
    fields.Bind(NAMED(_gaugeHp, _nullSwitchRoot));
    fields.BindOptional(NAMED(_statusEffectIcon, _textLevel, _textName, _clipPlayerName, _layoutGroup, _weakResistIcon,
        _attribution, _nullBreakGauge));
}

void EntityStatusBar::Initialize(App::EntityActor* entityActor)
{
    CharacterUi::Initialize(entityActor, {0, entityActor->BattleModelHeight(), 0});
    EntityStatus* const status = entityActor->Status.get();
    const bool isPlayer = entityActor->Group == ActorGroup::Player;
    UIUtil::SetText(_textLevel, std::to_string(status->Level()));
    UIUtil::SetText(_textName, status->GetName());
    status->OnUpdateStatusAilment.Add({this, &EntityStatusBar::UpdateStatusAilment});
    status->OnUpdateStatusEffect.Add({this, &EntityStatusBar::UpdateStatusAilment});
    _gaugeHp->SetEntityActor(status, true);
    if (_attribution)
        _attribution->Initialize(isPlayer ? MstAttributionEnum::None : status->GetAttribution());
    if (_nullBreakGauge && status->GetBaseBreakPoint() > 0)
        if ((_breakGauge = BreakGauge::Create(_nullBreakGauge)))
            _breakGauge->Initialize(status, true);
    UIUtil::SetDisplay(_weakResistIcon, !isPlayer);
    SetMode(Mode::Inactive);
}

void EntityStatusBar::SetMode(Mode mode)
{
    if (mode == _mode)
        return;
    _mode = mode;
    UIUtil::SetDisplay(_gaugeHp, true);
    if (mode == Mode::Normal)
        _nullSwitchRoot->SetActive(true);
}

void EntityStatusBar::SetSkill(const MstSkillRecord* skill, const EntityStatus* attacker)
{
    if (_weakResistIcon && EntityActor)
        _weakResistIcon->SetSkill(skill, attacker, EntityActor->Status.get());
}

void EntityStatusBar::SetScale(float value)
{
    if (std::abs(value - _scale) < 1e-5f)
        return;
    Tween::Scale(GetSceneObject(), {value, value, 1}, 0.2f);
    _scale = value;
}

void EntityStatusBar::PlayNameAnimation()
{
    if (GetSceneObject()->IsActiveInTree())
        Run(ShowName());
}

Routine EntityStatusBar::ShowName()
{
    UIUtil::SetDisplay(_clipPlayerName, true);
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayerName, "Default");
    UIUtil::SetDisplay(_clipPlayerName, false);
}

void EntityStatusBar::WhenDisabled()
{
    CharacterUi::WhenDisabled();
    UIUtil::SetDisplay(_clipPlayerName, false);
}

bool EntityStatusBar::IsActiveTarget() const
{
    const auto system = NormalBattleSystem::Instance();
    const CharacterActor* active = system && BattleCore::Exists() ? system->ActiveCharacter() : nullptr;
    return active && EntityActor && active->LockOnTarget() == EntityActor;
}

void EntityStatusBar::LateUpdateSelf()
{
    if (EntityActor)
        Offset.Y = EntityActor->BattleModelHeight(); // its model may have come after the bar
    CharacterUi::LateUpdateSelf();
    if (_gaugeHp->IsZeroHp())
        return GetSceneObject()->Destroy();
    if (const bool isActive = IsActiveTarget(); isActive != _active)
    {
        SetScale(isActive ? 1.5f : 1);
        _active = isActive;
    }
    UpdateShown();
}

void EntityStatusBar::UpdateShown()
{
    const auto system = NormalBattleSystem::Instance();
    if (system && !system->IsGameState())
        return _nullSwitchRoot->SetActive(false);
    _temporaryTime -= Clock::DeltaTime();
    if (_temporaryTime > 0)
        return _nullSwitchRoot->SetActive(true);
    if (_mode != Mode::Normal)
        _nullSwitchRoot->SetActive(_mode == Mode::Active);
    else if (EntityActor && EntityActor->Status)
        _gaugeHp->GetSceneObject()->SetActive(!EntityActor->Status->IsHpMax());
}

// ---- what makes it better or worse

std::optional<StatusEffectData> EntityStatusBar::GetStatusEffectData(
    const EntityStatus& entityActor, StatusEffectType type)
{
    if (type < StatusEffectType::AttackUp || type >= StatusEffectType::Count)
        throw std::out_of_range("type");
    for (const StatusEffectData& effect : entityActor.GetDispStatusEffectDatas())
        if (PlaceOf(effect) == type)
            return effect;
    return std::nullopt;
}

void EntityStatusBar::UpdateStatusAilment()
{
    for (const auto& icon : std::exchange(_items, {}))
        if (icon)
            icon->GetSceneObject()->Destroy();
    if (!_layoutGroup || !_statusEffectIcon || !EntityActor || !EntityActor->Status)
        return;
    const EntityStatus& status = *EntityActor->Status.get();
    for (int type = 0; type < int(StatusEffectType::Count); ++type)
        if (const auto effect = GetStatusEffectData(status, StatusEffectType(type)))
            AddIcon(*effect);
    if (status.IsBreak())
        AddIcon({.StatusType = MstCharaStatusTypeEnum::Defense, .RateValue = FixedValueInt64(-100), .Turn = 1});
}

void EntityStatusBar::AddIcon(const StatusEffectData& effect)
{
    const auto icon = Instantiate<StatusEffectIcon>(_statusEffectIcon, _layoutGroup);
    icon->Initialize(GetStatusPicture(GetStatusEffectSprite(effect, true)), effect.Turn, effect.GetRank());
    _items.push_back(icon);
}

} // namespace App
