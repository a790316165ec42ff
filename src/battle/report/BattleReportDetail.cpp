/*
 * Fills the report's page of figures from the setting and result that BattleManager still holds.
 * BattleReportDetail decides which heading shows, then has the totals and the list of the crew
 * fill themselves. The list makes a row for each unit, and a row works out its own damage while it
 * is initialized, which is why the list can sort only afterwards. Everything is read afresh on
 * each Initialize, so the page can be opened again.
 */
#include "battle/report/BattleReportDetail.hpp"

#include "battle/flow/BattleManager.hpp"
#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BattleReportDetail)
HOVRA_COMPONENT(BattleReportBasicInfo)
HOVRA_COMPONENT(BattleReportPartyList)
HOVRA_COMPONENT(BattleReportPartyListItem)

namespace
{

using Text = MstMessageTypeEnum;

// The highest damage a label shows: 100,000,000,000 is still written as 99,999,999,999. Sorting
// and gauges use the uncapped numbers.
constexpr int64_t MostDamage = 99'999'999'999;

// This and Result() dereference without asking, so BattleManager has to hold both a setting and a
// result before the page is initialized.
const BattleBasicData& Setting() { return *BattleManager::Instance()->Setting(); }
const BattleResultData& Result() { return *BattleManager::Instance()->Result(); }

// Keeps the number between 0 and most before the commas go in, so a negative one shows as 0.
std::string Show(int64_t value, int64_t most = INT64_MAX)
{
    return StringExtensions::WithComma(std::clamp<int64_t>(value, 0, most));
}

void ShowRow(Label* title, Label* value, Text what, const std::string& text)
{
    UIUtil::SetText(title, Message::Get(what));
    UIUtil::SetText(value, text);
}

// A card that only shows something.
template <class Cell>
void Quieten(const Handle<Cell>& cell)
{
    // Each caller does this after the cell's own Initialize, so that these settings are the last
    // ones made.
    cell->SetCharaIconEnable(false, 0);
    cell->SetLockEnable(false);
    cell->SetButton(false);
}

// A missing spirit and one with SpiritId 0 are treated alike: the cell is still initialized,
// without its rarity, and the level is hidden.
void ShowSpirit(const Handle<SpiritListItem>& cell, const Ref<SpiritData>& spirit, SceneObject* level, Label* text)
{
    const bool isThere = spirit && spirit->SpiritId != 0;
    cell->Initialize(
        {.Spirit = spirit, .DispParam = isThere ? SpiritListItem::DispParam::Rarity : SpiritListItem::DispParam::None});
    Quieten(cell);
    UIUtil::SetDisplay(level, isThere);
    if (isThere)
        UIUtil::SetText(text, "Lv." + std::to_string(spirit->Lv));
}

} // namespace

// ---- the sums

void BattleReportBasicInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullNormal, _nullWallDefense));
    // Layouts may leave these out, unlike the two blocks above, which have to be bound.
    fields.BindOptional(NAMED(_textActionCountTitle, _textActionCountValue, _textMaxChainCountTitle,
        _textMaxChainCountValue, _textDamageSumTitle, _textDamageSumValue, _textBreakCountTitle, _textBreakCountValue,
        _textMightTitle, _textMightValue, _textDamageInitialDamageTitle, _textDamageInitialDamageValue,
        _textDamageCharacterDamageTitle, _textDamageCharacterDamageValue, _textDamageSumDamageTitle,
        _textDamageSumDamageValue));
}

void BattleReportBasicInfo::Initialize()
{
    constexpr int64_t MostChain = 999'999;
    const auto& totals = Result().BattleTotalizingData;
    // A season challenge counts the full damage, other fights only the real damage. ShowDamage
    // makes the same choice for each unit, so the total and the rows measure the same thing.
    const int64_t damage =
        Setting().IsSeasonChallengeBattle() ? totals.GetAllDamageSum(false) : totals.GetAllRealDamageSum(false);
    ShowRow(_textActionCountTitle, _textActionCountValue, Text::ActionCount, std::to_string(totals.TurnCount));
    ShowRow(
        _textMaxChainCountTitle, _textMaxChainCountValue, Text::MaxChainCount, Show(Result().MaxChainCount, MostChain));
    ShowRow(_textDamageSumTitle, _textDamageSumValue, Text::TotalDamageSum, Show(damage, MostDamage));
    ShowRow(_textBreakCountTitle, _textBreakCountValue, Text::BreakCount, Show(totals.GetAllBreakCount(), MostDamage));
    ShowRow(_textMightTitle, _textMightValue, Text::Might, Show(Result().PartyMight));

    // Only a fight at the wall has this result. The rows above are filled in either case; what
    // changes is which of the two blocks can be seen, and the wall's own rows are left alone
    // without a result.
    const auto& wall = Result().BattleWallDefenseResult;
    UIUtil::SetDisplay(_nullNormal, !wall);
    UIUtil::SetDisplay(_nullWallDefense, wall.has_value());
    if (!wall)
        return;
    ShowRow(_textDamageCharacterDamageTitle, _textDamageCharacterDamageValue, Text::CharacterDamage,
        Show(wall->CharacterDamage()));
    ShowRow(
        _textDamageInitialDamageTitle, _textDamageInitialDamageValue, Text::InitialDamage, Show(wall->InitialDamage));
    ShowRow(_textDamageSumDamageTitle, _textDamageSumDamageValue, Text::TotalDamageSum, Show(wall->Damage));
}

