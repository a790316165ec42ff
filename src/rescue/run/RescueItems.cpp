/*
 * Turns a touched treasure into what it does. OnTouchTreasure finds what was drawn for it, and
 * GetRescueDungeonItem applies the item and returns the words for it; effects and sound follow.
 * Recovery and revival work on the party at once. Other items go into two stocks:
 * _holdDungeonItems, which is reported with the result, and _tmpDungeonItems, which event battles
 * use up.
 */
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "dungeon/things/DungeonTreasureObject.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/message_ids.hpp"
#include "rescue/run/DungeonSystemRescue.hpp"

#include <algorithm>

namespace App
{

using Item = MstDungeonItemEnum;
using Position = MstPartyUnitPositionEnum;

namespace
{

// In hundredths of a percent: 2000 / 100 = 20 in the message, 4000 gives 40 and 10000 gives 100.
constexpr int64_t AllRecoverHpRate = 2000, SingleRecoverSmallHpRate = 4000, SingleRecoverBigHpRate = 10000;
constexpr int64_t PerCent = 100; // in these

// Has to name the same items as the switch in GetRescueDungeonItem. One that heals there but is
// missing here would look and sound like a power-up.
bool IsRecovery(Item item)
{
    return item == Item::Revival || item == Item::AllRecover || item == Item::RecoverSmall || item == Item::RecoverBig;
}

std::string GetPartyCharacterName(const ClientPartyData& party, Position position)
{
    const auto unit = party.GetUnit(position);
    // The owner goes along with the character, as a guest isn't the player's own. An empty place
    // gives an empty name.
    return unit ? Hub<Belongings>()->GetCharacterName(unit->Chara->CharaId, unit->UserId) : std::string();
}

void AddOne(DungeonItemStock& stock, Item item)
{
    // The stock keeps the order in which kinds were first found. A kind that fights have brought
    // down to 0 still has its entry and rises to 1 again.
    const auto held = std::ranges::find(stock, item, &DungeonItemStock::value_type::first);
    if (held == stock.end())
        stock.emplace_back(item, 1);
    else
        ++held->second;
}

} // namespace

void DungeonSystemRescue::OnTouchTreasure(DungeonTreasureObject* treasure)
{
    if (!treasure)
        return;
    // While callbacks are held off the treasure is told that the touch came to nothing, and no
    // item is applied.
    if (IsDisableCallback())
        return treasure->TouchCancel();
    const auto drawn = GetTreasureData(_dungeonInfo.LotData, treasure->SymbolNo);
    // Anything but a dungeon item is left alone here, without a message or a sound.
    if (!drawn || !drawn->TreasureItemModel || drawn->TreasureItemModel->ItemType != MstItemTypeEnum::DungeonItem)
        return;
    const auto core = DungeonCore::Instance();
    core->AddDungeonCheckLog(DungeonCheckLog::CheckPointTypeEnum::Treasure, treasure->SymbolNo);
    const Item item = Item(drawn->TreasureItemModel->ItemId);
    // This applies the item as well as naming it. It must therefore run once for a touch, and
    // outside the test below: with no message list the item still has to work.
    const std::string message = GetRescueDungeonItem(item);
    if (auto* messages = core->GetAutoMessage())
        messages->ShowMessageGetRescueItem(message);
    if (IsRecovery(item))
        treasure->StartGetRescueRecover();
    else
        treasure->StartGetRescuePowerUp();
    AudioManager::PlaySe(IsRecovery(item) ? SeMap::BundleCue::Se_Heal01 : SeMap::BundleCue::Se_Get_Item);
    // Started on the player's figure and not waited for, so play goes on under the effect.
    core->PlayerActor->Run(
        core->PlayerActor->PlayEffect(IsRecovery(item) ? MstDungeonCharaCommonVfxTypeEnum::RescueRecover
                                                       : MstDungeonCharaCommonVfxTypeEnum::RescuePowerUp,
            true));
    if (auto* hand = core->GetPlayerController())
        hand->GetTreasure(treasure->AutoRunNo);
}

std::string DungeonSystemRescue::GetRescueDungeonItem(Item item)
{
    using enum MstMessageTypeEnum;
    const auto core = DungeonCore::Instance();
    const auto recoverOne = [&](int64_t rate)
    {
        // Max stands for nobody: no unit was healed, and the message says that nothing happened.
        const Position healed = core->RecoverUnit(rate);
        return healed == Position::Max ? Message::Get(NotActivateEffect)
                                       : Message::Get(SingleUnitHpRecovery,
                                             {GetPartyCharacterName(*_dungeonInfo.PartyData, healed), rate / PerCent});
    };
    switch (item)
    {
    case Item::Revival: return Revive();
    case Item::RecoverSmall: return recoverOne(SingleRecoverSmallHpRate);
    case Item::RecoverBig: return recoverOne(SingleRecoverBigHpRate);
    case Item::AllRecover:
        core->RecoverAllUnit(AllRecoverHpRate);
        return Message::Get(AllUnitsHpRecovery, {AllRecoverHpRate / PerCent});
    default: break;
    }
    // Found twice and used in one event battle, an item stands at 2 in the first stock and at 1 in
    // the second. The button shows the second, what is left to use.
    AddOne(_holdDungeonItems, item);
    AddOne(_tmpDungeonItems, item);
    core->UpdateRescueDungeonItemButton(_tmpDungeonItems);
    const auto row = FindBy(Master().Get<MstDungeonItemParamRecord>(), &MstDungeonItemParamRecord::ItemId, item);
    return Message::Get(GetBossBattleDebuff, {std::string(FieldOf(row, &MstDungeonItemParamRecord::DisplayName))});
}

std::string DungeonSystemRescue::Revive()
{
    const auto core = DungeonCore::Instance();
    const Position revived = core->RandomRevival();
    // With nobody to revive, the state and the sub mode stay as they are, and play isn't
    // interrupted.
    if (revived == Position::Max)
        return Message::Get(MstMessageTypeEnum::NotActivateEffect);
    core->UpdateDungeonPartyInfo(*_dungeonInfo.PartyData, _dungeonInfo.SystemMode);
    core->ChangeUISubMode(FieldMenus::UISubMode::Revival);
    // The message returned here is shown only after this, by OnTouchTreasure. The flag makes
    // ClearsMessages say no once, so that the words outlast the change of state.
    _ignoreMessageClear = true;
    _stateMachine.Next(State::Revival); // the figures change
    return Message::Get(
        MstMessageTypeEnum::SingleUnitRevival, {GetPartyCharacterName(*_dungeonInfo.PartyData, revived)});
}

} // namespace App
