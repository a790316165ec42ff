#pragma once
#include "battle/productions/BattleResultLevelUpList.hpp"
#include "battle/productions/ExpGauge.hpp"
#include "dialogs/TaskComponent.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "kit/icons/SpiritIcon.hpp"

namespace App
{

// One of those who fought, as the result shows them. Each step starts whatever it means for this one; it has ended when
// the cell is idle again.
class BattleResultCharacterListItem : public TaskComponent
{
public:
    virtual void AddExp() {}
    virtual void LevelUp() {}
    virtual void SpiritLevelUp() {}

protected:
    Seconds Turn() const { return {float(_index) * 0.06f}; } // until it follows those before it

    int _index = 0; // in the list
};

// A member: battle/ResultCell.json
class BattleResultCharacterListItemCharacter final : public BattleResultCharacterListItem
{
public:
    void Initialize(int index, const ClientPartyBattleResult::UnitResult& unitResult);
    void AddExp() override;
    void LevelUp() override;
    void SpiritLevelUp() override;
    void SetLevelUpDisplay(bool isShown);

private:
    void Bind(SceneFields& fields) override;
    Routine UpdateAddExp();
    Routine UpdateLevelUp();
    Routine UpdateSpiritLevelUp();

    Handle<CharacterIcon> _characterIcon;
    Handle<ExpGauge> _expGauge;
    Handle<BattleResultLevelUpList> _levelUpList;
    Handle<SceneObject> _nullSpiritLevelUp;
    Handle<SpiritIcon> _spiritIcon; // of the one that blesses
    Handle<ClipPlayer> _animationSpiritExpGet, _animationSpiritLevelUp; // "ExpGet"; "Default"
    Handle<SceneObject> _nullExpText, _nullBonus;
    Handle<Label> _titleExp;
    ClientPartyBattleResult::UnitResult _unitResult;
};

// The one that protects the whole party: battle/ResultSpirit.json
class BattleResultCharacterListItemSpirit final : public BattleResultCharacterListItem
{
public:
    void Initialize(int index, int64_t spiritId, bool levelUp);
    void LevelUp() override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_nullPartySpiritLevelUp, _partySpiritIcon)); }
    Routine UpdateLevelUp();

    Handle<SceneObject> _nullPartySpiritLevelUp;
    Handle<SpiritIcon> _partySpiritIcon;
    bool _levelUp = false;
};

} // namespace App
