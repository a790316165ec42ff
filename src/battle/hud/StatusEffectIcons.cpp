/*
 * Keeps a row of icons in step with a fighter's status effects. Initialize subscribes to two of
 * the fighter's events, and both lead to UpdateIcons, which destroys the old icons and makes new
 * ones from what the fighter has now. Each type gets at most one icon, in the order of the enum,
 * and a break can add one more at the end.
 */
#include "battle/hud/StatusEffectIcons.hpp"

#include "battle/hud/StatusSprites.hpp"
#include "battle/rules/attack/GiveStatusEffects.hpp"

#include <stdexcept>

namespace App
{

HOVRA_COMPONENT(StatusEffectIcons)

namespace
{

using Type = StatusEffectIcons::StatusEffectType;

Type TypeOf(const StatusEffectData& effect)
{
    const int subject = effect.StatusType == MstCharaStatusTypeEnum::Attack ? 0
        : effect.StatusType == MstCharaStatusTypeEnum::Defense              ? 1
                                                                            : 2;
    // The Down types follow the Up types in the same order, so the subject is an offset: Defense
    // going down gives AttackDown (3) + 1 = DefenseDown (4).
    return Type(int(effect.IsUp() ? Type::AttackUp : Type::AttackDown) + subject);
}

} // namespace

void StatusEffectIcons::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_statusEffectIcon));
    fields.BindOptional(NAMED(_showsBreak));
}

void StatusEffectIcons::Initialize(EntityStatus* fighter)
{
    // No icons are made here; the first ones come with the first event.
    _fighter = fighter;
    fighter->OnUpdateStatusAilment.Add({this, &StatusEffectIcons::UpdateIcons});
    fighter->OnUpdateStatusEffect.Add({this, &StatusEffectIcons::UpdateIcons});
}

std::optional<StatusEffectData> StatusEffectIcons::GetStatusEffectData(const EntityStatus& fighter, Type type)
{
    if (type < Type::AttackUp || type >= Type::Count)
        throw std::out_of_range("type");
    // The first match wins, so a second effect of the same type gets no icon of its own.
    for (const StatusEffectData& effect : fighter.GetDispStatusEffectDatas())
        if (TypeOf(effect) == type)
            return effect;
    return std::nullopt;
}

void StatusEffectIcons::UpdateIcons()
{
    for (const auto& icon : std::exchange(_items, {}))
        if (icon)
            icon->GetSceneObject()->Destroy();
    for (int type = 0; type < int(Type::Count); ++type)
        if (const auto effect = GetStatusEffectData(*_fighter, Type(type)))
            AddIcon(*effect);
    // This effect is made up here and not taken from the fighter's list, so it can stand beside a
    // real DefenseDown icon.
    if (_showsBreak && _fighter->IsBreak())
        AddIcon({.StatusType = MstCharaStatusTypeEnum::Defense, .RateValue = FixedValueInt64(-100), .Turn = 1});
}

void StatusEffectIcons::AddIcon(const StatusEffectData& effect)
{
    const auto icon = Instantiate<StatusEffectIcon>(_statusEffectIcon, GetSceneObject());
    icon->Initialize(GetStatusPicture(GetStatusEffectSprite(effect, true)), effect.Turn, effect.GetRank());
    _items.push_back(icon);
}

} // namespace App
