/*
 * Fills the report's short page: the outcome, the leader's portrait and a small card for those on
 * either side. BattleReportSummary reads the result and starts the portrait and the list, and the
 * list makes the cards from the party and from the enemy sets met so far. Both kinds of card
 * gather their values and pass them to the same Show, then add their own picture. The enemies'
 * part also asks the fight's running system and world, which may be gone; it then falls back on
 * the setting alone.
 */
#include "battle/report/BattleReportSummary.hpp"

#include "battle/flow/BattleManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "core/Message.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "records/Lookups.hpp"
#include "records/master/enemy.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleReportSummary)
HOVRA_COMPONENT(BattleReportSummaryList)
HOVRA_COMPONENT(BattleReportSummaryListPlayerItem)
HOVRA_COMPONENT(BattleReportSummaryListEnemyItem)

// ---- a card

void BattleReportSummaryListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_weaponTypeIcon, _attributionIcon, _textLevel, _rarityList, _nullDead));
}

// Both kinds of card come through here. An icon without a value is hidden and not initialized, so
// that a 0 or None is never looked up.
void BattleReportSummaryListItem::Show(const Values& values)
{
    UIUtil::SetDisplay(_weaponTypeIcon, values.WeaponCategoryId != 0);
    if (values.WeaponCategoryId != 0)
        _weaponTypeIcon->Initialize(values.WeaponCategoryId);
    UIUtil::SetDisplay(_attributionIcon, values.Attribution != MstAttributionEnum::None);
    if (values.Attribution != MstAttributionEnum::None)
        _attributionIcon->Initialize(values.Attribution, StatusType::None, true);
    UIUtil::SetText(_textLevel, "Lv." + std::to_string(values.Level));
    // With a rarity of 3 the first three marks are on and the rest off; a rarity of 0 hides them
    // all.
    for (size_t i = 0; i < _rarityList.size(); ++i)
        UIUtil::SetDisplay(_rarityList[i], int64_t(i) < values.Rarity);
    UIUtil::SetDisplay(_nullDead, values.IsDead);
}

void BattleReportSummaryListPlayerItem::Bind(SceneFields& fields)
{
    BattleReportSummaryListItem::Bind(fields);
    fields.Bind(NAMED(_image));
}

// The unit must have a Style, which ShowPlayers makes sure of. A missing Chara gives level 1, and
// a missing Status counts as alive.
void BattleReportSummaryListPlayerItem::Initialize(const ClientPartyUnitData& partyUnitData)
{
    const auto& master = Master();
    const PlayerStyleData& owned = *partyUnitData.Style;
    const auto style = master.Get<MstPlayerStyleRecord>().Get(owned.StyleId);
    Show({.WeaponCategoryId = FieldOf(style, &MstPlayerStyleRecord::WeaponCategoryId),
        .Attribution = FieldOf(GetMagicAttribution(style, master), &MstMagicAttributionRecord::Attribution),
        .Level = partyUnitData.Chara ? partyUnitData.Chara->Lv : 1,
        .Rarity = CalcRarityId(owned.InitRarityWhenAcquisition, owned.RarityBreakCnt),
        .IsDead = partyUnitData.Status && partyUnitData.Status->Hp == 0});
    SpriteManager::SetStyleStrip(_image, owned.StyleId, _loadInfo);
}

void BattleReportSummaryListEnemyItem::Bind(SceneFields& fields)
{
    BattleReportSummaryListItem::Bind(fields);
    fields.Bind(NAMED(_enemyIcon));
}

void BattleReportSummaryListEnemyItem::Initialize(int64_t enemyId, int32_t level, bool isDead)
{
    const auto enemy = Master().Get<MstEnemyRecord>().Get(enemyId);
    // Weapon category and rarity keep their default of 0, so an enemy's card has neither a weapon
    // icon nor rarity marks.
    Show({.Attribution =
              FieldOf(enemy ? GetMagicAttributionId(enemy) : nullptr, &MstMagicAttributionRecord::Attribution),
        .Level = level,
        .IsDead = isDead});
    _enemyIcon->Initialize(enemyId);
}

