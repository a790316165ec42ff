#include "server/game/Runs.hpp"

#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/chara/CalcCharaLv.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/dungeon/CalcDungeonLottery.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/spirit/CalcSpiritLv.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/chara.hpp"
#include "records/master/destiny.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/item.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/party.hpp"

namespace Server
{

namespace
{

bool IsInParty(const UserData& user, int32_t partyNo, int64_t charaId)
{
    return FindFirst(user.PartyCharas,
        [&](const PartyCharaData& unit) { return unit.PartyNo == partyNo && unit.CharaId == charaId; });
}

} // namespace

Ref<DungeonLotteryData> DrawRun(Command& command, const MstDungeonRecord& dungeon, int32_t partyNo, int64_t eventId)
{
    auto keyCharas = List<Ref<KeyCharaBonusData>>::Empty();
    for (const MstDestinyCharaRecord& row : command.Master().Get<MstDestinyCharaRecord>())
        if (row.DropGradeAddRate > 0 && IsInParty(command.User(), partyNo, row.CharaId))
            keyCharas.push_back(
                MakeRef<KeyCharaBonusData>(KeyCharaBonusData{.charaId = row.CharaId, .rate = row.DropGradeAddRate}));
    const auto campaign = GetEnableCampaign(command.Master(), command.Now());
    return MakeRef<DungeonLotteryData>(CalcDungeonLottery::GetDungeonLotteryData(
        command.Master(), dungeon, command.Game.Rand(), keyCharas, eventId, campaign ? campaign->Id : 0));
}

void GiveFound(Command& command, const ItemModel* item, Ref<UserData>& update, Gifts& gifts)
{
    if (item)
        Give(command, *item, update, &gifts);
}

void PayFight(
    Command& command, const Battleground& where, const EnemyData& enemies, Ref<UserData>& update, Gifts& gifts)
{
    int64_t exp = 0;
    ItemModel gold{.ItemType = MstItemTypeEnum::BasicItem,
        .ItemId = int64_t(MstBasicItemIdEnum::Gold),
        .Tag = EnumTagType::AddEnemyGain};
    for (const auto& enemy : enemies.BattleEnemyDataList)
    {
        exp += GetExp(enemy->GainItemModelList);
        gold.ItemCount += GetGold(enemy->GainItemModelList);
        GiveFound(command, enemy->DropItemModel, update, gifts);
    }
    if (gold.ItemCount > 0)
        GiveFound(command, &gold, update, gifts);
    for (const auto& reward : enemies.BattleRewardList)
        GiveFound(command, reward, update, gifts);
    PayExp(command, where, exp, update);
}

void PayExp(Command& command, const Battleground& where, int64_t exp, Ref<UserData>& update)
{
    const MasterdataAccessor& master = command.Master();
    const UserData& user = command.User();
    const int32_t targetLv =
        CalcCharaLv::GetExpBonusTargetLv(master, where.QuestId, where.EventType, where.EventId, where.DungeonId);
    const int64_t spiritExp = CalcSpiritLv::GetBattleExp(master, where.EventType);
    const auto raise = [&](auto list, const auto& held, const auto& before)
    {
        if (!before)
            return;
        const auto changed = MakeRef<std::decay_t<decltype(*held.get())>>(*held.get());
        for (const auto& result : CalcLv(master, List<std::decay_t<decltype(*before)>>{*before}).ResultLvs)
            result.AfterLvData.Update(*changed.get());
        command.Change(list, changed, update);
    };
    const auto raiseSpirit = [&](int64_t uniqueIdx)
    {
        if (const auto spirit = GetSpiritData(&user, uniqueIdx))
            raise(&UserData::Spirits, spirit, CalcSpiritLv::LvData::Convert(master, spirit, spiritExp));
    };
    for (const auto& unit : List<Ref<PartyCharaData>>(user.PartyCharas))
    {
        const auto chara = unit->PartyNo == where.PartyNo ? GetCharaData(&user, unit->CharaId) : nullptr;
        if (!chara)
            continue;
        const int64_t bonus = CalcCharaLv::GetExpBonus(master, targetLv, chara->Lv, exp);
        raise(&UserData::Charas, chara, CalcCharaLv::LvData::Convert(chara, GetCharaMaxLv(&user), exp + bonus));
        raiseSpirit(unit->SpiritUniqueIdx);
    }
    if (const PartyExtraData* party =
            FindFirst(user.PartyExtras, [&](const auto& extra) { return extra.PartyNo == where.PartyNo; }))
        raiseSpirit(party->SpiritUniqueIdx);
}

void RaiseBattleBond(Command& command, const List<int64_t>& charaIds, int64_t questId, int64_t worldLayerId,
    CalcBond::Result& gains, Ref<UserData>& update)
{
    const MasterdataAccessor& master = command.Master();
    const MstBondTypeEnum type = CalcBondBattle::GetBattleBondType(master, questId, worldLayerId);
    const int64_t charaId = charaIds.empty() ? 0 : charaIds.front();
    if (!GetCharaData(&command.User(), charaId) || type == MstBondTypeEnum::Invalid)
        return;
    const int32_t points = CalcBond::GetBattleBondPoint(master);
    if (type == MstBondTypeEnum::Sub)
    {
        const auto gain = CalcBond::AddCharaBond(master, CreateCharaBondData(command.User(), charaId), points);
        command.Change(&UserData::CharaBonds, gain->CharaBondData, update);
        CalcBond::Add(gains, gain);
    }
    else
    {
        const auto gain = CalcBond::AddWorldLayerBond(
            master, CreateWorldLayerBondData(command.User(), charaId, worldLayerId), points);
        command.Change(&UserData::WorldLayerBonds, gain->WorldLayerBondData, update);
        CalcBond::Add(gains, gain);
    }
}

void ChangePlayingQuest(Command& command, const Ref<PlayingQuestData>& play, Ref<UserData>& update)
{
    if (!update)
        update = MakeRef<UserData>();
    command.User().PlayingQuestData = update->PlayingQuestData = play;
}

} // namespace Server