// ---- one of the crew

void BattleReportPartyListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_characterIcon, _weaponListItem, _accessoryListItem, _spiritListItem, _textOverDriveCount,
        _textTotalDamage, _textLevel, _gaugeTotalDamageList, _textDamagedCountValue, _textDamagedValueValue,
        _rarityStarList));
    fields.BindOptional(NAMED(_nullGuest, _nullFriend, _nullRescue, _textDamagedCountTitle, _textDamagedValueTitle,
        _nullWeaponUpgradeCnt, _nullSpiritLevel, _textWeaponUpgradeCnt, _textSpiritLevel));
}

// The unit is stored first, since the three Show methods read it from the field. Without a Style
// there is no icon and no damage, and DamageValue stays as it was, 0 on a new row.
void BattleReportPartyListItem::Initialize(const Ref<ClientPartyUnitData>& clientPartyUnitData)
{
    _clientPartyUnitData = clientPartyUnitData;
    if (_clientPartyUnitData->Style)
    {
        _characterIcon->InitializeByStyleId(GetSceneObject(), _clientPartyUnitData->Style->StyleId);
        _rarityStarList->Initialize(_clientPartyUnitData->Style);
        ShowDamage();
    }
    ShowMarks();
    if (_clientPartyUnitData->Chara)
        UIUtil::SetText(_textLevel, std::to_string(_clientPartyUnitData->Chara->Lv));
    ShowGear();
}

void BattleReportPartyListItem::ShowDamage()
{
    constexpr int64_t MostOverDrives = 99;
    const auto& totals = Result().BattleTotalizingData;
    // Damage is looked up by style and user together, so a lent unit of the same style as one of
    // the player's own has its own sums.
    const BattleTotalizingData::Member member{_clientPartyUnitData->Style->StyleId, _clientPartyUnitData->UserId};
    const bool isChallenge = Setting().IsSeasonChallengeBattle(); // there even damage beyond the last point counts
    _damageValue = isChallenge ? totals.GetDamageSum(member) : totals.GetRealDamageSum(member);
    // The longest bar belongs to the top sum of the fight, so the rows can be compared with one
    // another.
    const int64_t top = isChallenge ? totals.GetTopDamageSum() : totals.GetTopRealDamageSum();
    int64_t sum = 0;
    for (size_t slot = 0; slot < _gaugeTotalDamageList.size(); ++slot)
    {
        const auto skill = MstPlayerSkillSlotEnum(slot);
        // Each gauge gets the running sum up to its slot. With a top of 1000 and slots of 100,
        // 200, 0, 300 and 0, the gauges stand at 0.1, 0.3, 0.3, 0.6 and 0.6. If nobody did damage,
        // top is 0 and the gauges are set to 0 instead of being divided by it.
        sum += isChallenge ? totals.GetDamage(member, skill) : totals.GetRealDamage(member, skill);
        UIUtil::SetGaugeValue(_gaugeTotalDamageList[slot], top > 0 ? float(sum) / float(top) : 0);
    }
    UIUtil::SetText(_textTotalDamage, Show(_damageValue, MostDamage));
    UIUtil::SetText(_textOverDriveCount, Show(totals.GetOverDriveCount(member), MostOverDrives));
    ShowRow(_textDamagedCountTitle, _textDamagedCountValue, Text::DamagedCount,
        std::to_string(totals.GetDamagedCount(member)));
    ShowRow(_textDamagedValueTitle, _textDamagedValueValue, Text::DamagedValue, Show(totals.GetDamagedValue(member)));
}

