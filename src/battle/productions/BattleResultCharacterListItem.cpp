/*
 * Shows what a single unit or the party's spirit gained in a fight. Initialize fills an entry and
 * hides its level-up parts; each later step starts a routine through Do only if there is something
 * to show. An entry without news thus stays idle, and the list that waits for it can move on.
 */
#include "battle/productions/BattleResultCharacterListItem.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(BattleResultCharacterListItemCharacter)
HOVRA_COMPONENT(BattleResultCharacterListItemSpirit)

void BattleResultCharacterListItemCharacter::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_characterIcon, _expGauge, _levelUpList, _nullSpiritLevelUp, _spiritIcon, _animationSpiritExpGet,
        _animationSpiritLevelUp, _nullExpText, _titleExp, _nullBonus));
}

void BattleResultCharacterListItemCharacter::Initialize(
    int index, const ClientPartyBattleResult::UnitResult& unitResult)
{
    _index = index;
    _unitResult = unitResult;
    _characterIcon->InitializeByStyleId(GetSceneObject(), unitResult.StyleId);
    _expGauge->Initialize(unitResult.CharaBeforeLvData);
    _levelUpList->Initialize(unitResult);
    // Hidden until the level-up step, so that the outcome isn't given away while the gauge still
    // rises.
    SetLevelUpDisplay(false);
    UIUtil::SetDisplay(_nullSpiritLevelUp, false);
    _spiritIcon->Initialize(unitResult.SpiritId, false, 0);
    const int64_t exp = unitResult.CharaAfterLvData.RealAddExp;
    UIUtil::SetText(_titleExp, "+" + std::to_string(exp));
    // With no experience gained, the "+0" is written but this part is hidden.
    UIUtil::SetDisplay(_nullExpText, exp != 0);
    UIUtil::SetDisplay(_nullBonus, unitResult.CharaBonusExp > 0);
}

void BattleResultCharacterListItemCharacter::SetLevelUpDisplay(bool isShown)
{
    UIUtil::SetDisplay(_levelUpList, isShown);
}

// Looks at the experience really added, so a member who could take none doesn't move the gauge.
void BattleResultCharacterListItemCharacter::AddExp()
{
    if (_unitResult.CharaAfterLvData.RealAddExp > 0)
        Do({this, &BattleResultCharacterListItemCharacter::UpdateAddExp});
}

void BattleResultCharacterListItemCharacter::LevelUp()
{
    if (_unitResult.IsCharaLvUp())
        Do({this, &BattleResultCharacterListItemCharacter::UpdateLevelUp});
}

void BattleResultCharacterListItemCharacter::SpiritLevelUp()
{
    if (_unitResult.IsSpiritLvUp())
        Do({this, &BattleResultCharacterListItemCharacter::UpdateSpiritLevelUp});
}

// The gauge comes first, and the spirit's animation follows only if the spirit gained something as
// well. There is no Turn here, so the gauges of all members start together.
Routine BattleResultCharacterListItemCharacter::UpdateAddExp()
{
    co_yield _expGauge->GaugeUp(_unitResult.CharaAfterLvData.RealAddExp);
    if (_unitResult.SpiritAfterLvData.RealAddExp > 0)
        co_yield UIUtil::WaitForPlayAnimation(_animationSpiritExpGet, "ExpGet");
}

Routine BattleResultCharacterListItemCharacter::UpdateLevelUp()
{
    // Comes before anything is shown, so the new level stays hidden until Turn is over.
    co_yield Turn();
    SetLevelUpDisplay(true);
    co_yield _levelUpList->PlayAnimation();
}

Routine BattleResultCharacterListItemCharacter::UpdateSpiritLevelUp()
{
    // The same order as for the member's own level: first Turn, then the mark, and then its
    // animation, which has to be visible to be seen.
    co_yield Turn();
    UIUtil::SetDisplay(_nullSpiritLevelUp, true);
    co_yield UIUtil::WaitForPlayAnimation(_animationSpiritLevelUp, "Default");
}

void BattleResultCharacterListItemSpirit::Initialize(int index, int64_t spiritId, bool levelUp)
{
    _index = index;
    // Kept for later, because the list announces the rise only in its LevelUp step.
    _levelUp = levelUp;
    _partySpiritIcon->Initialize(spiritId, false, 0);
    UIUtil::SetDisplay(_nullPartySpiritLevelUp, false);
}

void BattleResultCharacterListItemSpirit::LevelUp()
{
    if (_levelUp)
        Do({this, &BattleResultCharacterListItemSpirit::UpdateLevelUp});
}

// Ends as soon as the mark is shown; unlike the members' routines it waits for no animation.
Routine BattleResultCharacterListItemSpirit::UpdateLevelUp()
{
    co_yield Turn();
    UIUtil::SetDisplay(_nullPartySpiritLevelUp, true);
}

} // namespace App
