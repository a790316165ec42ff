/*
 * Plays the screens that come after a quest, from invented results mixed with the player's own
 * weapons and styles. Play shows two presentations of items, then that of the wall defence, then
 * loads the result scene twice: once for a finished quest and once for a game over. MakeTreasures
 * supplies the items for the first two as well as the treasures inside MakeResult. Each step waits
 * for the one before it.
 */
#include "core/QelComponent.hpp"
#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/user/ItemSubParams.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"
#include "hub/quest/QuestResults.hpp"
#include "kit/rewards/ResultItemGetWd.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/progress.hpp"
#include "results/QuestResultSequence.hpp"

namespace App
{

// What follows a quest, without the quest: a fanfare, all that was found and won, and where a lost one leads. It needs
// a player who has some gear.
class Aftermath final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_quest, _dungeon, _worldLayer)); }
    void WhenStarted() override { Run(Play()); }

    static Ref<ItemModel> Item(
        MstItemTypeEnum type, int64_t id, int64_t count, EnumTagType tag = EnumTagType::AddTreasure)
    {
        return MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id, .ItemCount = count, .Tag = tag});
    }

    static List<Ref<ItemModel>> MakeTreasures()
    {
        using enum MstItemTypeEnum;
        const MasterdataAccessor& master = Master();
        // Six fixed items come first, so the weapons start at index 6. Play relies on the first
        // one being tagged QuestClear.
        List<Ref<ItemModel>> items{Item(BasicItem, 20, 10, EnumTagType::QuestClear), Item(SpiritMaterial, 2, 3),
            Item(SpiritMaterial, 1, 5), Item(WeaponMaterial, 1, 4), Item(DungeonItem, 1, 2),
            Item(BasicItem, 20, 5, EnumTagType::StarMission3)};
        for (const auto& weapon : Hub()->User().Weapons)
        {
            const auto item = Item(Weapon, weapon->WeaponId, 1);
            SetWeaponIdx(*item, weapon->UniqueIdx);
            const int64_t rarity = FieldOf(GetWeaponRecord(item, master), &MstWeaponRecord::RarityId);
            // The model of the treasure depends on the rarity of the weapon: the item leads to the
            // weapon's record, that to the rarity, and its record to the model.
            SetTreasureModelId(*item,
                FieldOf(master.Get<MstWeaponRarityRecord>().Get(rarity), &MstWeaponRarityRecord::TreasureModelId));
            // The size is read before the item is added. The first weapon sees 6, so the third one
            // sees 8 and is marked as new, and the fourth sees 9 and gets the bonus character.
            SetCommon(*item, EnumSubParamType::IsNew, items.size() == 8);
            if (items.size() == 9)
                SetKeyCharaBonusCharaId(*item, Hub()->User().Charas.front()->CharaId);
            items.push_back(item);
            // Checked after adding, so the list ends at 17 items at the latest: the six fixed ones
            // and eleven weapons.
            if (items.size() > 16)
                break;
        }
        return items;
    }

    Ref<QuestResultData> MakeResult() const
    {
        const auto result = MakeRef<QuestResultData>();
        result->QuestId = _quest;
        result->WorldLayerId = _worldLayer;
        const auto found =
            MakeRef<DungeonResultData>(DungeonResultData{.Treasures = MakeTreasures(), .Exp = 30, .FreeGold = 1234});
        found->BondResult = MakeRef<CalcBond::Result>();
        // Falls by one with each style: the first gets 6 points, the sixth gets 1, and a seventh
        // ends the loop. With six styles or more 21 points are handed out.
        int32_t points = 6;
        for (const auto& style : Hub()->User().PlayerStyles)
        {
            if (points < 1)
                break;
            const auto row = Master().Get<MstPlayerStyleRecord>().Get(style->StyleId);
            const auto bond =
                MakeRef<WorldLayerBondData>(WorldLayerBondData{.CharaId = row->CharaId, .WorldLayerId = _worldLayer});
            CalcBond::Add(*found->BondResult, CalcBond::AddWorldLayerBond(bond, points--, 100));
            result->UsedStyleIds.push_back(style->StyleId);
            // Only the character of the first style is listed here.
            if (result->BattleBondupCharaIds.empty())
                result->BattleBondupCharaIds.push_back(row->CharaId);
        }
        // Two points more than the bond result adds up to, so the total and the sum over the
        // characters differ on purpose of this line.
        result->WorldLayerTotalBondPoint = CalcBond::GetTotalRealAddPoint(*found->BondResult) + 2;
        // Between the two states the rank goes from 4 to 5 and the stamina from 30 to 31, while
        // the room for weapons stays at 100.
        QuestResultDiffData before{
            .UserRank = 4, .NextUserExp = 40, .DispUserExp = 20, .WeaponNumMax = 100, .Stamina = 30};
        QuestResultDiffData after{.StarMission = MstDungeonStarEnum::Star3,
            .UserRank = 5,
            .NextUserExp = 50,
            .DispUserExp = 10,
            .WeaponNumMax = 100,
            .Stamina = 31};
        result->ElementResults.push_back(
            {.Dungeon = QuestElementResultDungeonData{
                 .DungeonId = _dungeon, .DungeonResult = found, .BeforeDiffData = before, .AfterDiffData = after}});
        return result;
    }

    // What the defence of the wall gives: each thing for something that was done there.
    static Routine TellOfTheWall()
    {
        const auto presentation = Instantiate<ResultItemGetWd>(Template::Find("kit/ResultItemGetWd"));
        // Set before StartIn, which begins the presentation.
        presentation->WdEventId = 1;
        List<Ref<ItemModel>> items;
        for (const auto grade :
            {MstWdBattleGradeEnum::Searcher, MstWdBattleGradeEnum::Mvp, MstWdBattleGradeEnum::Helper})
        {
            items.push_back(Item(MstItemTypeEnum::DungeonItem, int64_t(MstDungeonItemEnum::MercuryCannonball), 2));
            SetCommon(*items.back(), EnumSubParamType::WdBattleGrade, int64_t(grade));
            // The size counts the item just added. The first, for Searcher, gets neither mark; the
            // second, for Mvp, gets the damage order; the third, for Helper, the rare lottery.
            SetCommon(*items.back(), EnumSubParamType::IsRareLottery, int64_t(items.size() == 3));
            SetCommon(*items.back(), EnumSubParamType::WdDamageOrder, int64_t(items.size() == 2));
        }
        co_yield presentation->StartIn(items, ResultItemGet::DispMode::Normal, "");
        // The handle is tested again because the presentation may be gone after the wait.
        if (presentation)
            presentation->GetSceneObject()->Destroy();
    }

    Routine Play()
    {
        // One list serves both calls below: its front is the item for clearing the quest, its back
        // the last weapon added.
        const auto treasures = MakeTreasures();
        co_yield ResultItemGet::Show({treasures.front(), Item(MstItemTypeEnum::Bookmark, _worldLayer, 1)},
            ResultItemGet::DispMode::QuestClear, "");
        co_yield ResultItemGet::Show({treasures.back()}, ResultItemGet::DispMode::TreasureBox, "");

        co_yield TellOfTheWall();

        co_yield QuestResultSequence::LoadScene();
        // Instance is asked for only after LoadScene has finished, since the sequence comes with
        // that scene.
        QuestResultSequence::Instance()->StartResult({MakeResult()});
        co_yield QuestResultSequence::Instance()->WaitFinish();
        // The scene of this object, which stays while the result scene comes and goes; both
        // unloads name it.
        const std::string back = GetSceneObject()->GetScene()->Name();
        co_yield QuestResultSequence::UnloadScene(back);

        // The scene was unloaded after the first result, so the game over needs it loaded again.
        // It also gets a result of its own, built afresh.
        co_yield QuestResultSequence::LoadScene();
        QuestResultSequence::Instance()->StartGameOver({MakeResult()});
        co_yield QuestResultSequence::Instance()->WaitFinish();
        co_yield QuestResultSequence::UnloadScene(back);
    }

    int64_t _quest = 0, _dungeon = 0, _worldLayer = 0;
};

HOVRA_COMPONENT(Aftermath)

} // namespace App
