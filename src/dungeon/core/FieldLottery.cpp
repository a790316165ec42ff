/*
 * Puts what was drawn for a run onto the map: chests, herbs, switches, doors, items on the ground
 * and a random story. The setup methods compare the drawn data with the run's record of what is
 * already taken, hide that and give the rest its touch callback. On a restart they also report
 * which foes and levels earlier chests and doors had brought, so the caller can restore them. They
 * use the map without testing it, so it must be set first.
 */
#include "dungeon/core/FieldLottery.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/rules/common/BitUtil.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldMiniMap.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/core/FieldTouches.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/events/kinds/FieldChangeEvents.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonAreaEvent.hpp"
#include "dungeon/things/DungeonDoorObject.hpp"
#include "dungeon/things/DungeonLocatorObject.hpp"
#include "dungeon/things/DungeonSwitchObject.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

FieldLottery::FieldLottery()
{
    // Switch states are kept in GimmickInfo and must not pass from one run to the next.
    _onClearDungeonStart.Add({this, [this] { GimmickInfo.Clear(); }});
}

// ---- chests

namespace
{

template <class Row>
std::string NameOfContainer(int64_t itemId)
{
    // A missing row and an empty name both fall back to "Normal".
    const auto row = Master().Get<Row>().Get(itemId);
    return row && !row->ContainerName.empty() ? std::string(row->ContainerName) : "Normal";
}

std::string GetSpriteContainer(const ItemModel* item)
{
    // A null item is treated as Invalid and so ends in the default, "Normal". Basic items and
    // spirit materials give an empty name instead.
    switch (item ? item->ItemType : MstItemTypeEnum::Invalid)
    {
    case MstItemTypeEnum::BasicItem:
    case MstItemTypeEnum::SpiritMaterial: return {};
    case MstItemTypeEnum::WeaponMaterial: return NameOfContainer<MstWeaponMaterialParamRecord>(item->ItemId);
    case MstItemTypeEnum::DungeonItem: return NameOfContainer<MstDungeonItemParamRecord>(item->ItemId);
    case MstItemTypeEnum::EventItem: return NameOfContainer<MstEventItemParamRecord>(item->ItemId);
    default: return "Normal";
    }
}

} // namespace

FieldLottery::AppendParam FieldLottery::GetTreasureAppendParam(int64_t appendId)
{
    // An id below 1 or without a row gives the default parameter.
    const auto row = Master().Get<MstDungeonTreasureAppendRecord>().Get(appendId);
    return appendId > 0 && row ? AppendParam{row->AppendType, row->Num} : AppendParam();
}

FieldLottery::TakenTreasures FieldLottery::SetupTreasureInfo(bool restart, const DungeonExploringData& run,
    const DungeonLotteryData& lottery, const Callback<void(DungeonTreasureObject*)>& onTouch)
{
    TakenTreasures taken;
    // Chests that are gone are marked by a bit at their SymbolNo.
    const BitUtil::ArrayLong gone{run.DisableTreasureBits};
    for (const auto& treasure : _dungeonMap->GetAllTreasureObjects())
    {
        if (!treasure)
            continue;
        const auto drawn = GetTreasureData(&lottery, treasure->SymbolNo);
        // Held chests count on a restart alone; on a fresh start the list is ignored.
        const bool isHeld =
            restart && std::ranges::find(run.HoldTreasureSymbols, treasure->SymbolNo) != run.HoldTreasureSymbols.end();
        // This comes before the display is decided, because a held chest is hidden and skipped
        // below, yet its effect must still be reported. Two held chests that raise levels by 2 and
        // 3 add up to 5; one that called foes adds the symbols of its summon list.
        if (drawn && isHeld) // what it has called or strengthened is so again
        {
            const AppendParam append = GetTreasureAppendParam(drawn->AppendId);
            if (append.Type == MstDungeonTreasureAppendTypeEnum::EnemyPop)
                for (const auto& summon : treasure->SummonList)
                    taken.PopEnemys.push_back(summon.SymbolNo);
            if (append.Type == MstDungeonTreasureAppendTypeEnum::EnemyLvUp)
                taken.AddEnemyLv += append.Num;
        }
        const auto model = drawn ? ObjectPoolManager::Instance()->GetDungeonTreasurePrefab(drawn->ModelId) : nullptr;
        // A chest is shown when its drawn model was found, it isn't held and its bit is off. Past
        // the test below, drawn can't be null, as the model depends on it.
        const bool isThere = model && !isHeld && !gone.IsOn(treasure->SymbolNo);
        treasure->SetDisplay(isThere);
        if (!isThere)
            continue;
        treasure->SetModel(model);
        treasure->SetIconSprite(GetSpriteContainer(drawn->TreasureItemModel));
        treasure->OnTouch = onTouch;
    }
    return taken;
}

// ---- herbs, switches, what lies on the ground

void FieldLottery::SetupSupportItemInfo(
    const DungeonExploringData& run, const Callback<bool(DungeonHpObject*)>& onTouch)
{
    const MasterdataAccessor& master = Master();
    const BitUtil::SimpleLong picked{run.PickedSupportItemBit};
    bool isAny = false;
    for (const auto& herb : _dungeonMap->HpItemObjectList)
    {
        if (!herb)
            continue;
        const auto item = master.Get<MstItemPartySupportRecord>().Get(herb->SupportItemId);
        // A herb whose item restores nothing is hidden just like one already picked; picked herbs
        // are bits at their SymbolNo.
        const bool isThere = GetHpRecoveryRate(item).Value > 0 && !picked.IsOn(herb->SymbolNo);
        herb->SetDisplay(isThere);
        if (isThere)
            herb->OnTouch = onTouch;
        isAny |= isThere;
    }
    // The effects are loaded once, after the loop, and not at all when no herb is left to pick up.
    if (isAny)
        for (const auto& row : master.Get<MstDungeonCharaCommonVfxRecord>())
            if (row.VfxType == MstDungeonCharaCommonVfxTypeEnum::GetHpItem)
                ObjectPoolManager::Instance()->LoadVfx(row.VfxId);
}

