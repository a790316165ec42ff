/*
 * Fills a bar over somebody's head and settles after each frame how it looks. Initialize hands the
 * status to labels, icons and gauges; LateUpdateSelf then follows the model's height, destroys the
 * bar once the HP gauge has run out, enlarges it for whoever is aimed at and ends in UpdateShown.
 * There a battle outside its game state hides the bar whatever else holds, then the temporary time
 * shows it, and only then does the mode count.
 */
#include "battle/hud/EntityStatusBar.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "engine/Clock.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(EntityStatusBar)

void EntityStatusBar::Bind(SceneFields& fields)
{
    CharacterUi::Bind(fields);
    fields.Bind(NAMED(_gaugeHp, _nullSwitchRoot));
    fields.BindOptional(NAMED(_textLevel, _textName, _clipPlayerName, _textSign, _statusEffectIcons, _weakResistIcon,
        _battleAttributionInfo, _nullBreakGauge, _look));
}

void EntityStatusBar::Initialize(App::EntityActor* entityActor)
{
    CharacterUi::Initialize(entityActor, {0, entityActor->BattleModelHeight(), 0});
    EntityStatus* const status = entityActor->Status.get();
    const bool isPlayer = entityActor->Group == ActorGroup::Player;
    UIUtil::SetText(_textLevel, std::to_string(status->Level()));
    UIUtil::SetText(_textName, status->GetName());
    UIUtil::SetText(_textSign, status->GetName());
    if (_statusEffectIcons)
        _statusEffectIcons->Initialize(status);
    _gaugeHp->SetEntityActor(status, true);
    if (_battleAttributionInfo && !isPlayer)
        _battleAttributionInfo->Initilize(status);
    if (_nullBreakGauge && status->GetBaseBreakPoint() > 0)
        if ((_breakGauge = BreakGauge::Create(_nullBreakGauge)))
            _breakGauge->Initialize(status, true);
    UIUtil::SetDisplay(_weakResistIcon, !isPlayer);
    // _mode starts as Normal, so this counts as a change and isn't dropped by the early return in
    // SetMode.
    SetMode(Mode::Inactive);
}

void EntityStatusBar::SetMode(Mode mode)
{
    if (mode == _mode)
        return;
    _mode = mode;
    // Normal hides the gauge at full hit points, so a change of mode has to bring it back.
    UIUtil::SetDisplay(_gaugeHp, true);
    // UpdateShown moves only the gauge in this mode, so a root that Inactive has hidden must be
    // opened here.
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
    // The aim is stored at once while the tween still runs, so GetFreePlace already reckons with
    // the final size.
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
    HideName();
}

void EntityStatusBar::HideName()
{
    // WhenDisabled comes here too, so the name doesn't stay on when the bar is hidden before
    // ShowName has ended.
    UIUtil::SetDisplay(_clipPlayerName, false);
    if (!_look)
        Offset2D = {}; // it has made room for other names; the gauge of one of the crew doesn't
}

Rect EntityStatusBar::GetFreePlace() const
{
    const Vector3 foot = GetTransform()->LocalPosition() - Offset2D;
    if (_clipPlayerName && _clipPlayerName->GetSceneObject()->IsActiveInTree())
    {
        constexpr float Gap = 24; // two names side by side don't read as one
        const Vector2 size = _textSign->Layout().Size + Vector2{Gap, 0};
        const float high = _clipPlayerName->GetRect()->AnchoredPosition.Y * _scale;
        // The size isn't scaled because LateUpdateSelf undoes the bar's scale on the name; its
        // height is a place within the bar and does grow. With a sign 176 wide and the foot at
        // 300, the place reaches from 200 to 400.
        return {foot.X - size.X / 2, foot.Y + high, size.X, size.Y};
    }
    if (!_look || !_look->IsActiveInTree())
        return {};
    Vector2 size = _look->GetRect()->GetRect().Size() * _scale;
    if (_weakResistIcon && _weakResistIcon->IsShown()) // it stands above
        size.Y = (_weakResistIcon->GetTransform()->LocalPosition().Y + _weakResistIcon->GetRect()->GetRect().Height)
            * _scale;
    return {foot.X - size.X / 2, foot.Y, size.X, size.Y};
}

void EntityStatusBar::WhenDisabled()
{
    CharacterUi::WhenDisabled();
    HideName();
}

bool EntityStatusBar::IsActiveTarget() const
{
    const CharacterActor* active = NormalBattleSystem::ActiveCharacter();
    return active && EntityActor && active->LockOnTarget() == EntityActor;
}

void EntityStatusBar::LateUpdateSelf()
{
    if (EntityActor)
        Offset.Y = EntityActor->BattleModelHeight(); // its model may have come after the bar
    CharacterUi::LateUpdateSelf();
    // The gauge says so only when its trail is empty too, so the last blow is seen to the end.
    if (_gaugeHp->IsZeroHp())
        return GetSceneObject()->Destroy();
    if (const bool isActive = IsActiveTarget(); isActive != _active)
    {
        SetScale(isActive ? 1.5f : 1);
        _active = isActive;
    }
    // Taken from the transform and not from _scale, as the tween may be halfway: at 1.25 the name
    // gets 0.8.
    const float own = 1 / GetTransform()->LocalScale().X;
    if (_clipPlayerName) // everybody is introduced alike, also who is aimed at
        _clipPlayerName->GetTransform()->SetLocalScale({own, own, 1});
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

} // namespace App
