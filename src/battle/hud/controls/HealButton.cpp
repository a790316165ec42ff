/*
 * Runs the button that spends a party support item to heal the current heal target. The item data
 * is fetched when the battle is set up; from then on EachFrame polls the target, rewrites the
 * remaining amount and sets whether the button reacts. A tap passes the target on to the battle
 * system.
 */
#include "battle/hud/controls/HealButton.hpp"

#include "battle/flow/BattleManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "records/master/dungeon.hpp"
#include "records/user/party.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(HealButton)

void HealButton::WhenCreated()
{
    UIUtil::AddListener(_button, {this, &HealButton::OnTap});
    UIUtil::SetDisplay(_imageFace, false);
    BattleNews::OnSetUp.Add({this, [this]
        {
            _partySupportItemData =
                BattleManager::Instance()->GetSupportItemData(MstItemPartySupportTypeEnum::HpRecovery);
        }});
    BattleNews::OnTurn.Add({this, [this](bool isIn) { PlayAnimation(isIn ? "Default" : "Out"); }});
}

void HealButton::PlayAnimation(const char* stateName) const
{
    if (GetSceneObject()->IsActive()) // what it hangs below may come later in the turn
        UIUtil::Restart(_clipPlayer, stateName);
}

void HealButton::EachFrame()
{
    const auto system = NormalBattleSystem::Instance();
    SetTarget(system ? system->GetHealTarget() : nullptr);
    // Three left reads "×3", none left "×0", and a party without such an item shows a plain "0".
    UIUtil::SetText(_text, _partySupportItemData ? "×" + std::to_string(_partySupportItemData->Current) : "0");
    _button->Interactable = IsEnable();
}

void HealButton::SetTarget(CharacterActor* target)
{
    // EachFrame calls this constantly, so the face is loaded just when the target changes. A
    // target outside the player group is remembered, but its face stays hidden.
    if (_target == target)
        return;
    _target = target;
    UIUtil::SetDisplay(_imageFace, false); // until the new one is there
    if (target && target->Group == ActorGroup::Player)
        SpriteManager::SetStyleFace(_imageFace, target->Status->GetId(), _loadInfo);
}

bool HealButton::IsEnable() const
{
    const auto system = NormalBattleSystem::Instance();
    return system && system->IsCharacterTurnWait() && _partySupportItemData && _partySupportItemData->Id >= 1
        && _partySupportItemData->Current > 0 && _target && !_target->Status->IsHpMax();
}

void HealButton::OnTap()
{
    // Asked again because the button's own flag dates from the last EachFrame. It also ensures
    // that the system and the target exist for the call below.
    if (IsEnable())
        NormalBattleSystem::Instance()->InvokeHeal(_target);
}

} // namespace App
