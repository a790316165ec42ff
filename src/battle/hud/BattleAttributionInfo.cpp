/*
 * Shows a fighter's weaknesses as icons and marks those attributions that whoever acts has, too.
 * Changes of effects and ailments only set a flag, so several in one frame cost a single rebuild
 * in EachFrame. A change of the active figure also leads to one. Until Initilize has given it a
 * fighter, nothing is drawn.
 */
#include "battle/hud/BattleAttributionInfo.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BattleAttributionInfo)
HOVRA_COMPONENT(BattleAttributionIcon)

void BattleAttributionInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _prefab, _activateChildrenAlternately));
}

void BattleAttributionInfo::Initilize(EntityStatus* fighter)
{
    _entityActor = fighter;
    fighter->OnUpdateStatusEffect.Add({this, &BattleAttributionInfo::OnUpdateStatusEffect});
    fighter->OnUpdateStatusAilment.Add({this, &BattleAttributionInfo::OnUpdateStatusEffect});
    _isDirty = true;
}

void BattleAttributionInfo::EachFrame()
{
    CharacterActor* const active = NormalBattleSystem::ActiveCharacter();
    if (!_entityActor || (!_isDirty && _characterActor == active))
        return;
    _isDirty = false;
    _characterActor = active;
    UpdateInfo();
}

// Kinds of blows first, then elements.
void BattleAttributionInfo::UpdateInfo() const
{
    List<MstAttributionEnum> weaknesses = _entityActor->GetWeakAttributionEnums();
    // In a pair false sorts before true, so attributions that are not elemental lead, and within
    // each half the enum's value decides.
    std::ranges::sort(weaknesses, {},
        [](MstAttributionEnum attribution) { return std::pair(IsElementalAttribution(attribution), attribution); });
    SceneObject* const icons = _activateChildrenAlternately->GetSceneObject();
    // The loop walks a copy of the children, so destroying an icon cannot disturb the list it is
    // going through.
    for (SceneObject* icon : std::vector(icons->Children()))
        icon->Destroy();
    for (const MstAttributionEnum attribution : weaknesses)
        Instantiate<BattleAttributionIcon>(_prefab, icons)
            ->Initialize(attribution, _characterActor && _characterActor->Status->HasAttribution(attribution));
    // This waits until the new icons hang below it.
    _activateChildrenAlternately->Initialize();
    UIUtil::SetDisplay(_root, !weaknesses.empty());
}

void BattleAttributionIcon::Initialize(MstAttributionEnum attribution, bool effect)
{
    _attributionIcon->Initialize(attribution, StatusType::None, true);
    UIUtil::SetDisplay(_nullWeak, effect);
}

} // namespace App
