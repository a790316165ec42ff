/*
 * Handles what happens when the player touches a chest, a herb or something on the ground. The
 * three entries share a pattern: refuse if callbacks are disabled, record the pick under the
 * thing's SymbolNo, give sound and message, add to the dungeon's totals where they apply, and
 * save. Chests take the longest way, as their contents were drawn beforehand and may call enemies
 * or raise their level. The parts of the HUD may be absent, so each is tested before it is used,
 * and the pick counts without them.
 */
#include "dungeon/run/RunTouches.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "dungeon/core/FieldFoes.hpp"
#include "dungeon/core/FieldLottery.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldTouches.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "dungeon/hud/DungeonCutinWarning.hpp"
#include "dungeon/hud/DungeonInventoryInfo.hpp"
#include "dungeon/things/DungeonHpObject.hpp"
#include "dungeon/things/DungeonItemSpawn.hpp"
#include "dungeon/things/DungeonTreasureObject.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/weapon.hpp"

namespace App
{

namespace
{

using Sound = SeMap::BundleCue;

// Model ids that GetItemModelId replaces by the weapon's own. The enum is unscoped so that its
// values compare with a ModelId without a cast.
enum TreasureModel : int64_t
{
    Fixed = 10,
    Cursed = 100
};

// Null for what isn't a weapon and for a weapon without a record, so callers have a single case to
// test.
Ref<const MstWeaponRarityRecord> GetWeaponRarity(const ItemModel* item)
{
    const MasterdataAccessor& master = Master();
    const auto weapon = IsWeapon(item) ? master.Get<MstWeaponRecord>().Get(item->ItemId) : nullptr;
    return weapon ? master.Get<MstWeaponRarityRecord>().Get(weapon->RarityId) : nullptr;
}

std::string GetMessage(const ItemModel* item)
{
    return Message::Get(MstMessageTypeEnum::MsgGetItem, {GetItemName(item, Master())});
}

// Used for chests and for the ground alike, so both add to one table: finds of 2 and 3 of the same
// item make 5.
void CountSpiritMaterial(const ItemModel& item)
{
    Hub<QuestTotals>()->DungeonTotals().SpiritMaterialTable[item.ItemId] += int32_t(item.ItemCount);
}

// A list of the scene that may be missing.
template <class... Args>
void Tell(void (DungeonAutoMessageList::*show)(Args...), std::type_identity_t<Args>... args)
{
    // Without a list the message is dropped and the touch goes on. The argument types come from
    // the member function alone, so callers may pass whatever converts to them.
    if (auto* list = Dungeon<FieldMenus>()->GetAutoMessage())
        (list->*show)(std::move(args)...);
}

void TellFind(const TreasureData& drawn, Sound sound)
{
    const auto& item = drawn.TreasureItemModel;
    AudioManager::PlaySe(sound);
    // A weapon is announced by its rarity and not by its name, other things by their name.
    Tell(&DungeonAutoMessageList::ShowMessageGetWeapon,
        IsWeapon(item) ? Message::Get(MstMessageTypeEnum::MsgGetItem, {RunTouches::CreateWeaponString(drawn)})
                       : GetMessage(item),
        RunTouches::GetItemModelId(&drawn));
}

} // namespace

int64_t RunTouches::GetItemModelId(const TreasureData* treasure)
{
    if (!treasure)
        return 0;
    // With a ModelId of 10 or 100 and a weapon inside, the model of the weapon's rarity is
    // returned. With something else inside the 10 or 100 stays, and so does any other id, such as
    // 25.
    const bool isHidden = treasure->ModelId == TreasureModel::Fixed || treasure->ModelId == TreasureModel::Cursed;
    const auto rarity = isHidden ? GetWeaponRarity(treasure->TreasureItemModel) : nullptr;
    return rarity ? rarity->TreasureModelId : treasure->ModelId;
}

std::string RunTouches::CreateWeaponString(const TreasureData& treasure)
{
    const auto rarity = GetWeaponRarity(treasure.TreasureItemModel);
    // Empty when no rarity is found, so the result should be asked for with weapons.
    return rarity ? rarity->DisplayName + Message::Get(MstMessageTypeEnum::Weapon) : std::string();
}

// ---- chests

void RunTouches::OnTouchTreasure(DungeonTreasureObject* treasure)
{
    if (!treasure)
        return;
    // The chest is told that the touch came to nothing, which a plain return wouldn't do.
    if (IsDisableCallback())
        return treasure->TouchCancel();
    // What is inside was drawn earlier and is found by the symbol number. A chest without a draw
    // is neither held nor opened.
    const auto drawn = GetTreasureData(_dungeonInfo.LotData, treasure->SymbolNo);
    if (!drawn)
        return;
    // Recorded first, so the chest is already held when its effects on enemies begin.
    HoldTreasure(treasure->SymbolNo);
    OpenTreasure(*treasure, *drawn);
    TellTreasure(*treasure, *drawn);
    if (auto* hand = Dungeon<FieldWays>()->GetPlayerController())
        hand->GetTreasure(treasure->AutoRunNo);
    // Saved last, after the chest is held and its effects have run.
    Hub<PlayingQuest>()->SaveDungeonData();
}

void RunTouches::HoldTreasure(int32_t symbolNo) { Hub<PlayingQuest>()->SetDungeonExploringHoldTreasure(symbolNo); }

void RunTouches::OpenTreasure(DungeonTreasureObject& treasure, const TreasureData& drawn)
{
    const auto& item = drawn.TreasureItemModel;
    const auto model = Master().Get<MstTreasureModelRecord>().Get(drawn.ModelId);
    // Needs an item, a record for the model and the type Item. If one is missing, the opening
    // effect of a chest is played instead.
    const bool isItem = item && model && model->ModelType == MstTreasureModelTypeEnum::Item;
    // Gold and materials are the small finds: they still move to the inventory, but the flag
    // passed below is false for them.
    const bool isQuiet = isItem
        && (IsGold(item) || item->ItemType == MstItemTypeEnum::WeaponMaterial
            || item->ItemType == MstItemTypeEnum::SpiritMaterial);
    if (isItem)
        treasure.StartGetItem();
    else
        treasure.StartGetEffect(true);
    // A chest without an item counts as kept too, so the inventory still reacts. A DungeonItem
    // doesn't reach it.
    const bool isKept = !item || item->ItemType != MstItemTypeEnum::DungeonItem; // the others help at once
    if (auto* inventory = Dungeon<FieldMenus>()->GetInventoryInfo(); inventory && isKept)
        inventory->StartTreasureGet(
            Dungeon<FieldViews>()->WorldToScreenPointFromMainCamera(treasure.GetCenter()), !isQuiet);
}

void RunTouches::TellTreasure(const DungeonTreasureObject& treasure, const TreasureData& drawn)
{
    const auto warn = []
    {
        if (auto* warning = Dungeon<FieldMenus>()->GetCutinWarning())
            warning->Play();
    };
    // What is appended decides before the contents do. Both kinds below announce the find
    // themselves and return, so TellItem doesn't announce it a second time.
    const auto append = FieldLottery::GetTreasureAppendParam(drawn.AppendId);
    if (append.Type == MstDungeonTreasureAppendTypeEnum::EnemyPop)
    {
        TellFind(drawn, Sound::Se_Get_CursedTreasure);
        std::vector<int32_t> called;
        // The enemies to call are those listed on this chest, by their symbol numbers.
        for (const auto& summon : treasure.SummonList)
            called.push_back(int32_t(summon.SymbolNo));
        Dungeon<FieldFoes>()->ExecEnemyPop(called, true);
        return warn();
    }
    if (append.Type == MstDungeonTreasureAppendTypeEnum::EnemyLvUp)
    {
        TellFind(drawn, Sound::Se_Get_CursedTreasure);
        // The member keeps the sum over the chests, while the call below gets just this chest's
        // share. After +2 and +3 the member has grown by 5, and the second call passes 3, so the
        // first 2 aren't applied again.
        _appendAddEnemyLv += append.Num;
        Dungeon<FieldLottery>()->AppendEnemyLvUp(append.Num, _dungeonInfo.EnemyInfo);
        Tell(&DungeonAutoMessageList::ShowMessageWarning, Message::Get(MstMessageTypeEnum::EnemyLvUp));
        return warn();
    }
    TellItem(drawn);
}

void RunTouches::TellItem(const TreasureData& drawn)
{
    // Doesn't name the item: the text is the same for each gift, and just the model tells them
    // apart.
    const auto tellGift = [&drawn]
    {
        AudioManager::PlaySe(Sound::Se_Get_RainbowTreasure);
        Tell(&DungeonAutoMessageList::ShowMessageGetWeapon, Message::Get(MstMessageTypeEnum::MsgGetFixedTreasure),
            GetItemModelId(&drawn));
    };
    const auto& item = drawn.TreasureItemModel;
    // Tested before the item's type, so a Fixed chest gets the gift message whatever it holds.
    if (drawn.ModelId == TreasureModel::Fixed)
        return tellGift();
    // A relocated find is announced by name with the ordinary sound, before the type could choose
    // another.
    if (drawn.IsRelocation)
        return TellFind(drawn, Sound::Se_Get_Treasure);
    if (!item)
        return;
    switch (item->ItemType)
    {
    case MstItemTypeEnum::BasicItem:
        // Basic items other than gold pass without sound or message, as do the types that have no
        // case here.
        if (!IsGold(item))
            break;
        AudioManager::PlaySe(Sound::Se_Get_Coin_02);
        // Gold has a sound but no message, and its amount goes into the total.
        Hub<QuestTotals>()->DungeonTotals().GetGold += item->ItemCount;
        break;
    case MstItemTypeEnum::SpiritMaterial:
        AudioManager::PlaySe(Sound::Se_Get_Butterfly_01);
        Tell(&DungeonAutoMessageList::ShowMessageGetSpiritMaterial, GetMessage(item));
        CountSpiritMaterial(*item);
        break;
    case MstItemTypeEnum::Weapon: tellGift(); break;
    case MstItemTypeEnum::WeaponMaterial:
        AudioManager::PlaySe(Sound::Se_Get_Ore_01);
        Tell(&DungeonAutoMessageList::ShowMessageGetItem, GetMessage(item), item);
        break;
    default: break;
    }
}

// ---- herbs

bool RunTouches::OnTouchHpItem(DungeonHpObject* object)
{
    // False tells the caller that nothing was picked up.
    if (!object || IsDisableCallback())
        return false;
    const MasterdataAccessor& master = Master();
    const std::string name = GetDisplayName(master.Get<MstItemPartySupportRecord>(), object->SupportItemId);
    ClientPartySupportItem& flasks = _dungeonInfo.PartyData->SupportItem;
    // With 3 of 3 held the herb is refused before anything is recorded, and with 2 of 3 it is
    // taken. An item that isn't held yet has no entry and passes the test.
    if (const auto held = flasks.GetItem(object->SupportItemId); held && held->Current >= held->Max)
    {
        Tell(&DungeonAutoMessageList::ShowMessageNormal, Message::Get(MstMessageTypeEnum::MsgAlreadyHaveMax, {name}));
        return false;
    }
    Tell(&DungeonAutoMessageList::ShowMessageGetRecoverItem, Message::Get(MstMessageTypeEnum::MsgGetItem, {name}));
    // The stored run counts the pick and returns the items concerned. Copying them into the party
    // keeps the two in step, and the test above sees the new number at the next touch.
    for (const auto& item :
        Hub<PlayingQuest>()->SetDungeonExploringPickedSupportItem(object->SupportItemId, object->SymbolNo))
        flasks.UpdateItem(item);
    AudioManager::PlaySe(Sound::Se_Get_Herb_01);
    // Comes after the copying, so that the display is refreshed with the new number.
    Dungeon<FieldMenus>()->UpdateInventorySupportItem();
    for (const auto& row : master.Get<MstDungeonCharaCommonVfxRecord>())
        if (row.VfxType == MstDungeonCharaCommonVfxTypeEnum::GetHpItem)
        {
            object->PlayDisappearance(row.VfxId);
            // The first row of this type is used, so the herb vanishes with one effect even if the
            // table has several.
            break;
        }
    ++Hub<QuestTotals>()->DungeonTotals().GetHealItemNum;
    Hub<PlayingQuest>()->SaveDungeonData();
    return true;
}

// ---- what lies on the ground

bool RunTouches::IsAddInventory(const DungeonItemObject& object)
{
    // Gold from the ground isn't among these, so it is counted without a message and without a
    // movement to the inventory.
    return object.ItemKind == MstDungeonItemKindEnum::SpiritMaterialBottom
        || object.ItemKind == MstDungeonItemKindEnum::SpiritMaterialBottom_1;
}

bool RunTouches::OnTouchDungeonItemObject(DungeonItemObject* object)
{
    if (!object || IsDisableCallback())
        return false;
    const auto quest = Hub<PlayingQuest>();
    // Has to come before the lookup: the entry for this symbol number is expected among the picked
    // items afterwards.
    quest->SetDungeonExploringPickedItem(object->SymbolNo, object->ItemKind);
    const auto& picked = quest->DungeonExploring->PickedItemModels;
    // The entry may be missing or null. Then there is no sound, message or count, but the pick is
    // still saved and reported as done.
    if (const auto item = picked.find(object->SymbolNo); item != picked.end() && item->second)
    {
        if (object->ItemKind == MstDungeonItemKindEnum::GoldBottom)
        {
            AudioManager::PlaySe(Sound::Se_Get_Coin_01);
            Hub<QuestTotals>()->DungeonTotals().GetGold += item->second->ItemCount;
        }
        if (IsAddInventory(*object))
        {
            AudioManager::PlaySe(Sound::Se_Get_Butterfly_01);
            Tell(&DungeonAutoMessageList::ShowMessageGetSpiritMaterial, GetMessage(item->second));
            CountSpiritMaterial(*item->second);
        }
    }
    // Depends on the kind of object and not on the entry found above, so the movement is shown
    // even without one. It starts where the object stands on the screen.
    if (auto* inventory = Dungeon<FieldMenus>()->GetInventoryInfo(); inventory && IsAddInventory(*object))
        inventory->StartTreasureGet(
            Dungeon<FieldViews>()->WorldToScreenPointFromMainCamera(object->GetTransform()->Position()), false);
    quest->SaveDungeonData();
    return true;
}

} // namespace App