namespace
{

void AddCalled(const EventRT_Base* event, std::vector<int64_t>& symbols)
{
    // An empty link ends this branch of the chain.
    if (!event)
        return;
    // The chain is followed whatever kind the event is, so a call behind other events is found
    // too. Symbols come in the order of the chain, and repeated ones are kept. The chain must not
    // lead back to itself, or this wouldn't end.
    if (const auto* call = dynamic_cast<const EventRT_EnemyPop*>(event))
        std::ranges::copy(call->EnemySymbolNoList, std::back_inserter(symbols));
    for (const auto& next : event->ChainEventArray)
        AddCalled(next, symbols);
}

} // namespace

std::vector<int64_t> FieldLottery::SetupGimmickInfo(const DungeonExploringData& run)
{
    FieldTouches* const touches = Dungeon<FieldTouches>();
    // The run's switches are taken over before the mini map is updated, so that whatever reads
    // GimmickInfo meanwhile finds this run's state.
    GimmickInfo.GimmickSwitchBit = run.GimmickSwitchBit;
    for (const auto& object : _dungeonMap->SwitchObjectList)
        if (object)
            object->OnTouch = {touches, &FieldTouches::OnTouchGimmickSwitch};
    for (const auto& locator : _dungeonMap->LocatorObjectList)
        if (locator)
            locator->OnTouch = {touches, &FieldTouches::OnTouchGimmickLocator};
    Dungeon<FieldMiniMap>()->UpdateGimmick();
    std::vector<int64_t> called;
    // A door that is already open had its event in the past. The event is searched, not run again,
    // and the foes that it called are returned to the caller.
    for (const auto& door : _dungeonMap->DoorObjectList)
        if (door && door->IsOpen())
            AddCalled(door->OpeningEvent(), called);
    return called;
}

void FieldLottery::SetupDungeonItemSpawn(
    const DungeonItemSpawn::Setting& setting, const Callback<bool(DungeonItemObject*)>& onTouch)
{
    int32_t symbolNo = 1;
    // Spawning comes before the object list is read, so that items which it adds there also get
    // their callback.
    for (const auto& spawn : _dungeonMap->DungeonItemSpawnList)
        if (spawn)
            spawn->InitializeItemSpawn(symbolNo, setting);
    for (const auto& object : Dungeon<FieldSpawning>()->GetDungeonItemObjectList())
    {
        if (!object)
            continue;
        // ExploringData is touched on a restart alone. Items picked before are hidden and get no
        // callback.
        if (setting.IsRestart && setting.ExploringData->PickedItemModels.contains(object->SymbolNo))
            object->SetDisplay(false);
        else
            object->OnTouch = onTouch;
    }
}

void FieldLottery::SetSupportItem(ClientPartyData& partyData, bool supply)
{
    auto& items = partyData.SupportItem;
    // Without supply, the amounts recorded for the run are copied into the party, and the loop
    // over the master table below changes nothing.
    if (!supply) // a run that goes on: also for a crew that isn't one of the player's
        for (const auto& held : Hub<PlayingQuest>()->DungeonExploring->PartySupportItems)
            items.UpdateItem(held);
    for (const auto& row : Master().Get<MstItemPartySupportRecord>())
    {
        if (!supply || row.Id <= 0)
            continue;
        // An item already held is topped up but not reduced: with an InitNum of 3, a stock of 1
        // becomes 3 and a stock of 5 stays 5.
        if (const auto held = items.GetItem(row.Id))
        {
            held->Current = std::max(held->Current, row.InitNum);
            continue;
        }
        // An item that the party lacks starts at the table's initial amount, with the table's
        // maximum.
        PartySupportItemData item;
        item.Id = row.Id;
        item.Current = row.InitNum;
        item.Max = row.MaxNum;
        items.UpdateItem(&item);
    }
    // Both paths end here: the result goes back into the run's record first, then the display is
    // refreshed.
    Hub<PlayingQuest>()->SetDungeonExploringSupportItem(items);
    Dungeon<FieldMenus>()->UpdateInventoryInfo();
}

// ---- stories and words

void FieldLottery::CreateRandomEvent(const DungeonLotteryData& lottery)
{
    const auto& read = Hub<PlayingQuest>()->DungeonExploring->DramaResultUnitData;
    const auto isThat = [&](const auto& scene) { return scene->DramaSceneId == lottery.RandomDramaId; };
    // An id of 0 means that no story was drawn. One already read on this run isn't offered again;
    // the record may be null, which counts as nothing read.
    if (lottery.RandomDramaId == 0 || (read && std::ranges::any_of(read->ReadDramaDatas, isThat)))
        return;
    // All areas get the same story, so it can begin at whichever the player reaches.
    for (const auto& area : _dungeonMap->AreaEventList)
        if (area)
            area->SetRandomDrama(lottery.RandomDramaId);
}

int32_t FieldLottery::MaxLevelKeywordNum(MstKeywordTypeEnum keywordType)
{
    const auto run = Dungeon<FieldRun>();
    // The number depends on the world layer of the run, so without a run it is 0.
    return run ? int32_t(Hub<Belongings>()->GetKeywordDataList(run->GetWorldLayerId(), keywordType, true).size()) : 0;
}

} // namespace App