// ---- both sides

void BattleReportSummaryList::Initialize()
{
    // Holds the cards of both sides, so this one pass clears them before either side is built
    // again.
    for (const auto& item : std::exchange(_items, {}))
        item->Destroy();
    ShowPlayers();
    ShowEnemies();
}

void BattleReportSummaryList::ShowPlayers()
{
    const auto& party = BattleManager::Instance()->Setting()->PartyData;
    if (!party)
        return;
    size_t left = MaxCount;
    for (const auto& [position, unit] : party->Units)
    {
        // Stopping here relies on Units being in ascending order of position: after the first one
        // beyond Extra, no more are looked at.
        if (position > MstPartyUnitPositionEnum::Extra || left == 0)
            break;
        // A skipped unit takes up no room, since left goes down only when a card has been made.
        if (!unit || !unit->Style)
            continue;
        const auto item = Instantiate<BattleReportSummaryListPlayerItem>(_prefabPlayer, _listPlayer);
        item->Initialize(*unit);
        _items.push_back(item->GetSceneObject());
        --left;
    }
}

// Those who came, in that order; those who were called come last.
void BattleReportSummaryList::ShowEnemies()
{
    const auto system = NormalBattleSystem::Instance();
    const auto* world = BattleWorld::Current();
    const auto& sets = BattleManager::Instance()->Setting()->EnemySetDatas;
    std::vector<EnemySetData> met(sets.begin(), sets.end());
    // EnesetIndex cuts off the sets that haven't been met: of three sets and an index of 2, the
    // first two stay, and the additional ones follow. The min keeps resize from adding empty sets
    // when the index is larger than the list. Without a system, every set counts as met.
    if (system)
    {
        met.resize(std::min(met.size(), size_t(system->EnesetIndex())));
        met.insert(met.end(), system->AdditionalEnemySetDatas().begin(), system->AdditionalEnemySetDatas().end());
    }
    size_t left = MaxCount;
    for (const EnemySetData& set : met)
        for (const EnemySetData::EnemyData& enemy : set.Enemys)
        {
            // The room is shared by all sets, so this leaves both loops. Two sets of three enemies
            // give three cards and then two.
            if (left == 0)
                return;
            const auto item = Instantiate<BattleReportSummaryListEnemyItem>(_prefabEnemy, _listEnemy);
            // An enemy counts as dead unless the world still has it alive, so without a world all
            // of them are shown as dead.
            item->Initialize(enemy.GetEnemyId(), enemy.Lv, !world || !world->IsAlive(enemy));
            _items.push_back(item->GetSceneObject());
            --left;
        }
}

// ---- the page

void BattleReportSummary::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullWin, _nullLose, _battleReportChara, _battleReportSummaryList));
    fields.BindOptional(NAMED(_textActionCountTitle, _textActionCountValue));
}

void BattleReportSummary::Initialize()
{
    const auto manager = BattleManager::Instance();
    // Anything but a Win shows as lost, and gives the leader the pained face below.
    const bool isWin = manager->Result()->BattleResultEnum == BattleConstants::BattleResultEnum::Win;
    UIUtil::SetDisplay(_nullWin, isWin);
    UIUtil::SetDisplay(_nullLose, !isWin);
    UIUtil::SetText(_textActionCountTitle, Message::Get(MstMessageTypeEnum::ActionCount));
    UIUtil::SetText(_textActionCountValue, std::to_string(manager->Result()->BattleTotalizingData.TurnCount));

    const auto& party = manager->Setting()->PartyData;
    const auto leader = party ? party->GetFirstMainUnit() : nullptr;
    // A style of 0 hides the portrait when there is no party or no main unit to lead it.
    _battleReportChara->Initialize(leader ? leader->Style->StyleId : 0,
        isWin ? MstDramaCharaFaceTypeEnum::Default : MstDramaCharaFaceTypeEnum::Pain);
    _battleReportSummaryList->Initialize();
}

} // namespace App
