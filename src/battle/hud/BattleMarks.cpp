/*
 * Makes the bars, signs and notices that belong to each figure and keeps them in step with the
 * turn. WhenCreated subscribes to BattleNews; a spawned figure gets its entry in AddMarks, and
 * later news about its bar, ability or ground signs reaches that entry through Find. EachFrame
 * switches the groups and danger signs, then UpdateStatusBars sets the modes of the bars when the
 * aim of whoever acts has changed. News about a figure that was never announced as spawned finds
 * no entry and changes no bar or ground sign.
 */
#include "battle/hud/BattleMarks.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/hud/FlyTextAbility.hpp"
#include "battle/hud/TargetLineRenderer.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BattleMarks)

void BattleMarks::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_control));
    fields.BindOptional(NAMED(_statusBar, _enemyStatusBar, _bossStatusBar, _dangerSign, _abilityNotice, _activeSign,
        _hitSign, _targetSign, _targetLine));
}

void BattleMarks::WhenCreated()
{
    BattleNews::OnSpawned.Add({this, &BattleMarks::AddMarks});
    BattleNews::OnOrderShown.Add({this, &BattleMarks::ShowNames});
    BattleNews::OnLeader.Add({this, &BattleMarks::RemoveStatusBar});
    BattleNews::OnActiveCharacter.Add({this, &BattleMarks::ShowActiveSign});
    // Between turns the sign is hidden rather than destroyed, so ShowActiveSign can use it again.
    BattleNews::OnTurn.Add({this, [this](bool isIn) { UIUtil::SetDisplay(_active, isIn); }});
    BattleNews::OnHitSign.Add({this, &BattleMarks::ShowHitSign});
    BattleNews::OnTargetSign.Add({this, &BattleMarks::ShowTargetSign});
    BattleNews::OnAdditionalAbility.Add({this, &BattleMarks::ShowAbility});
    BattleNews::OnStatusBar.Add({this, [this](const EntityStatus* status, float seconds)
        {
            if (const Marks* marks = Find(status->EntityActor()); marks && marks->StatusBar)
                marks->StatusBar->SetTemporaryTime(seconds);
        }});
}

// The result points into _all, so it must not be kept: the next AddMarks may move the entries.
BattleMarks::Marks* BattleMarks::Find(const EntityActor* figure)
{
    // Null has to match nothing. Without the test of `figure` it could match an entry whose own
    // figure has gone.
    const auto found =
        std::ranges::find_if(_all, [figure](const Marks& marks) { return figure && marks.Figure == figure; });
    return found == _all.end() ? nullptr : &*found;
}

// ---- whoever comes

void BattleMarks::AddMarks(EntityActor* figure)
{
    auto* group = new SceneObject("2D_" + figure->GetSceneObject()->Name, _control->GetSceneObject());
    _control->AddEntityActor(figure, group);
    Marks marks{.Figure = figure, .Group = group};
    // Figures of other types still get an entry with a group, which is enough for signs on the
    // ground.
    if (auto* fighter = dynamic_cast<CharacterActor*>(figure))
    {
        if (const auto bar = StatusBarOf(*figure))
        {
            marks.StatusBar = Instantiate<EntityStatusBar>(bar, group);
            marks.StatusBar->Initialize(figure);
        }
        if (_dangerSign)
        {
            marks.Danger = Instantiate<DangerSign>(_dangerSign, group);
            marks.Danger->Initialize(figure);
        }
        // The line hangs from the figure itself and not from its group on the canvas, so no entry
        // keeps it.
        if (_targetLine && figure->Group == ActorGroup::Enemy)
            Instantiate<TargetLineRenderer>(_targetLine, figure->GetSceneObject())->SetOwner(fighter);
    }
    _all.push_back(marks);
    // An empty aim has no Figure and so cannot equal that of anybody who acts: the next update
    // during a turn goes through all bars.
    _aim = {}; // its bar has to learn of it, too
}

Ref<const Template> BattleMarks::StatusBarOf(const EntityActor& figure) const
{
    if (figure.Group == ActorGroup::Player)
        return _statusBar;
    return figure.Status->IsBoss() ? _bossStatusBar : _enemyStatusBar;
}

