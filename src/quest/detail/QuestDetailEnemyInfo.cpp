/*
 * Fills the foes' faces on the quest panel and the dialog that tells what helps against each of
 * them. Both take the same list and draw a face through EnemyIconFrame, without a level on the
 * panel and with one in the dialog. Show opens the dialog and hands it the list; its Initialize
 * cuts the list to MaxIconCount and makes one row for each foe left.
 */
#include "quest/detail/QuestDetailEnemyInfo.hpp"

#include "core/Message.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/battle/MstBattleDamageRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/Lookups.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/enemy.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/weapon.hpp"

namespace App
{

HOVRA_COMPONENT(EnemyIconFrame)
HOVRA_COMPONENT(QuestDetailEnemyInfo)
HOVRA_COMPONENT(QuestDetailEnemyInfoListItem)
HOVRA_COMPONENT(QuestDetailEnemyInfoDialogContent)

void EnemyIconFrame::Initialize(const QuestDetailEnemyInfoData& enemy, bool showsLevel)
{
    _enemyIcon->Initialize(enemy.EnemyRecord->Id);
    if (enemy.IsSecret)
        _enemyIcon->SetSecret();
    UIUtil::SetDisplay(_dangerMark, enemy.IsCaution);
    UIUtil::SetDisplay(_lvText, showsLevel);
    UIUtil::SetText(_lvText, "Lv." + std::to_string(enemy.Lv));
}

void QuestDetailEnemyInfo::Initialize(const std::vector<QuestDetailEnemyInfoData>& enemies)
{
    // Goes over the icons of the scene, not over the foes, so that icons left from a longer list
    // are hidden again. With three icons and two foes the third is hidden; with five foes the last
    // two are left out.
    for (size_t i = 0; i < _icons.size(); ++i)
    {
        UIUtil::SetDisplay(_icons[i], i < enemies.size());
        if (i < enemies.size())
            _icons[i]->Initialize(enemies[i], false);
    }
}

namespace
{

std::string GetBreakText(const QuestDetailEnemyInfoData& enemy)
{
    // Below 1 there is nothing to break, and the condition isn't looked up.
    if (enemy.EnemyRecord->BreakPoint < 1)
        return Message::Get(MstMessageTypeEnum::MsgNoBreakPoint);
    const std::string points = Message::Get(MstMessageTypeEnum::MsgInitBreakPoint, {enemy.EnemyRecord->BreakPoint});
    const auto condition = GetBreakCondition(enemy.BattleSettingRecord);
    // The condition goes on a second line, and only when the battle sets a valid one.
    return IsValid(condition)
        ? points + "\n" + Message::Get(MstMessageTypeEnum::MsgBreakConditionText, {GetText(condition)})
        : points;
}

std::string GetPlaceBonusText(const QuestDetailEnemyInfoData& enemy, const MasterdataAccessor& master)
{
    // Only the first set counts, and of its layers only the first name is told. Without a set the
    // names are asked for id 0; when none come back, the text says that there is no bonus.
    const auto& sets = enemy.WeaponBonusPlaceSetRecords;
    const auto names = GetPlaceBonusLayerNames(master, sets.empty() ? 0 : sets.front()->Id);
    return names.empty() ? Message::Get(MstMessageTypeEnum::NoWorldLayerBonus) : std::string(names.front());
}

} // namespace

void QuestDetailEnemyInfoListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_enemyIconFrame, _enemyNameText, _enemySpeciesText, _infoText, _placeBonusText, _attributionRoot,
        _attributionEmpty, _attributionIcon, _weaponTypeIcon));
}

void QuestDetailEnemyInfoListItem::Initialize(const QuestDetailEnemyInfoData& enemy)
{
    const MasterdataAccessor& master = Master();
    const MstEnemyRecord& row = *enemy.EnemyRecord;
    _enemyIconFrame->Initialize(enemy, true);
    // A secret foe hides its name and species only. Break points, place bonus and weaknesses below
    // are told all the same.
    UIUtil::SetText(_enemyNameText, enemy.IsSecret ? "？？？？" : row.DisplayName);
    const auto species = master.Get<MstSpeciesRecord>().Get(row.SpeciesId);
    UIUtil::SetText(_enemySpeciesText, enemy.IsSecret ? "？？？" : FieldOf(species, &MstSpeciesRecord::DisplayName));
    UIUtil::SetText(_infoText, GetBreakText(enemy));
    UIUtil::SetText(_placeBonusText, GetPlaceBonusText(enemy, master));

    const auto weaknesses = GetWeakAttributionEnums(&row, master);
    UIUtil::SetDisplay(_attributionRoot, !weaknesses.empty());
    UIUtil::SetDisplay(_attributionEmpty, weaknesses.empty());
    // An elemental weakness gives one icon. Another kind gives one for each weapon category that
    // has it as main attribution, leaving out ids below 1: one element and one kind shared by two
    // categories make three icons. They are added under the root and nothing here clears it, so
    // this counts on a fresh row.
    for (const MstAttributionEnum weakness : weaknesses)
        if (IsElementalAttribution(weakness))
            Instantiate<AttributionIcon>(_attributionIcon, _attributionRoot)->Initialize(weakness, StatusType::Up01);
        else
            for (const auto& category :
                FindAllBy(master.Get<MstWeaponCategoryRecord>(), &MstWeaponCategoryRecord::MainAttribution, weakness))
                if (category->Id >= 1)
                    Instantiate<WeaponTypeIcon>(_weaponTypeIcon, _attributionRoot)
                        ->Initialize(category->Id, StatusType::Up01);
}

Routine QuestDetailEnemyInfoDialogContent::Show(std::vector<QuestDetailEnemyInfoData> enemies)
{
    const auto dialog = MakeRef<Dialog::Setting>("", "quest/EnemyInfoDialogContent");
    dialog->ButtonSet = Dialog::ButtonSetType::None;
    dialog->InitializeContent<QuestDetailEnemyInfoDialogContent>(std::move(enemies));
    return DialogManager::OpenModal(dialog);
}

void QuestDetailEnemyInfoDialogContent::Initialize(std::vector<QuestDetailEnemyInfoData> enemies)
{
    // The minimum lets the list shrink but not grow: five foes become three, two stay two. Growing
    // it would add blank entries, and the rows dereference EnemyRecord.
    enemies.resize(std::min(enemies.size(), QuestDetailEnemyInfo::MaxIconCount));
    _rows.Show(_listItem, _content, enemies, [](auto* row, const auto& enemy) { row->Initialize(enemy); });
}

} // namespace App
