/*
 * Turns what the battle announces through BattleNews into banners on the screen. When it is
 * created it subscribes one handler to each kind of news, and a handler instantiates the matching
 * template under this object and passes the news on to the new banner's Initialize. Nothing is
 * queued or kept here, except for the flash, whose handle is remembered so that a second one can
 * be held back.
 */
#include "battle/productions/cutins/BattleCutIns.hpp"

#include "battle/productions/cutins/BattleCutInCritical.hpp"
#include "battle/productions/cutins/BattleCutInEnemyAttack.hpp"
#include "battle/productions/cutins/BattleCutInPhase.hpp"
#include "battle/productions/cutins/BattleCutInRescue.hpp"
#include "battle/productions/cutins/EscapeBattleStart.hpp"
#include "battle/rules/BattleWorld.hpp"

namespace App
{

HOVRA_COMPONENT(BattleCutIns)

template <class T, class... Args>
void BattleCutIns::Show(const Ref<const Template>& source, Args&&... args)
{
    if (GetSceneObject()->IsActiveInTree()) // else nobody would see it end
        Instantiate<T>(source, GetSceneObject())->Initialize(std::forward<Args>(args)...);
}

void BattleCutIns::WhenCreated()
{
    BattleNews::OnCritical.Add({this, [this](bool isSuper) { Show<BattleCutInCritical>(_critical, isSuper); }});
    BattleNews::OnEnemyAttack.Add({this, [this](const std::string& title, const std::string& message)
        { Show<BattleCutInEnemyAttack>(_enemyAttack, title, message); }});
    BattleNews::OnPhase.Add({this, [this](int32_t phase) { Show<BattleCutInPhase>(_phase, phase); }});
    BattleNews::OnRescue.Add(
        {this, [this](const BattleRescueData& rescue) { Show<BattleCutInRescue>(_rescue, rescue); }});
    BattleNews::OnEscape.Add({this, &BattleCutIns::ShowEscape});
    BattleNews::OnFlash.Add({this, &BattleCutIns::ShowFlash});
}

// Setting and its escape data are dereferenced unchecked, so this news may be raised only in a
// fight that was set up as an escape.
void BattleCutIns::ShowEscape()
{
    const BattleBasicData& setting = *BattleWorld::Current()->Setting;
    const BattleEscapeData& escape = *setting.BattleEscapeData;
    Show<EscapeBattleStart>(_escape, escape.EscapeRecord, escape.EscapeDungeonSetRecord, setting.PartyData,
        setting.GetSystemAbilityDatas(BattleBasicData::EscapeTag));
}

// One at a time: several in a row would flicker.
void BattleCutIns::ShowFlash()
{
    // The handle is empty again once the flash has been destroyed, and that lets the next one
    // through.
    if (!_light && GetSceneObject()->IsActiveInTree())
        _light = Instantiate(_flash, GetSceneObject());
}

} // namespace App