void BattleMarks::RemoveStatusBar(const EntityStatus* status)
{
    if (const Marks* marks = Find(status->EntityActor()); marks && marks->StatusBar)
        marks->StatusBar->GetSceneObject()->Destroy();
}

void BattleMarks::ShowNames()
{
    for (const Marks& marks : _all)
        if (marks.StatusBar)
            marks.StatusBar->PlayNameAnimation();
}

void BattleMarks::ShowAbility(EntityStatus* status, const AdditionalAbilityElementData& data)
{
    const Marks* marks = Find(status->EntityActor());
    if (marks && _abilityNotice)
        Instantiate<FlyTextAbility>(_abilityNotice, marks->Group)->Initialize(marks->Figure, data);
}

void BattleMarks::ShowActiveSign(CharacterActor* character)
{
    if (!character || !_activeSign)
        return;
    // One sign serves everybody in turn; a later call only ties it to another figure.
    if (!_active)
        _active = Instantiate<ActiveSign>(_activeSign, GetSceneObject());
    _active->Initialize(character);
}

// ---- on the ground

template <class T>
void BattleMarks::ShowOnGround(Handle<T>& sign, const Ref<const Template>& source, EntityActor& figure, bool isShown)
{
    if (!sign)
    {
        // Hiding a sign that was never made must not make one.
        if (!isShown || !source)
            return;
        sign = Instantiate<T>(source, figure.ObjectRoot());
        // A collider radius of 1.5 stretches the sign to 1.5 along X and Z, while its height stays
        // 1.
        sign->GetTransform()->SetLocalScale({figure.ColliderRadius(), 1, figure.ColliderRadius()});
        // Sign types without an Initialize that takes a figure compile, too, and skip this step.
        if constexpr (requires { sign->Initialize(&figure); })
            sign->Initialize(&figure);
    }
    sign->SetActive(isShown);
}

void BattleMarks::ShowHitSign(EntityActor* figure, bool isShown)
{
    if (Marks* marks = Find(figure))
        ShowOnGround(marks->Hit, _hitSign, *figure, isShown);
}

void BattleMarks::ShowTargetSign(EntityActor* figure, bool isShown)
{
    if (Marks* marks = Find(figure))
        ShowOnGround(marks->Target, _targetSign, *figure, isShown);
}

// ---- what changes during a turn

void BattleMarks::EachFrame()
{
    const auto core = BattleCore::Instance();
    for (const Marks& marks : _all)
    {
        if (!marks.Figure)
            continue; // its bar still shows what it has lost
        // The group hangs below the canvas control and not below the figure, so it does not vanish
        // with it by itself.
        marks.Group->SetActive(marks.Figure->ObjectRoot()->IsActive());
        // The order matters: the core may be missing, and only a living figure is dereferenced and
        // looked up in the caution areas.
        if (marks.Danger)
            marks.Danger->SetActive(core && !IsNullOrDead(marks.Figure) && core->IsInCautionArea(*marks.Figure));
    }
    UpdateStatusBars();
}

void BattleMarks::UpdateStatusBars()
{
    const CharacterActor* active = NormalBattleSystem::ActiveCharacter();
    // ActiveCharacter may give the first in the order before its turn has begun. Until then the
    // bars keep their modes.
    if (!active || !active->GetIsTurn())
        return;
    const Aim aim{active, active->CurrentSkillRecord(), active->LockOnTarget(), active->IsSkillState()};
    if (aim == _aim)
        return;
    _aim = aim;
    for (const Marks& marks : _all)
    {
        using enum EntityStatusBar::Mode;
        const EntityActor* figure = marks.Figure;
        if (!marks.StatusBar || !figure)
            continue;
        if (aim.IsSkillState)
            marks.StatusBar->SetMode(active->IsInDamageArea(figure) ? Active : Inactive);
        else
            marks.StatusBar->SetMode(figure == active      ? Inactive
                    : figure == aim.Target                 ? Active
                    : active->IsValidTarget(figure, false) ? Normal
                                                           : Inactive);
        marks.StatusBar->SetSkill(aim.Skill, active->Status.get());
    }
}

} // namespace App
