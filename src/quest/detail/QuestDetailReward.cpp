/*
 * Shows what a quest can give: first-clear and star rewards, escape rewards and possible drops,
 * with a window for a closer look at a weapon. QuestMission draws the stars and their conditions
 * as part of it. WhenCreated wires the buttons once; Initialize then replaces the setting and
 * refills every section, so the same screen can be used for quest after quest. A tap on a weapon
 * leads from its cell to ShowWeapon, and from an ability there to ShowAbilities.
 */
#include "quest/detail/QuestDetailReward.hpp"

#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/ItemSubParams.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "gear/information/WeaponInfoAbilityListDialogContent.hpp"
#include "hub/dungeon/DungeonResults.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/quest.hpp"

namespace App
{

HOVRA_COMPONENT(QuestMission)
HOVRA_COMPONENT(QuestDetailReward)

// ---- stars

void QuestMission::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_iconOn, _star2TextDefault, _star2TextLoose, _star3TextDefault, _star3TextLoose, _star3TextContinue));
}

void QuestMission::Initialize(int32_t achievedStarMission, int64_t worldLayerId, MstQuestDifficultyEnum difficulty)
{
    // The count lights the stars from the first on: with 2 achieved, icons 0 and 1 are lit and
    // icon 2 is not.
    for (size_t i = 0; i < _iconOn.size(); ++i)
        UIUtil::SetDisplay(_iconOn[i], int32_t(i) < achievedStarMission);
    const bool isLoose = DungeonResults::IsStarMissionLooseCondition(worldLayerId);
    UIUtil::SetDisplay(_star2TextDefault, !isLoose);
    UIUtil::SetDisplay(_star2TextLoose, isLoose);
    UIUtil::SetDisplay(_star3TextDefault, !isLoose);
    UIUtil::SetDisplay(_star3TextLoose, isLoose);
    // This line depends on the difficulty alone, so it can appear along with either wording of the
    // third star.
    UIUtil::SetDisplay(_star3TextContinue, difficulty == MstQuestDifficultyEnum::Origin);
}

// ---- all of it

void QuestDetailReward::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rewardTitleText, _touchBlock, _closeButton, _leftArrowButton, _rightArrowButton, _infoCover,
        _firstClearReward, _allAchieveReward, _questMission, _escapeReward, _dropItemReward, _grid, _dropCell,
        _nullWindow, _simpleWeaponInfo));
}

void QuestDetailReward::WhenCreated()
{
    // The lambdas look up the callbacks when tapped, so the host may set or replace them after
    // creation.
    for (const auto& button : {_touchBlock, _closeButton})
        UIUtil::AddListener(button, {this, [this] { OnClose(); }});
    UIUtil::AddListener(_leftArrowButton, {this, [this] { OnTapLeft(); }});
    UIUtil::AddListener(_rightArrowButton, {this, [this] { OnTapRight(); }});
    UIUtil::AddListener(_infoCover, {this, [this] { UIUtil::SetDisplay(_nullWindow, false); }});
    _simpleWeaponInfo->OnTapAbility = {this, &QuestDetailReward::ShowAbilities};
}

void QuestDetailReward::Initialize(Setting setting)
{
    constexpr int32_t AllStars = 3;
    _setting = std::move(setting);
    const auto& quest = _setting.QuestRecord;
    UIUtil::SetText(_rewardTitleText, _setting.TitleName);
    _firstClearReward->Initialize(
        _setting.FirstClearReward, _setting.AchievedFirstClear, IsWorldMapQuest(quest, Master()));
    UIUtil::SetDisplay(_questMission, _setting.IsStarMission);
    _questMission->Initialize(
        _setting.AchievedStarMission, _setting.WorldLayerId, FieldOf(quest, &MstQuestRecord::QuestDifficultyType));
    // The reward counts as won at exactly three stars.
    _allAchieveReward->Initialize(_setting.AllAchieveReward, _setting.AchievedStarMission == AllStars);
    _escapeReward->Initialize(_setting.EscapeReward, _setting.EscapeClearRank);
    ShowDrops();
    UIUtil::SetDisplay(_leftArrowButton, _setting.DispArrow);
    UIUtil::SetDisplay(_rightArrowButton, _setting.DispArrow);
    // Closes the weapon window that may still be open from the quest shown before.
    UIUtil::SetDisplay(_nullWindow, false);
}

// ---- what may lie about

void QuestDetailReward::ShowDrops()
{
    UIUtil::SetDisplay(_dropItemReward, !_setting.DropItem.empty());
    const auto dungeon = GetQuestDungeon(_setting.QuestRecord, Master());
    // The tap handler below uses a cell's index to look into DropItem, so the numbers have to
    // follow the order of that list.
    int index = 0;
    _drops.Show(_dropCell, _grid, _setting.DropItem,
        [&](TreasureResultListItem* cell, const Ref<ItemModel>& item)
        {
            cell->SetIndex(index++);
            if (item->ItemType != MstItemTypeEnum::Weapon)
                return cell->SetCommonItem(item->ItemType, item->ItemId, item->ItemCount);
            const auto weapon = CreateDummyWeaponData(item->ItemId, false, 0, 0);
            if (dungeon)
                weapon->Grade = dungeon->DropWeaponGradeMax;
            cell->SetWeapon(weapon, TreasureResultListItem::OpenEffectType::Default, IsNew(item), true, true);
            // Captures the screen rather than the item, and reads DropItem at the time of the tap.
            cell->OnClickWeapon = {this, [this](int i) { ShowWeapon(_setting.DropItem[size_t(i)]->ItemId); }};
        });
}

void QuestDetailReward::ShowWeapon(int64_t weaponId)
{
    const auto dungeon = GetQuestDungeon(_setting.QuestRecord, Master());
    UIUtil::SetDisplay(_nullWindow, true);
    // Without a dungeon to set the highest grade, 1 is passed.
    _simpleWeaponInfo->InitializeMapSelect(
        CreateDummyWeaponData(weaponId, true, 0, 0), dungeon ? dungeon->DropWeaponGradeMax : 1);
}

void QuestDetailReward::ShowAbilities(List<Ref<const MstAbilityElementRecord>> elements)
{
    // The list is copied into the lambda because the routine may start after this call has
    // returned and its parameter is gone.
    Do({this,
        [elements] { return DialogManager::OpenModal(WeaponInfoAbilityListDialogContent::MakeSetting(elements)); }});
}

} // namespace App
