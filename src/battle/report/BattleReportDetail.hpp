/*
 * Declares the parts of the report's page of figures, from the page itself down to a single row.
 * The page passes Initialize on to the totals and to the party list, and the list creates and owns
 * one row per unit. Rows hand back their damage through DamageValue, by which the list orders
 * them. The parts take the fight's figures from BattleManager, so only the unit and the choice of
 * heading are passed in.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"
#include "kit/cells/AccessoryListItem.hpp"
#include "kit/cells/SpiritListItem.hpp"
#include "kit/cells/WeaponListItem.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "kit/marks/RarityStarList.hpp"
#include "ui/QelUIGauge.hpp"

#include <array>

namespace App
{

struct ClientPartyUnitData;

// What the whole crew did. A fight at the wall tells its damage in parts.
class BattleReportBasicInfo final : public QelComponent
{
public:
    void Initialize();

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _textActionCountTitle, _textActionCountValue, _textMaxChainCountTitle, _textMaxChainCountValue,
        _textDamageSumTitle, _textDamageSumValue, _textBreakCountTitle, _textBreakCountValue, _textMightTitle,
        _textMightValue;
    // One of the two is shown, depending on whether the result has a part for the wall.
    Handle<SceneObject> _nullNormal, _nullWallDefense;
    Handle<Label> _textDamageInitialDamageTitle, _textDamageInitialDamageValue, _textDamageCharacterDamageTitle,
        _textDamageCharacterDamageValue, _textDamageSumDamageTitle, _textDamageSumDamageValue;
};

// What one of them did, and with what.
class BattleReportPartyListItem final : public QelComponent
{
public:
    void Initialize(const Ref<ClientPartyUnitData>& clientPartyUnitData);
    // Worth reading only after Initialize; a unit without a Style leaves it at 0.
    int64_t DamageValue() const { return _damageValue; }

private:
    void Bind(SceneFields& fields) override;
    void ShowDamage();
    void ShowMarks();
    void ShowGear();

    Handle<CharacterIcon> _characterIcon;
    Handle<WeaponListItem> _weaponListItem;
    Handle<AccessoryListItem> _accessoryListItem;
    Handle<SpiritListItem> _spiritListItem;
    Handle<Label> _textOverDriveCount, _textTotalDamage, _textLevel;
    std::array<Handle<QelUIGauge>, 5> _gaugeTotalDamageList; // by the skill's slot; each covers those before it, too
    Handle<SceneObject> _nullGuest, _nullFriend, _nullRescue;
    Handle<Label> _textDamagedCountTitle, _textDamagedCountValue, _textDamagedValueTitle, _textDamagedValueValue;
    Handle<SceneObject> _nullWeaponUpgradeCnt, _nullSpiritLevel;
    Handle<Label> _textWeaponUpgradeCnt, _textSpiritLevel;
    Handle<RarityStarList> _rarityStarList;
    // Set first in Initialize, because ShowDamage, ShowMarks and ShowGear work from it.
    Ref<ClientPartyUnitData> _clientPartyUnitData;
    // Not capped as the label is, so two units that both show the highest number are still sorted
    // by what they really did.
    int64_t _damageValue = 0;
};

// All of them, whoever did most first, and the spirit that protects them.
class BattleReportPartyList final : public QelComponent
{
public:
    void Initialize();

private:
    void Bind(SceneFields& fields) override;
    void ShowMainSpirit();

    Handle<SceneObject> _layoutGroup;
    // Copied under _layoutGroup once for each unit.
    Ref<const Template> _prefab;
    // This cell and its level are optional; ShowMainSpirit does nothing without the cell.
    Handle<SpiritListItem> _spiritListItem;
    Handle<SceneObject> _nullSpiritLevel;
    Handle<Label> _textSpiritLevel;
    // The rows made by the last Initialize, which the next one destroys.
    std::vector<Handle<BattleReportPartyListItem>> _items;
};

// The report's second page.
class BattleReportDetail final : public QelComponent
{
public:
    void Initialize(bool dispReport); // without saying who won

private:
    void Bind(SceneFields& fields) override;

    // Initialize switches on one of these: _nullReport if dispReport is set, otherwise the one
    // that fits the result.
    Handle<SceneObject> _nullWin, _nullLose, _nullReport;
    Handle<BattleReportBasicInfo> _battleReportBasicInfo;
    Handle<BattleReportPartyList> _battleReportPartyList;
};

} // namespace App