void BattleReportPartyListItem::ShowMarks()
{
    // At most one mark shows. A lent unit is marked as rescue in a rescue battle and as friend
    // elsewhere; one that isn't lent is marked as guest in the Extra position, unless the setting
    // gives that place to the player's own character.
    const bool isRental = _clientPartyUnitData->IsRental(), isRescue = Setting().IsRescueBattle();
    const bool isExtra = _clientPartyUnitData->Position == MstPartyUnitPositionEnum::Extra;
    UIUtil::SetDisplay(_nullRescue, isRental && isRescue);
    UIUtil::SetDisplay(_nullFriend, isRental && !isRescue);
    UIUtil::SetDisplay(_nullGuest, !isRental && isExtra && !Setting().UseExtraToMyCharacter);
}

void BattleReportPartyListItem::ShowGear()
{
    const auto& weapon = _clientPartyUnitData->Weapon;
    const bool isArmed = IsValid(weapon); // bare hands and what a friend has lent show no count
    UIUtil::SetDisplay(_nullWeaponUpgradeCnt, isArmed);
    // This asks only whether there is a weapon, not whether IsValid accepts it, so a weapon can
    // have its card while the count beside it is hidden.
    if (weapon)
    {
        _weaponListItem->Initialize(GetSceneObject(), {.Weapon = weapon});
        Quieten(_weaponListItem);
        UIUtil::SetText(_textWeaponUpgradeCnt, "+" + std::to_string(weapon->UpgradeCnt));
    }
    if (_clientPartyUnitData->Accessory)
    {
        _accessoryListItem->Initialize({.Accessory = _clientPartyUnitData->Accessory});
        Quieten(_accessoryListItem);
    }
    ShowSpirit(_spiritListItem, _clientPartyUnitData->BlessingSpirit, _nullSpiritLevel, _textSpiritLevel);
}

// ---- all of them

void BattleReportPartyList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_layoutGroup, _prefab));
    fields.BindOptional(NAMED(_spiritListItem, _nullSpiritLevel, _textSpiritLevel));
}

// Builds the rows from scratch, sorts them by damage and then puts their scene objects in the same
// order.
void BattleReportPartyList::Initialize()
{
    // The list is emptied before the old rows are destroyed, so reopening the page doesn't show
    // anybody twice.
    for (const auto& item : std::exchange(_items, {}))
        item->GetSceneObject()->Destroy();
    // Without a party there are no rows. Empty places and positions beyond Extra are passed over.
    if (const auto& party = Setting().PartyData)
        for (const auto& [position, unit] : party->Units)
            if (unit && position <= MstPartyUnitPositionEnum::Extra)
            {
                _items.push_back(Instantiate<BattleReportPartyListItem>(_prefab, _layoutGroup));
                _items.back()->Initialize(unit);
            }
    // Each row has to be initialized by now, because that sets its DamageValue. Units with equal
    // damage keep the party's order.
    std::ranges::stable_sort(_items, std::ranges::greater(), [](const auto& item) { return item->DamageValue(); });
    // Moving each row to the end in turn leaves them in sorted order: after A, B and C have each
    // gone last, they stand as A, B, C, behind whatever else the group holds.
    for (const auto& item : _items)
        item->GetSceneObject()->SetSiblingIndex(int(_layoutGroup->Children().size()) - 1);
    ShowMainSpirit();
}

void BattleReportPartyList::ShowMainSpirit()
{
    // A layout without the cell is skipped, while a party without a main spirit still has its cell
    // drawn as empty.
    const auto& party = Setting().PartyData;
    if (_spiritListItem)
        ShowSpirit(_spiritListItem, party ? party->MainSpirit : nullptr, _nullSpiritLevel, _textSpiritLevel);
}

// ---- the page

void BattleReportDetail::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_battleReportBasicInfo, _battleReportPartyList));
    fields.BindOptional(NAMED(_nullWin, _nullLose, _nullReport));
}

void BattleReportDetail::Initialize(bool dispReport)
{
    // Any result other than Win counts as lost here. With dispReport neither is told, and the
    // neutral heading takes their place.
    const bool isWin = Result().BattleResultEnum == BattleConstants::BattleResultEnum::Win;
    UIUtil::SetDisplay(_nullReport, dispReport);
    UIUtil::SetDisplay(_nullWin, !dispReport && isWin);
    UIUtil::SetDisplay(_nullLose, !dispReport && !isWin);
    _battleReportBasicInfo->Initialize();
    _battleReportPartyList->Initialize();
}

} // namespace App
